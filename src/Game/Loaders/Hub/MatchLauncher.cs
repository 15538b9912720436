/*
 * Decides what the play button shows and where a press leads. PlayAreas combines the place, the
 * deck, the modes and the connection into a model whose press handler carries the values of that
 * moment; WaysBack replaces it with a rejoin button after a match was cut off. Both kinds of press
 * go through TryRedirect first, and then to Play or Rejoin. The forced route that TryRedirect
 * reads is kept up to date by the subscription made in Initialise, which runs until Dispose.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>What a play button does: go where the tutorial insists, start its match, return to one, or look for an opponent.</summary>
public sealed class MatchLauncher : IDisposable
{
    /// <summary>
    /// Play and Rejoin ask under this one name, since they are two states of the same button.
    /// </summary>
    const string PlayButton = "play";

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IMapService mapService = null!;

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IChronicleService chronicleService = null!;

    [Inject]
    ButtonRequests requests = null!;

    /// <summary>
    /// The subscription that writes forcedRoute. The field holds the latest route given, and null
    /// or an empty string means that the tutorial forces nothing.
    /// </summary>
    IDisposable? following;
    string? forcedRoute;

    /// <summary>
    /// What takes every play button's place while a match goes on without the player, and until they see it again; otherwise
    /// none.
    /// </summary>
    public IObservable<LocationPlayAreaModel?> WaysBack =>
        nakamaConnection
            .UserMatchState.Where(matchState => matchState != UserMatchStates.InMatch)
            .StartWith(UserMatchStates.NotInMatch)
            .CombineLatest(
                nakamaConnection.Connected,
                (matchState, connected) =>
                    matchState == UserMatchStates.DisconnectedFromMatch
                        ? new LocationPlayAreaModel(marker: null)
                        {
                            ButtonType = ButtonType.Rejoin,
                            CanRejoin = connected,
                            IsOffline = !connected,
                            OnPlayPressed = Rejoin,
                        }
                        : null
            );

    /// <summary>
    /// The play button of the selected place: it searches for a match with this deck, opens the chronicle that is set there,
    /// or leads back into a match that was cut off.
    /// </summary>
    public IObservable<LocationPlayAreaModel> PlayAreas(GameModeInfo mode) =>
        Observable.CombineLatest(
            mapService.SelectedMarker(),
            deckService.SelectedDeck,
            deckService.GameModeList,
            nakamaConnection.Connected,
            WaysBack,
            ftueService.IsMatchAwaited,
            (marker, deck, gameModes, connected, wayBack, isStarting) =>
            {
                // WaysBack skips the InMatch state, so the states disconnected, in match, not in
                // match give a rejoin button, the same button still, and then none. It starts with
                // "not in match", so this model does not have to wait for the first real state.
                if (wayBack is not null)
                    return wayBack;

                // Null without a deck or when the mode is not on offer. Without a deck the model
                // therefore says that it cannot play, that the deck is invalid, and that 0 cards
                // are missing.
                var options = mode.CreateMatchMakingOptions(deck, gameModes);
                var isValid = deck?.IsValid(mode.GameMode) == true;
                return new(marker)
                {
                    CanPlay = isValid && connected && options is not null,
                    IsOffline = !connected,
                    IsStarting = isStarting,
                    DeckInvalid = !isValid,
                    CardsMissing = deck?.CardsMissing(mode.GameMode) ?? 0,
                    OnPlayPressed = () =>
                    {
                        // The order matters: without options the press does nothing at all, not
                        // even follow a forced route. TryRedirect may itself open a screen, so it
                        // should be called once for each press and not used as a plain check.
                        if (options is not null && !TryRedirect())
                            Play(marker, options);
                    },
                };
            }
        );

    public void Dispose() => following?.Dispose();

    /// <summary>
    /// Runs on injection, so that a forced route is known before the first press. Whoever creates
    /// the launcher must dispose it, as the hub's loader does through AddTo.
    /// </summary>
    [Inject]
    void Initialise() =>
        following = ftueService.ForcedRoutes(navigationService).Subscribe(route => forcedRoute = route);

    /// <summary>True when the press is used up: it came at a busy moment, or the tutorial has led it elsewhere.</summary>
    bool TryRedirect()
    {
        // Returns true without going anywhere, which makes the caller drop the press. The
        // spinner's counter is the one that Play and Rejoin pass to WithCounter, so a press is
        // also refused while their own work holds it above zero.
        if (BaseTimelineSequence.IsPlaying || loadingSpinnerOverlay.Counter.Value > 0 || sceneNavigator.IsBusy)
            return true;
        if (string.IsNullOrEmpty(forcedRoute))
            return false;

        navigationService.PushState(forcedRoute, new() { [NavigationParams.IsPopup] = true });
        return true;
    }

    /// <summary>
    /// The first case that fits wins: the tutorial's match, then the chronicle, then the search for
    /// an opponent. A tutorial match that should show matchmaking falls through to the other two,
    /// so on a chronicle's marker it opens the chronicles and the options go unused.
    /// </summary>
    void Play(BaseLocationMarkerData? marker, MatchMakingOptions options)
    {
        if (
            ftueService.HasFtueMatch(out var stepId)
            && ftueService.GetFtueMatchFromStepId(stepId) is { ShouldShowMatchmaking: false }
        )
            requests.Ask(
                PlayButton,
                () =>
                    ftueService
                        .PlayFtueMatchFromStepId(stepId, sceneNavigator.Visit)
                        .OrNoMatch()
                        .WithCounter(loadingSpinnerOverlay.Counter),
                then: () => navigationService.OpenTutorialMatch()
            );
        else if (marker is { LocationType: LocationType.Chronicles or LocationType.ChroniclesNode })
            navigationService.PushState(Routes.Chronicles);
        else
        {
            // Starts here and not at the top of the method, so that opening a tutorial match or a
            // chronicle does not begin a matchmaking measurement.
            metricsService.StartMatchmakingTimer(GameMode.Ranked);
            mapService.SetShowDrawer(false);
            navigationService.OpenMatchmaking(options);
        }
    }

    void Rejoin()
    {
        if (!TryRedirect())
            requests.Ask(PlayButton, () => ReturnToMatch().WithCounter(loadingSpinnerOverlay.Counter));
    }

    /// <summary>
    /// Turns each outcome other than success into an exception, so that the request made in Rejoin
    /// fails and does not pass for a finished one. Only a rejoined match changes the screen.
    /// </summary>
    async Task ReturnToMatch()
    {
        switch (await nakamaConnection.TryRejoinMatches(sceneNavigator.Visit))
        {
            case RejoinOutcome.NoMatch:
                throw new MatchEnded();
            case RejoinOutcome.Unanswered:
                throw new NoConnectionException();
            case RejoinOutcome.Refused:
                throw new SomethingWentWrong();
            case RejoinOutcome.Rejoined:
                OpenRejoinedMatch();
                break;
        }
    }

    /// <summary>Its way out leads to where such matches begin, wherever the player has returned to it from.</summary>
    void OpenRejoinedMatch()
    {
        // Read only after the rejoin has succeeded, because the place comes from the label of the
        // current match. Without a match or a readable label the place is null, and
        // IsChronicleLocation is asked about null.
        var place = WireJson.Read<MatchLabel>(nakamaConnection.Match.Current()?.Label)?.LocationId;
        navigationService.PushState(
            Routes.Match,
            new()
            {
                [NavigationParams.ReturnURL] = chronicleService.IsChronicleLocation(place)
                    ? Routes.Chronicles
                    : Routes.Frontend,
                [NavigationParams.DisconnectedReconnection] = true,
                [NavigationParams.IsReplay] = matchService.IsReplay,
                [NavigationParams.TeamID] = matchService.GetUserTeam(),
            }
        );
    }
}
