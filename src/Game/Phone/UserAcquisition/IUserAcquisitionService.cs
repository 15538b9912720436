namespace QuillmoorGames.Velk.Game.UserAcquisition;

/// <summary>Starts the marketing SDKs and reports the player's milestones to them.</summary>
public interface IUserAcquisitionService
{
    Task Initialise();

    /// <summary>Logs an event in the product analytics only.</summary>
    void TrackFirebaseEvent(string eventName);
}
