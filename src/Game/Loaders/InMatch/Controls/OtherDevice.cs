/*
 * Watches whether the match runs on another device while this connection is alive, and if so puts
 * the question to the player: yes reconnects to the match, no leaves it through
 * MatchExit.LeaveUnfinished. Disposing ends the watching and cancels the token of the latest
 * question.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Asks a player whose match goes on on another device whether to take it back.</summary>
sealed class OtherDevice(ConfirmDialogSettings question, MatchExit exit) : IDisposable
{
    readonly SerialDisposable asking = new();
    readonly CompositeDisposable following = [];

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IPopupService popupService = null!;

    public void Dispose() => following.Dispose();

    [Inject]
    void Follow()
    {
        asking.AddTo(following);
        connection
            .IsMatchElsewhere.CombineLatest(connection.Alive, (isElsewhere, isAlive) => isElsewhere && isAlive)
            .DistinctUntilChanged()
            .ObserveOnMainThread()
            .Subscribe(canTakeBack =>
            {
                // Assigning a new token source disposes the previous one and so cancels its token.
                // A change from true to false thus reaches a question still open, although no new
                // one is asked.
                var needless = new CancellationDisposable();
                asking.Disposable = needless;
                if (canTakeBack && !matchService.HasEndState())
                    Ask(needless.Token).Forget();
            })
            .AddTo(following);
    }

    async Task Ask(CancellationToken needless)
    {
        if (await popupService.ShowConfirmDialog(question, needless))
            await connection.ReconnectToMatch(connection.Match.Current()?.Id);
        else
            exit.LeaveUnfinished();
    }
}
