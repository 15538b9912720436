/*
 * Drives the hub's location drawer and, on the private game route, the lobby that takes its place.
 * BeforeLoad reads the route into privateGame and waits a short while for a selected place;
 * CreateModel then combines the map service's state with the play area, deck picker and ranked
 * button into one screen model. The model's callbacks write back to the map service, to
 * privateGame or to the navigation, and those changes come round again as a new model. Initialise
 * has to run before CreateModel, which uses the helpers it creates.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.PrivateLobbies.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The loader of the location drawer and the private lobby, which lives in the hub's scene.</summary>
public sealed partial class LocationContainerLocationLoader
    : BaseScreenLocationLoader<FrontendLocationsViewModel, FrontendLocationsModel>
{
    const double SecondsToWaitForSelection = 3;

    /// <summary>How far the middle of the view is from a place whose pin stands clear of the drawer.</summary>
    public Vector3 viewFromPlace;

    [Inject]
    IMapService mapService = null!;

    [Inject]
    IChronicleService chronicleService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    /// <summary>
    /// The record is replaced as a whole through "with", because setting the property is what tells
    /// PlayAreas and CreateModel about a change.
    /// </summary>
    readonly ReactiveProperty<PrivateGameInfo> privateGame = new(new());
    readonly GameModeInfo gameModeInfo = new();

    DeckPicker deckPicker = null!;
    RankedStanding rankedStanding = null!;

    protected override Task BeforeFirstLoad(Parameters? parameters)
    {
        mapService.SetShowDrawer(true);
        return Task.CompletedTask;
    }

    protected override async Task BeforeLoad(Parameters? parameters)
    {
        // Only the route decides this flag. Joining and LobbyCode keep their values, so a later
        // visit finds the side and the code that were chosen before.
        privateGame.Value = privateGame.Value with { MakingPrivateGame = Url?.AbsolutePath == Routes.PrivateGame };
        mapService.SetVisibleLocations([LocationType.Chronicles, LocationType.Ranked, LocationType.PointOfInterest]);

        // The deadline keeps loading from hanging when nothing gets selected: an index of 0 or
        // more ends the wait at once, otherwise it ends after three seconds. The marker may
        // therefore still be null when the model is built.
        var giveUpAt = Time.Now + SecondsToWaitForSelection;
        await Wait.Until(() => mapService.HardSelectedLocationIndex.Current() >= 0 || Time.Now >= giveUpAt);
    }

    /// <summary>
    /// CombineLatest gives no model until all seven sources have produced a value, so a source that
    /// stays silent keeps the screen from appearing.
    /// </summary>
    protected override Task<IObservable<FrontendLocationsModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<FrontendLocationsModel>?>(
            Observable
                .CombineLatest(
                    mapService.SelectedMarker(),
                    PlayAreas(),
                    deckPicker.Models(gameModeInfo),
                    rankedStanding.Buttons,
                    mapService.ShowLocationDrawer,
                    mapService.ExpandLocationDrawer,
                    privateGame,
                    CreateScreenModel
                )
                // One press changes several of the sources, and the drawer should move once.
                .DebounceFrames(1)
        );

    [Inject]
    void Initialise(Container container)
    {
        deckPicker = container.Create<DeckPicker>();
        // The launcher is bound to this component's lifetime; the other two helpers are merely
        // held.
        matchLauncher = container.Create<MatchLauncher>().AddTo(this);
        rankedStanding = container.Create<RankedStanding>();
    }

    FrontendLocationsModel CreateScreenModel(
        BaseLocationMarkerData? marker,
        LocationPlayAreaModel playArea,
        FrontendDeckSelectionModel decks,
        RankedButtonModel rankedButton,
        bool shown,
        bool expanded,
        PrivateGameInfo lobby
    )
    {
        // A private game overrides the map service: the drawer stays shown and expanded even after
        // FindPrivateMatch has asked for it to be hidden, and closing it means leaving the lobby.
        var isPrivate = lobby.MakingPrivateGame;
        // Any other kind of marker, or none, gives null here, and the progress lookup and the info
        // popup then receive that null.
        var chronicleId = (marker as ChronicleLocationMarkerData)?.ChronicleId;
        return new()
        {
            LocationDrawerModel = new(marker)
            {
                Show = shown || isPrivate,
                Expanded = expanded || isPrivate,
                IsPrivateGame = isPrivate,
                LocationSelectorModel = CreateSelector(marker),
                LocationPlayAreaModel = playArea,
                FrontendDeckSelectionModel = decks,
                RankedButtonModel = rankedButton,
                ChronicleLevelButtonModel = new(chronicleService.GetChronicleProgress(chronicleId)?.CurrentRecord),
                OnCloseRequested = isPrivate ? LeaveLobby : CloseDrawer,
                OnDeckSelectorPressed = deckPicker.Toggle,
                OnSwitchToRankedPressed = () => GoTo(place => place.LocationType == LocationType.Ranked),
                OnSwitchToChroniclesPressed = () => GoTo(place => place.LocationType == LocationType.Chronicles),
                OnInfoClicked = () =>
                    NavigationService.Open(
                        Routes.ChroniclesInfo,
                        new() { [Consts.NavigationParams.ChronicleId] = chronicleId }
                    ),
                OnLeaderboardPressed = rankedStanding.OpenLeaderboard,
            },
            PrivateLobbyScreenModel = CreateLobbyModel(lobby),
            HideTopArea = isPrivate || !shown,
            HideBottomArea = !isPrivate && !shown,
            HideLocations = isPrivate,
            HideRankedSeason = isPrivate,
            OnReturnPressed = () => mapService.SetShowDrawer(true),
        };
    }

    /// <summary>
    /// The callbacks start from privateGame.Value at the time of the press, not from the lobby
    /// passed in, so an older model cannot undo a newer change. Trimming lets a pasted " ab12 "
    /// pass the four-character check in PrivateGameInfo.
    /// </summary>
    PrivateLobbyScreenModel CreateLobbyModel(PrivateGameInfo lobby) =>
        new(lobby.MakingPrivateGame)
        {
            IsJoining = lobby.Joining,
            LobbyCode = lobby.LobbyCode,
            CodeIsValid = lobby.CanPlay,
            OnCreateLobbyPressed = () => privateGame.Value = privateGame.Value with { Joining = false },
            OnJoinLobbyPressed = () => privateGame.Value = privateGame.Value with { Joining = true },
            OnLobbyCodeChanged = code => privateGame.Value = privateGame.Value with { LobbyCode = code.Trim() },
        };

    /// <summary>The arrows lead through the playable places, in the order of their list.</summary>
    LocationSelectorModel CreateSelector(BaseLocationMarkerData? marker)
    {
        // Several markers may share an id; keeping the first of each stops an arrow from leading
        // to the place already selected.
        var places = mapService
            .GetLocationMarkerData()
            .Where(place => place.IsPlayable())
            .DistinctBy(place => place.Id)
            .ToList();
        // The index is -1 when nothing is selected or the selected place is not playable, and both
        // arrows are then off. With three places, index 0 allows next, 1 allows both and 2 allows
        // previous. The callbacks index the list without a check, so they rely on these flags.
        var index = places.FindIndex(place => place.Id == marker?.Id);
        return new(marker)
        {
            CanPrevious = index > 0,
            CanNext = index >= 0 && index < places.Count - 1,
            OnPreviousPressed = () => LeadTo(places[index - 1]),
            OnNextPressed = () => LeadTo(places[index + 1]),
        };
    }

    void LeadTo(BaseLocationMarkerData place)
    {
        GoTo(other => other.Id == place.Id);
        // Adding viewFromPlace aims the camera beside the pin, so that the open drawer does not
        // cover it.
        mapService.SetCameraDataAndMove(place.LocationData.Position + viewFromPlace, zoom: null, instant: false);
    }

    /// <summary>
    /// The index counts in the full marker list, unlike the one in CreateSelector, whose list is
    /// filtered. List and index are passed together and must come from the same call.
    /// </summary>
    void GoTo(Func<BaseLocationMarkerData, bool> isWanted)
    {
        var markers = mapService.GetLocationMarkerData();
        mapService.SelectLocationAndMove(
            markers,
            markers.FirstIndexOf(isWanted),
            changed: true,
            expand: true,
            instant: false
        );
    }

    // Going back would not do: after a cancelled search, the lobby is where the history begins.
    void LeaveLobby()
    {
        // The order matters: the push makes the hub the current entry, and the deletion then
        // spares that one. The other way round, the lobby would stay in the history.
        NavigationService.PushState(Routes.Frontend);
        NavigationService.DeleteHistoryExceptCurrent();
    }

    /// <summary>
    /// Collapses the drawer and clears the selection but leaves its shown state alone, so it
    /// remains on the screen in its small form.
    /// </summary>
    void CloseDrawer()
    {
        mapService.SetExpandDrawer(false);
        mapService.DeselectLocation();
    }
}
