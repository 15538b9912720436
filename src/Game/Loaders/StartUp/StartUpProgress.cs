using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.UserAcquisition;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Tells the analytics how far the start has come, and where first players give up.</summary>
sealed class StartUpProgress(IFirstBootService firstBootService, IUserAcquisitionService userAcquisitionService)
{
    public void Track(string attributionEvent) => userAcquisitionService.TrackFirebaseEvent(attributionEvent);

    public void Complete(string firstBootStage) => firstBootService.CompleteStage(firstBootStage);

    /// <summary>Completes a stage and tracks an event, which mostly bear the same name.</summary>
    public void Reach(string firstBootStage, string? attributionEvent = null)
    {
        Complete(firstBootStage);
        Track(attributionEvent ?? firstBootStage);
    }
}
