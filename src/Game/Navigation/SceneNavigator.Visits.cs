/*
 * Gives out a token for the player's present stay at a screen or dialog, cancelled as soon as a
 * request ends that stay.
 */
namespace QuillmoorGames.Velk.Game.Navigation;

public sealed partial class SceneNavigator
{
    CancellationTokenSource screenVisit = new();
    CancellationTokenSource? dialogVisit;
    string? visitedScreen;

    public CancellationToken Visit => (dialogVisit ?? screenVisit).Token;

    /// <summary>Follows what the player asks for, which may be long before it shows.</summary>
    void FollowVisit(LocationOptions location)
    {
        // With dialog D over screen S, a plain request for S cancels only D's token. A forced
        // reload of S, or a request for T, cancels both.
        var closesDialog =
            dialogVisit is not null && location is { IsPopup: false, ForcesReload: false } && IsVisited(location);
        dialogVisit?.Cancel();
        dialogVisit = location.IsPopup ? new() : null;
        if (location.IsPopup || closesDialog)
            return;

        screenVisit.Cancel();
        (screenVisit, visitedScreen) = (new(), location.TargetSceneName);
    }

    bool IsVisited(LocationOptions location) => location.TargetSceneName == visitedScreen;
}
