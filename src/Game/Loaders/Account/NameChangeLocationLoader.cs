using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Renames the account and goes back. After a failure the dialog returns.</summary>
public class NameChangeLocationLoader : BaseScreenLocationLoader<NameChangeViewModel, NameChangeModel>
{
    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ServerChanges changes = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    readonly PressGuard submission = new();

    protected override Task<IObservable<NameChangeModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<NameChangeModel>?>(
            nakamaConnection
                .Account.Select(account => account?.User.DisplayName ?? account?.User.Username)
                .DistinctUntilChanged()
                .Select(name => new NameChangeModel(name, PrefillName: true)
                {
                    OnNameEditSubmitted = entered => submission.Run(() => Submit(entered)).Forget(),
                    OnCancelled = () => NavigationService.Back(),
                })
        );

    protected virtual Task Continue()
    {
        sceneNavigator.RenewPictureBehindDialogs();
        NavigationService.Back();
        return Task.CompletedTask;
    }

    async Task Submit(string name)
    {
        try
        {
            if (name.Trim().Length > 0 && !Font.Regular.CanShow(name))
                throw new InvalidName();

            await changes.Make("name", () => nakamaConnection.SetAccountName(name)).ConvertExceptions();

            // The player may have gone back meanwhile.
            if (!IsDestroyed)
                await Continue();
        }
        catch (Exception exception)
        {
            _ = ErrorService.ReportException(exception is InvalidArgument ? new InvalidName(exception) : exception);
            await viewModel.DoTweenSetActive(true);
        }
    }
}
