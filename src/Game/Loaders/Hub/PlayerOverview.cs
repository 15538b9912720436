/*
 * Maps the account, collection level, season and cosmetics services to the models of the hub's
 * widgets. The streams build a new model for each value, and their press handlers go through
 * Leave, which times the change and opens the route.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Who the player is and how far they have come, as the hub's widgets show it, and the screens that these open.</summary>
sealed class PlayerOverview(
    INakamaConnection nakamaConnection,
    ICosmeticsService cosmeticsService,
    ICollectionLevelService collectionLevelService,
    ISeasonService seasonService,
    ICallToActionService callToActionService,
    ISceneNavigator sceneNavigator,
    IMetricsService metricsService,
    INavigationService navigationService
)
{
    /// <summary>
    /// An account that is not there yet gives a nameplate with a null user, so the hub's combined
    /// model need not wait for it.
    /// </summary>
    public IObservable<NameplateModel> Nameplates =>
        nakamaConnection.Account.Select(account => new NameplateModel(account?.User, showRank: false));

    public IObservable<CollectionLevelModel> CollectionLevels =>
        collectionLevelService.GetPlayerCollectionLevel().Select(CreateCollectionLevel);

    public IObservable<SeasonWidgetModel> Seasons =>
        seasonService.ActiveSeason.Select(season => new SeasonWidgetModel(season)
        {
            CtaModel = Badge(CallToActions.SeasonRewards),
            OnClick = () => Leave(Routes.SeasonPass),
        });

    /// <summary>
    /// Adds up the new items of all lists: two in one and three in another show as 5.
    /// </summary>
    public CallToActionModel NewCosmetics =>
        new() { Amount = cosmeticsService.NewCosmetics.Select(lists => lists.Values.Sum(ids => ids.Count)) };

    public CallToActionModel ChronicleRewards => Badge(CallToActions.ChronicleRewards);

    /// <summary>
    /// At a score of 12 the target is 13, and the level counts as the highest once no level
    /// requires more than 12. Without level data it does not count as the highest.
    /// </summary>
    CollectionLevelModel CreateCollectionLevel(PlayerCollectionLevelData player) =>
        new()
        {
            Level = player.Score,
            NextLevelTarget = player.Score + 1,
            IsMaxLevel = player.CollectionLevelData?.Levels.All(level => level.ScoreRequired <= player.Score) == true,
            CtaModel = Badge(CallToActions.CollectionLevelRewards),
            OnPressed = () => Leave(Routes.CollectionRewards),
        };

    CallToActionModel Badge(string id) => new() { Amount = callToActionService.SubscribeToCta(id) };

    /// <summary>
    /// A press during a change of screens is dropped, not kept for later as the navigation bar
    /// does, and starts no timer.
    /// </summary>
    void Leave(string route)
    {
        if (sceneNavigator.IsBusy)
            return;

        metricsService.StartLoadingTimer(FrontendLocationLoader.MetricId);
        navigationService.PushState(route);
    }
}
