using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>
/// Shows a player in the hub that a match was lost because they never came to it, as when a rival was found while the
/// connection was down. Every other match has shown its own result.
/// </summary>
public sealed class MissedMatches : IDisposable
{
    static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(1);

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    IPostMatchService postMatchService = null!;

    [Inject]
    ServerChanges changes = null!;

    IDisposable? checks;
    bool isShowing;

    bool IsAtHub => navigationService.IsAt(Routes.Frontend);

    public void Dispose() => checks?.Dispose();

    [Inject]
    void Initialise() =>
        checks = Streams.Interval(CheckInterval).Where(_ => !isShowing).Subscribe(_ => Check().Forget());

    async Task Check()
    {
        // There is no result before the first screen, which has to be there for the question where the player is.
        if (
            !postMatchService.CheckForPostMatches(out var result)
            || result is not { WinReason: WinReason.Idle, Won: false }
            || !IsAtHub
        )
            return;

        // The end of the match changed the player's standing, and told only those who were there.
        isShowing = true;
        try
        {
            await changes.Reread();
        }
        finally
        {
            isShowing = false;
        }

        if (IsAtHub)
            result.Navigate(navigationService);
    }
}
