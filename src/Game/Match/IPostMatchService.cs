using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Keeps the results of finished matches until the player has seen them.</summary>
public interface IPostMatchService
{
    /// <summary>The oldest result that is waiting, or null, and every change of that. It may come on the socket's thread.</summary>
    IObservable<NotificationData?> Waiting { get; }

    /// <summary>Hands out the oldest result that is still waiting.</summary>
    bool CheckForPostMatches([NotNullWhen(true)] out NotificationData? data);

    /// <summary>The result of one match, if it is waiting.</summary>
    NotificationData? ResultOf(string? matchId);

    /// <summary>Forgets the result of one match, here and on the server, and whatever cannot be read. Never fails.</summary>
    Task ClearPostMatches(string? matchId);
}
