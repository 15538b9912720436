/*
 * Shows a confirmation dialog whose model follows the state of the delete request. Confirming
 * hands DeleteAccount to ButtonRequests under the key that CreateModel also watches, so while the
 * request is awaited the dialog switches to its deleting settings and cannot be confirmed again.
 * Cancelling only navigates back.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>
/// Asks whether to delete the account. Once that is sent, it cannot be called off. The connection says when it is done, and
/// restarts the game.
/// </summary>
public sealed class DeleteAccountLocationLoader : BaseScreenLocationLoader<ConfirmDialogViewModel, ConfirmDialogModel>
{
    /// <summary>
    /// IsAwaited and Ask must use the same key, or the dialog would not notice its own request.
    /// </summary>
    const string DeleteButton = "delete";

    public ConfirmDialogSettings? confirmDialogSettings;
    public ConfirmDialogSettings? deletingDialogSettings;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    [Inject]
    ButtonRequests requests = null!;

    protected override Task<IObservable<ConfirmDialogModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<ConfirmDialogModel>?>(
            requests
                .IsAwaited(DeleteButton)
                .Select(isDeleting => new ConfirmDialogModel
                {
                    ConfirmDialogSettings = isDeleting ? deletingDialogSettings : confirmDialogSettings,
                    CanConfirm = !isDeleting,
                    OnConfirm = () => requests.Ask(DeleteButton, DeleteAccount),
                    OnCancel = () => NavigationService.Back(),
                })
        );

    Task DeleteAccount()
    {
        // Set before the request is sent, since the game may restart before the call returns.
        localGameDataService.ManualLogin = true;
        return nakamaConnection.DeleteAccount();
    }
}
