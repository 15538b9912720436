using Games.Quillmoor.Notifications;

namespace QuillmoorGames.Velk.Game.Firebase;

/// <summary>The doorway to crash reporting, product analytics and push messaging. Calls wait for the initialisation.</summary>
public interface IFirebaseService : IPushTokenSource
{
    Task Initialise();

    void SetUserId(string userId);

    void LogEvent(string eventName);

    void SetUserProperty(string name, string? value);
}
