using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Asks whether to end the application.</summary>
public sealed class QuitLocationLoader : BaseScreenLocationLoader<ConfirmDialogViewModel, ConfirmDialogModel>
{
    public ConfirmDialogSettings? confirmDialogSettings;

    protected override Task<IObservable<ConfirmDialogModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<ConfirmDialogModel>?>(
            Observable.Return(
                new ConfirmDialogModel
                {
                    ConfirmDialogSettings = confirmDialogSettings,
                    OnConfirm = Application.Current.Quit,
                    OnCancel = () => Leave(parameters?.GetParam<string>(Consts.NavigationParams.ReturnURL)),
                }
            )
        );

    // The settings ask this again at every back key, so a player who returned to them would never get past them.
    void Leave(string? returnUrl) => NavigationService.PushState(returnUrl ?? Routes.Frontend);
}
