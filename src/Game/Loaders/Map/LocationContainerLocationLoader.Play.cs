/*
 * Supplies the play button of the location drawer. PlayAreas merges what the match launcher offers
 * with the selected deck, the connection and the private game state, and puts PrivatePlayArea in
 * the launcher's place while a private game is being set up. A press there runs FindPrivateMatch,
 * which turns the lobby and the deck into search options and opens matchmaking with them.
 */
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Map;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class LocationContainerLocationLoader
{
    const string PrivateMatchMetric = "private";

    [Inject]
    IDeckService deckService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IMetricsService metricsService = null!;

    MatchLauncher matchLauncher = null!;

    IObservable<LocationPlayAreaModel> PlayAreas() =>
        Observable.CombineLatest(
            matchLauncher.PlayAreas(gameModeInfo),
            deckService.SelectedDeck,
            nakamaConnection.Connected,
            privateGame,
            (place, deck, connected, lobby) => lobby.MakingPrivateGame ? PrivatePlayArea(lobby, deck, connected) : place
        );

    LocationPlayAreaModel PrivatePlayArea(PrivateGameInfo lobby, DeckInfo? deck, bool connected)
    {
        // Without a deck the comparison is null == true, which is false, so a missing deck counts
        // as an invalid one.
        var isValid = deck?.IsValid(gameModeInfo.GameMode) == true;
        return new(lobby.Joining)
        {
            CanPlay = connected && isValid && lobby.CanPlay,
            IsOffline = !connected,
            DeckInvalid = !isValid,
            CardsMissing = deck?.CardsMissing(gameModeInfo.GameMode) ?? 0,
            OnPlayPressed = deck is null ? null : () => FindPrivateMatch(lobby, deck),
        };
    }

    void FindPrivateMatch(PrivateGameInfo lobby, DeckInfo deck)
    {
        // A press during a scene change is dropped here, before the timer starts or the drawer is
        // hidden.
        if (sceneNavigator.IsBusy)
            return;

        metricsService.StartMatchmakingTimer(PrivateMatchMetric);
        mapService.SetShowDrawer(false);
        // A typed code stays in the lobby record when the player switches back to hosting, so it
        // is passed on only when joining.
        var search = new MatchMakingOptions(
            gameModeInfo.GameMode,
            deck.Id,
            MatchMakingOptions.HostileTakeover,
            isHost: !lobby.Joining,
            lobby.Joining ? lobby.LobbyCode : null
        );
        NavigationService.OpenMatchmaking(search);
    }
}
