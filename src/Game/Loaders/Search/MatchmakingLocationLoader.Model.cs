/*
 * Builds the stream of models that the matchmaking screen shows. CreateMatchmakingModel combines
 * the account, the decks, matchFound and stage with screenChanged, and makes a whole new model
 * whenever one of them emits. The opponent's side is held in plain fields, so ShowOpponent and
 * SetOpponentVisible set their field first and then tick screenChanged to have it read again.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class MatchmakingLocationLoader
{
    [Inject]
    IDeckService deckService = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    /// <summary>Ticks when the lobby code, the opponent's side or the way out has changed.</summary>
    readonly BehaviorSubject<Unit> screenChanged = new(Unit.Default);
    /// <summary>
    /// Null until an opponent is known, and until then the screen shows the searching nameplate
    /// with the current stage.
    /// </summary>
    NameplateModel? opponent;
    bool opponentVisible = true;

    /// <summary>
    /// Nothing is emitted until each source has a value; screenChanged starts with one, so it holds
    /// nothing back. CanCancel and options.LobbyCode are read at the time of emission, so a change
    /// to them stays unseen until a source ticks.
    /// </summary>
    IObservable<MatchmakingModel> CreateMatchmakingModel() =>
        nakamaConnection
            .Account.CombineLatest(deckService.SelectedDeck, deckService.Decks, PlayerSide)
            .CombineLatest(
                matchFound,
                stage,
                screenChanged,
                (player, found, currentStage, _) =>
                    new MatchmakingModel
                    {
                        NameplateModel = player,
                        OpponentNameplateModel = opponent is null
                            ? new() { Searching = true, MatchmakingStage = currentStage }
                            : new(opponent),
                        ShowOpponentNameplate = opponentVisible,
                        CanCancel = CanCancel,
                        MatchmakingPrivateLobbyInfoModel = new()
                        {
                            Show = options.IsPrivateLobby && !found,
                            Code = options.LobbyCode,
                        },
                        OnCancelMatchmakingPressed = () => Begin(Cancel()),
                    }
            );

    MatchmakingNameplateModel PlayerSide(IApiAccount? account, DeckInfo? deck, Dictionary<string, DeckInfo> decks) =>
        new(new NameplateModel(account?.User, showRank: true))
        {
            DisplayDeck = deck is not null,
            DeckSelectionModel = deck is null ? null : DeckBox(deck, decks.Values),
        };

    /// <summary>
    /// An unnamed deck is shown under the localised text for its id. The box index is the deck's
    /// place by creation time: among decks created at 5, 2 and 9, the one from 5 gets index 1. A
    /// deck missing from the collection gets -1.
    /// </summary>
    DeckSelectionModel DeckBox(DeckInfo deck, IEnumerable<DeckInfo> decks) =>
        new()
        {
            DeckName = string.IsNullOrEmpty(deck.Deck.Name)
                ? serverLocalisationService.GetString(deck.Id)
                : deck.Deck.Name,
            DeckBoxIndex = decks.OrderBy(other => other.CreateTime).ToList().FindIndex(other => other.Id == deck.Id),
            Valid = deck.IsValid(options.GameMode),
        };

    void ShowOpponent(NameplateModel nameplate)
    {
        opponent = nameplate;
        screenChanged.OnNext(Unit.Default);
        Haptics.Current.Play(HapticPreset.Rigid);
    }

    void SetOpponentVisible(bool visible)
    {
        opponentVisible = visible;
        screenChanged.OnNext(Unit.Default);
    }
}
