/*
 * Builds the rating popup from the service's counts and settings, and passes the player's answer
 * back to that service. Loading the location marks the request as seen; both buttons end in
 * Answer, which records the response and then goes back.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.Store;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Asks the player to rate the game, and records the answer.</summary>
public sealed class RateGameLocationLoader : BaseScreenLocationLoader<RateGamePopupViewModel, RateGamePopupModel>
{
    [Inject]
    IRateGameService rateGameService = null!;

    [Inject]
    IStoreService storeService = null!;

    public override void OnLoaded(Uri url, Parameters? parameters) => rateGameService.UpdateConfigSeen();

    /// <summary>
    /// The comparison runs once, when the model is built: with MaxTimesSeen at 3, the choice not to
    /// be asked again appears from a count of 3.
    /// </summary>
    protected override Task<IObservable<RateGamePopupModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<RateGamePopupModel>?>(
            Observable.Return(
                new RateGamePopupModel
                {
                    DisplayDontShowAgain =
                        rateGameService.PlayerRateGameStats.SeenRateGameCount
                        >= rateGameService.RateGameConfig.MaxTimesSeen,
                    OnYesRatePressed = Review,
                    OnAskLaterPressed = dontShowAgain =>
                        Answer(dontShowAgain ? RateGameResponse.Denied : RateGameResponse.Dismissed),
                }
            )
        );

    void Review()
    {
        Answer(RateGameResponse.Reviewed);
        // A null or empty page fails the list pattern and opens nothing; on iOS the store isn't
        // asked for one.
        if (!OperatingSystem.IsIOS() && storeService.GetMarketplaceUrl() is [_, ..] page)
            Application.Current.Platform.OpenUrl(page);
    }

    void Answer(RateGameResponse response)
    {
        rateGameService.UpdateConfigResponded(response);
        NavigationService.Back();
    }
}
