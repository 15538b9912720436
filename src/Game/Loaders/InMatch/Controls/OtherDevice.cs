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
    void Follow() =>
        following.Disposable = connection
            .IsMatchElsewhere.DistinctUntilChanged()
            .Where(isElsewhere => isElsewhere)
            .ObserveOnMainThread()
            .Subscribe(_ => Tell());

    void Tell()
    {
        if (dialog is null)
            return;

        dialog.Model = new()
        {
            ConfirmDialogSettings = notice,
            OnCancel = () =>
            {
                dialog.SetActive(false);
                exit.LeaveUnfinished();
            },
            OnConfirm = () =>
            {
                dialog.SetActive(false);
                connection.ReconnectToMatch(connection.Match.Current()?.Id).Forget();
            },
        };
        dialog.SetActive(true);
    }
}
