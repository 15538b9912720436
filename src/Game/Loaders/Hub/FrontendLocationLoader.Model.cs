/*
 * Assembles the hub's screen from the streams of the services and gives its buttons their actions.
 * CreateModel joins nine part models, and the small factory methods below it each turn one
 * service's data into one part. The collection level and the season widget go out through Leave,
 * which guards against a second press. The task lines first look up their event, and the places
 * only open a story on top of the hub.
 */
using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Challenges;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class FrontendLocationLoader
{
    // More would push the play button off the screen; the badge still counts them all.
    const int MostTaskLines = 3;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    [Inject]
    IMiscAccountDataService miscAccountDataService = null!;

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    [Inject]
    ISeasonService seasonService = null!;

    [Inject]
    IChallengeEventService challengeEventService = null!;

    /// <summary>
    /// The same object goes to the match launcher and to the deck picker, so both work from one
    /// game mode.
    /// </summary>
    readonly GameModeInfo gameModeInfo = new();

    // Each widget's model is rebuilt only when its own sources change.
    protected override Task<IObservable<FrontendScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // Used twice below. The background compares marker ids and ignores a new marker with the
        // same id, while the play area is rebuilt for each one.
        var selectedMarker = mapService.SelectedMarker();
        // The task is complete at once, as the data arrives through the stream. No screen is built
        // until each of the nine sources has yielded, so one that stays silent holds back the
        // whole hub. After that a change in one source makes a new screen model from the latest
        // parts of the others.
        return Task.FromResult<IObservable<FrontendScreenModel>?>(
            Observable.CombineLatest(
                nakamaConnection.Account.Select(account => new NameplateModel(account?.User, showRank: false)),
                collectionLevelService.GetPlayerCollectionLevel().Select(CreateCollectionLevel),
                seasonService.ActiveSeason.Select(CreateSeasonWidget),
                mapService.LocationMarkerData.Select(CreateLocationList),
                selectedMarker
                    .DistinctUntilChanged(marker => marker?.Id)
                    .Select(marker => new MatchBackgroundModel(marker?.LocationData, frontend: true)),
                Observable.CombineLatest(
                    selectedMarker,
                    deckService.SelectedDeck,
                    deckService.GameModeList,
                    nakamaConnection.Connected,
                    (marker, deck, gameModes, connected) =>
                        matchLauncher.CreatePlayArea(marker, gameModeInfo, deck, gameModes, connected)
                ),
                deckPicker.Models(gameModeInfo),
                rankedStanding.Buttons,
                challengeEventService.Challenges.Select(CreateTaskLines),
                (nameplate, collectionLevel, season, locations, background, playArea, decks, ranked, tasks) =>
                    new FrontendScreenModel
                    {
                        NameplateModel = nameplate,
                        PlayerProfileCallToActionModel = new()
                        {
                            Amount = cosmeticsService.NewCosmetics.Select(lists => lists.Values.Sum(ids => ids.Count)),
                        },
                        DailyTasksCallToActionModel = Badge(CallToActions.RoutineTasks),
                        CollectionLevelModel = collectionLevel,
                        SeasonWidgetModel = season,
                        LocationSelectionScreenModel = locations,
                        MatchBackgroundModel = background,
                        LocationPlayAreaModel = playArea,
                        FrontendDeckSelectionModel = decks,
                        RankedButtonModel = ranked,
                        DailyTasksWidgetContainerModel = tasks,
                        OnLocationSelectionPressed = () => locationSelectionScreenView?.Show(true),
                        OnDeckSelectionPressed = deckPicker.Toggle,
                    }
            )
        );
    }

    /// <summary>
    /// The amount is itself a stream, so a badge can change its number without a new screen model.
    /// </summary>
    CallToActionModel Badge(string id) => new() { Amount = callToActionService.SubscribeToCta(id) };

    /// <summary>
    /// The score serves as the level. The maximum is reached when no level requires more: with
    /// requirements of 1, 5 and 10, a score of 10 is the maximum and 9 is not. Without level data
    /// the comparison with true yields false, so the player is not at the maximum.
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

    SeasonWidgetModel CreateSeasonWidget(CurrentSeason? season) =>
        new(season) { CtaModel = Badge(CallToActions.SeasonRewards), OnClick = () => Leave(Routes.SeasonPass) };

    /// <summary>
    /// The filter comes before the limit, so finished tasks are not crowded out by others: of five
    /// that await a claim, three are shown. A failed lookup after a press is logged as a warning
    /// and leaves the player on the hub.
    /// </summary>
    DailyTasksWidgetContainerModel CreateTaskLines(Dictionary<string, Challenge> challenges) =>
        new(
            challenges.Values.Where(challenge => challenge.AwaitsClaim).Take(MostTaskLines),
            id =>
                NavigateToChallengeEventByChallengeId(id)
                    .Forget(exception =>
                        GameLogger.WarningFormat("Error finding challenge event for challenge {0}: {1}", id, exception)
                    )
        );

    /// <summary>
    /// Only playable places are listed, without the nodes of the chronicles. A press shows the
    /// story whether or not it has been seen.
    /// </summary>
    LocationSelectionScreenModel CreateLocationList(List<BaseLocationMarkerData> markers) =>
        new()
        {
            LocationContentContainerModel = new([
                .. markers
                    .Where(marker => marker.IsPlayable() && marker.LocationType != LocationType.ChroniclesNode)
                    .Select(marker => new LocationContentModel(marker)
                    {
                        OnLocationPressed = () => ShowLocationStory(marker),
                    }),
            ]),
        };

    // The list of places tells it again.
    void IntroduceLocation(BaseLocationMarkerData marker)
    {
        // The story's text is itself the key under which it is marked as seen. A place whose text
        // changes is therefore introduced again, and two places with the same text count as one.
        var story = marker.LocationData.LoreDescription;
        if (miscAccountDataService.HasSeenInAppMessage(story))
            return;

        miscAccountDataService.SeeInAppMessage(story);
        ShowLocationStory(marker);
    }

    /// <summary>
    /// Without a story view the assignment is skipped and no model is made.
    /// </summary>
    void ShowLocationStory(BaseLocationMarkerData marker) =>
        locationStoryScreenView?.Model = new() { LocationStoryContentModel = new(marker), Showing = true };

    void Leave(string route)
    {
        // A press while the navigator is at work is dropped, so that it neither restarts the timer
        // nor pushes a second route.
        if (sceneNavigator.IsBusy)
            return;

        // Started before the route is pushed, so that the measured time includes the navigation.
        metricsService.StartLoadingTimer(MetricId);
        NavigationService.PushState(route);
    }

    async Task NavigateToChallengeEventByChallengeId(string challengeId)
    {
        // The first value is enough, since the ids are needed only for this press. The events are
        // then fetched together, and the slowest of them sets the wait.
        var eventIds = await challengeEventService.ChallengeEventIds.FirstValue();
        var events = await Wait.All(eventIds.Select(id => challengeEventService.GetDailyTaskEvent(id).FirstValue()));
        // An event may come back as null, which counts as not holding the challenge.
        var holder = events.FirstOrDefault(candidate =>
            candidate?.Challenges.Any(challenge => challenge.Id == challengeId) == true
        );
        // What is passed on is the id of the event. When no event holds the challenge it is null,
        // which is not treated as a failure: the daily tasks open without naming one.
        NavigationService.PushState(Routes.DailyTasks, new() { [NavigationParams.ChallengeId] = holder?.Id });
    }
}
