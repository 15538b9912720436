using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Asks whether to delete the account. The connection then says so and restarts the game.</summary>
public sealed class DeleteAccountLocationLoader : BaseScreenLocationLoader<ConfirmDialogViewModel, ConfirmDialogModel>
{
    public ConfirmDialogSettings? confirmDialogSettings;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    [Inject]
    ButtonRequests requests = null!;

    protected override Task<IObservable<ConfirmDialogModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<ConfirmDialogModel>?>(
            Observable.Return(
                new ConfirmDialogModel
                {
                    ConfirmDialogSettings = confirmDialogSettings,
                    OnConfirm = () => requests.Ask("delete", DeleteAccount),
                    OnCancel = () => NavigationService.Back(),
                }
            )
        );

    Task DeleteAccount()
    {
        localGameDataService.ManualLogin = true;
        return nakamaConnection.DeleteAccount();
    }
}
