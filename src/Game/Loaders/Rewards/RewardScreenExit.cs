using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The way out of a reward screen: where the tutorial sends the player, else where the screen was told to, else back.</summary>
sealed class RewardScreenExit(INavigationService navigationService, Parameters parameters)
{
    readonly Parameters? returnParams = parameters.GetParam<Parameters>(Consts.NavigationParams.ReturnParams);
    string? ftueUrl;

    public string? ReturnUrl { get; } = parameters.GetParam<string>(Consts.NavigationParams.ReturnURL);

    public IDisposable Follow(IFtueService ftueService) =>
        ftueService.ForcedRoutes(navigationService).Subscribe(route => ftueUrl = route);

    public void Leave()
    {
        if (!string.IsNullOrEmpty(ftueUrl))
            navigationService.PushState(ftueUrl, new());
        else if (string.IsNullOrEmpty(ReturnUrl))
            navigationService.Back(returnParams);
        else
            navigationService.PushState(ReturnUrl, returnParams);
    }
}
