/*
 * Turns one game state into the models that the match screen hands to its controls. The
 * initialisers run once, at construction, so a new state needs a new instance, while the callbacks
 * and the banner's observable can be set afterwards. The location, the pending choice and the
 * misplaced card come from the static helpers at the end, which cope with missing data by
 * returning null or a default. An initialiser cannot read another instance field, which is why
 * several call Find again instead of using location.
 */
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Screens;

/// <summary>Everything that the match screen shows for one game state: a model for each of its controls.</summary>
public sealed class MatchScreenModel(
    GameModel game,
    IEnumerable<LocationData>? locations,
    InputState? inputState,
    string? ftueMatchId,
    FtueStage? lastIncompleteFtueStage
) : IDisposable
{
    /// <summary>
    /// Used as the localisation key when locations is null, when none matches the game, or when the
    /// match has no Name.
    /// </summary>
    const string DefaultLocationName = "DEFAULT_LOCATION";

    readonly LocationData? location = Find(game, locations);
    /// <summary>
    /// A default pair when no card matches, with the key 0.
    /// </summary>
    readonly KeyValuePair<int, CardPlayedAsPawn> pawn = FindPawn(game);

    public BoardCardsModel BoardCardsModel { get; } = new(game);
    public CardSlotLocatorModel GridModel { get; } = new(game, inputState);
    public ActiveCardSelectionModel PickPromptModel { get; } = new(game);
    public LaneHidingModel LaneHidingModel { get; } = new(game);
    public HiddenWorldHudModel HiddenWorldHudModel { get; } = new(game.State.FtueStage, ftueMatchId);
    public OffscreenDummyCardsContainerModel OffscreenDummyCardsContainerModel { get; } = new(game);
    public DummyHandCardsContainerModel OpponentDummyHandCardsContainerModel { get; } = new(game.OpponentTeam);
    /// <summary>
    /// Can be replaced at creation, as can the two hands, which lets test data stand in for what
    /// the game gives.
    /// </summary>
    public TurnControlsModel TurnControlsModel { get; init; } = new(game);
    public HandCardsContainerModel PlayerHandModel { get; init; } = new(game.PlayerTeam);
    public HandCardsContainerModel OpponentHandModel { get; init; } = new(game.OpponentTeam);
    public PlayerStatusModel PlayerStatusModel { get; } = new(game, isPlayer: true);
    public PlayerStatusModel OpponentStatusModel { get; } = new(game, isPlayer: false);
    public OutOfCardsModel PlayerOutOfCardsModel { get; } = new(game.PlayerTeam);
    public OutOfCardsModel OpponentOutOfCardsModel { get; } = new(game.OpponentTeam);
    public OutOfTimeModel PlayerOutOfTimeModel { get; } = new(game.PlayerTeam);
    public PhaseControlsModel PhaseControlsModel { get; } = new(game, lastIncompleteFtueStage);
    public BloodIndicatorModel PlayerBloodModel { get; } = new(game.PlayerTeam);
    public BloodIndicatorModel OpponentBloodModel { get; } = new(game.OpponentTeam);
    public MatchOverlayModel MatchOverlayModel { get; } = new(game);
    public RoundNumberModel RoundNumberModel { get; } = new(game);

    /// <summary>The tutorial's quip about a card that the player has just put in the wrong kind of slot.</summary>
    public CardPlayedAsPawn? CardPlayedAsPawn => pawn.Value;
    /// <summary>
    /// Has a meaning only while CardPlayedAsPawn is not null, for it is 0 when no card was found as
    /// well.
    /// </summary>
    public int CardPlayedAsPawnIndex => pawn.Key;
    public NextTurnBannerModel NextTurnBannerModel { get; } = new(game);
    /// <summary>
    /// Emits one new model unless it is replaced. The view binds to it in UpdateLayout, so a
    /// replacement has to be set before the view receives this model.
    /// </summary>
    public IObservable<InvalidInputBannerModel?> InvalidInputBannerModelObservable { get; set; } =
        Observable.Return(new InvalidInputBannerModel());
    public EffectConflictResultModel EffectConflictResultModel { get; } = new(game);
    public EffectActivatedModel EffectActivatedModel { get; } = new(game);
    public ReplayControlModel ReplayControlModel { get; } = new(game);
    public LowTimeScreenPulseModel LowTimeScreenPulseModel { get; } = new(game);
    public FtuePopupControllerModel FtuePopupControllerModel { get; } = new(game, ftueMatchId);
    public ScoringModel ScoringModel { get; } = new(game);
    public PhaseProgressControllerModel PhaseProgressControllerModel { get; } = new(game);
    public string LocationName => location?.Name ?? DefaultLocationName;
    public MatchBackgroundModel MatchBackgroundModel { get; } = new(Find(game, locations), frontend: false);
    public MatchBackgroundMeshModel MatchBackgroundMeshModel { get; } = new(game, Find(game, locations));
    public LocationNameplateModel LocationNameplateModel { get; } = new(game, Find(game, locations));
    /// <summary>
    /// Taken from the match's template and not from the location. An empty array hides the
    /// location's button and closes its description.
    /// </summary>
    public ModifierData[] Modifiers { get; } = [.. game.State.GameTemplate.Modifiers.Values];
    public string? LocationDescription => location?.Description;
    public string? LocationClan => location?.Clan;
    public string? LocationHeading => location?.Heading;
    public StakeButtonModel StakeButtonModel { get; } = new(game);
    public MatchGoalModel MatchGoalModel { get; } = new(game);
    public MatchEndScreenModel MatchEndScreenModel { get; } = new(game);
    public BoardRevealModel BoardRevealModel { get; } = new(game);
    /// <summary>
    /// Null while this player has no action to choose. The inactivity timer and the memory of
    /// spoken quips are both reset by that.
    /// </summary>
    public ChooseActionInputPayload? CurrentInputPayload { get; } = ChoiceOf(game);
    public bool InResolutionPhase { get; } = game.State.Phase == GamePhase.Resolution;
    public bool InInputPhase { get; } = game.HasInput(game.PlayerIndex);
    public string? FTUEMatchId { get; } = ftueMatchId;
    public IReadOnlyList<FtueStage> FtueStages { get; } = game.State.FtueStage;
    public Action? ShowOpponentPreVis { get; set; }
    public Action? HideOpponentPreVis { get; set; }
    public Action? CardReturnedToHand { get; set; }
    /// <summary>
    /// Null when the game carries no StateObservables; the tutorial's darkening then works with an
    /// empty list.
    /// </summary>
    public IObservable<IReadOnlyList<CharacterRef>>? InspectedCardsObservable { get; } =
        game.StateObservables?.InspectedCards;

    /// <summary>
    /// Drops the callbacks, so that a discarded model no longer refers to the objects behind them.
    /// </summary>
    public void Dispose() => ShowOpponentPreVis = HideOpponentPreVis = CardReturnedToHand = null;

    /// <summary>
    /// Matches by Id, and the first match wins. The result is null when the list is absent or holds
    /// no such location.
    /// </summary>
    static LocationData? Find(GameModel game, IEnumerable<LocationData>? locations) =>
        locations?.FirstOrDefault(known => known.Id == game.State.StaticGameState?.Location);

    /// <summary>
    /// Null if no input is required, if the request has no payload for this player's index, or if
    /// that payload asks for something other than choosing an action.
    /// </summary>
    static ChooseActionInputPayload? ChoiceOf(GameModel game) =>
        game.State.InputRequired?.Payloads.GetValueOrDefault(game.PlayerIndex)?.ChooseAction;

    /// <summary>
    /// An entry matches when a single action both places the card of that key and names one of the
    /// entry's slots. If entry 2 lists slot A, card 2 placed in A matches, but card 2 in B or card
    /// 3 in A does not. The first match wins, and missing choices or actions count as empty.
    /// </summary>
    static KeyValuePair<int, CardPlayedAsPawn> FindPawn(GameModel game) =>
        (ChoiceOf(game)?.CardPlayedAsPawn ?? []).FirstOrDefault(entry =>
            (game.Actions ?? []).Any(action =>
                action.PlaceCardIndex == entry.Key && entry.Value.Slots.Contains(action.SlotId ?? "")
            )
        );
}
