using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Asks whether to take this device off the account, and restarts at the choice of how to sign in.</summary>
public sealed class SwitchAccountLocationLoader
    : BaseScreenLocationLoader<SwitchAccountScreenViewModel, ConfirmDialogModel>
{
    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IGeneralLoginService generalLoginService = null!;

    [Inject]
    ILocalGameDataService localGameDataService = null!;

    [Inject]
    ButtonRequests requests = null!;

    protected override Task<IObservable<ConfirmDialogModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<ConfirmDialogModel>?>(
            nakamaConnection.Account.Select(account => new ConfirmDialogModel
            {
                CanConfirm = account is not null && HasAnotherWayIn(account),
                OnConfirm = () => requests.Ask("switch", SwitchAccount),
                OnCancel = () => NavigationService.Back(),
            })
        );

    bool HasAnotherWayIn(IApiAccount account)
    {
        var thisDevice = nakamaConnection.GetDeviceId();
        string?[] identities = [account.Email, account.User.AppleId, account.User.GoogleId, account.User.SteamId];
        return account.Devices.Any(device => device.Id != thisDevice) || !identities.All(string.IsNullOrEmpty);
    }

    async Task SwitchAccount()
    {
        await generalLoginService.UnlinkDevice();
        localGameDataService.ManualLogin = true;
        await localGameDataService.Save().FirstValue();

        // Wherever the player is by now: this device no longer leads to the account that they would go on with.
        GameUtils.RestartGame("switch_account");
    }
}
