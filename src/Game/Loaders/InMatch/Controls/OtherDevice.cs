using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Tells a player whose match goes on on another device, and lets them take it back.</summary>
sealed class OtherDevice(ConfirmDialogViewModel? dialog, ConfirmDialogSettings? notice, MatchExit exit) : IDisposable
{
    readonly SerialDisposable following = new();

    [Inject]
    INakamaConnection connection = null!;

    public void Dispose() => following.Dispose();

    [Inject]
    void Follow()
    {
        dialog?.Model = new()
        {
            ConfirmDialogSettings = notice,
            OnCancel = () =>
            {
                dialog.SetActive(false);
                exit.LeaveUnfinished();
            },
            OnConfirm = () => connection.ReconnectToMatch(connection.Match.Current()?.Id).Forget(),
        };
        following.Disposable = connection
            .IsMatchElsewhere.DistinctUntilChanged()
            .ObserveOnMainThread()
            .Subscribe(isElsewhere => dialog?.SetActive(isElsewhere));
    }
}
