/*
 * Builds a match state in memory and pushes copies of it to the match screen, so that cards and
 * effects can be looked at under chosen conditions. Two tasks start it: SetUpBoard waits until the
 * card catalogue holds cards and then deals both teams, while SetUpSession opens the session,
 * loads the account, fetches the catalogue and picks a location. Both work on the same State and
 * end in PushGameState. Edits to State reach the screen with the next push, and UpdateForPreVis
 * first recomputes the player's options from the current board.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

namespace QuillmoorGames.Velk.Game.TraitTestScene;

/// <summary>Makes up match states and shows them on the real match screen, as if a server had sent them.</summary>
public sealed partial class TraitVisualTestTool : EditorGameStateController
{
    public const int PlayerTeam = 0;
    public const int OpponentTeam = 1;

    const int PlentyOfBlood = 99;
    static readonly TimeSpan LocationsTimeout = TimeSpan.FromSeconds(3);

    /// <summary>The catalogue card that every card starts as.</summary>
    public string initialCardId = "Card_00014";
    public TraitTestSceneBoardFill initialActiveCards = new();
    public int initialHandSize = 4;
    public int initialDeckSize = 1;

    /// <summary>Empty takes the first playable location.</summary>
    public string location = "";

    [Inject]
    TraitTestSceneMatchService traitTestSceneMatchService = null!;

    /// <summary>
    /// Null where no effect service is bound; VfxOverride and ForcedVfx then read as null and
    /// ignore what is set.
    /// </summary>
    [Inject(Optional = true)]
    MatchVfxService? matchVfxService = null;

    [Inject]
    ToolSession session = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    [Inject]
    IMiscAccountDataService accountData = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IGameLocationService locationService = null!;

    public override GameState State { get; protected set; } = GameState.TestData;

    /// <summary>Whether the working state has been edited since it was last shown.</summary>
    public bool HasChanges { get; private set; }

    /// <summary>The preview that every card gets for every slot.</summary>
    public PreVis? PreVis { get; set; }

    public BehaviorSubject<OrderedDictionary<string, CardData>> CardData { get; } = new([]);
    public string[] CardIds => [.. CardData.Value.Keys];
    public string[] FriendlyCardIds => ToolCatalogue.FriendlyIds(CardData.Value, serverLocalisationService);

    [Inject]
    public AssignedMatchVfxData AssignedMatchVfxData { get; private set; } = null!;

    /// <summary>An effect id that is tried first for every effect.</summary>
    public string? VfxOverride
    {
        get => matchVfxService?.VfxIdOverride;
        set => matchVfxService?.VfxIdOverride = string.IsNullOrEmpty(value) ? null : value;
    }

    public ITemplate<BaseMatchVfx>? ForcedVfx
    {
        get => matchVfxService?.ForcedVfxTemplate;
        set => matchVfxService?.ForcedVfxTemplate = value;
    }

    /// <summary>Shared between the working state and all its copies.</summary>
    StaticGameState Shared => State.StaticGameState ??= StaticGameState.TestData;

    public override string GetStateSaveName() => "TraitTestScene Game State";

    /// <summary>
    /// Takes over the given object itself and raises its index in place. With the working state at
    /// 7 and a loaded one at 3, the loaded one is pushed as 7 and the push after it carries 8.
    /// OfferEveryMove then overwrites its phase, blood and required input.
    /// </summary>
    public override void SetGameState(GameState gameState)
    {
        // The match screen drops a state that is older than the last it showed.
        gameState.UpdateIndex = Math.Max(gameState.UpdateIndex, State.UpdateIndex);
        State = gameState;
        UpdateForPreVis().Forget();
    }

    /// <summary>
    /// Hands over a clone, so that the index and later edits change only the working state. The
    /// index rises after the push, which makes the next one count as newer; if the push throws, the
    /// index and HasChanges stay as they were.
    /// </summary>
    public async Task PushGameState()
    {
        await traitTestSceneMatchService.SetGameState(State.Clone());
        State.UpdateIndex++;
        HasChanges = false;
    }

    /// <summary>
    /// Needed instead of a plain push after a change to PreVis, the hand or the board, because the
    /// offered moves are computed from them.
    /// </summary>
    public Task UpdateForPreVis()
    {
        OfferEveryMove();
        return PushGameState();
    }

    public void ForceHasChanges(bool hasChanges) => HasChanges = hasChanges;

    protected override void OnCreated()
    {
        cardDataService.OnCardDataUpdated.Select(ToolCatalogue.WithoutDrafts).Subscribe(CardData.OnNext).AddTo(this);
        SetUpBoard().Forget();
    }

    protected override void OnStart() => SetUpSession().Forget();

    async Task SetUpSession()
    {
        await session.Open();

        // The match screen notes in the account which cards it has shown.
        await accountData.Load().FirstValue();
        cardDataService.FetchInitialData();
        // A location typed in wins, then the first playable one, then the one that the shared
        // state already holds. A failed lookup is only logged, so the push below still happens.
        try
        {
            Shared.Location = location != "" ? location : await FirstPlayableLocation() ?? Shared.Location;
        }
        catch (Exception exception)
        {
            GameLogger.ErrorFormat("Unable to set default location: {0}", exception);
        }

        await PushGameState();
    }

    /// <summary>
    /// Gives null if no location is playable, and throws if the list does not arrive within three
    /// seconds of the refresh.
    /// </summary>
    async Task<string?> FirstPlayableLocation()
    {
        await locationService.RefreshLocations();
        var locations = await locationService.Locations.FirstValue(DestroyToken).Timeout(LocationsTimeout);
        return locations.Find(place => place.IsPlayable())?.Id;
    }

    async Task SetUpBoard()
    {
        await Wait.Until(() => CardData.Value.Count > 0, DestroyToken);
        if (!CardData.Value.TryGetValue(initialCardId, out var card))
        {
            GameLogger.Error($"Card {initialCardId} not found in card data!");
            return;
        }

        AddTemplate(new(card));
        Deal(PlayerTeam);
        Deal(OpponentTeam);
        // Only the first slot marked as conflicting becomes a conflict. Its characters are read
        // from both teams' active cards, so both must have been dealt by now; without such a slot,
        // ConflictStates is left alone.
        if (State.BoardState.Slots.Keys.FirstOrDefault(initialActiveCards.IsConflicting) is { } slot)
            State.ConflictStates =
            [
                new()
                {
                    Characters = [.. State.Teams.Select((team, id) => new CharacterRef(id, team.ActiveCards[slot]))],
                },
            ];

        // The screen snaps to its first state, and only a transition starts the effects that last.
        await UpdateForPreVis();
        await PushGameState();
    }

    /// <summary>
    /// Card ids count from 0 within each team, in the order board, hand, deck. With two slots
    /// filled and the default sizes, the board gets 0 and 1, the hand 2 to 5 and the deck 6.
    /// </summary>
    void Deal(int teamId)
    {
        AddCard(teamId, initialCardId, initialActiveCards.Count + initialHandSize + initialDeckSize);
        var team = State.Teams[teamId];
        var placed = 0;
        foreach (var slot in team.ActiveCards.Keys.ToList())
        {
            if (initialActiveCards.HasCard(slot, teamId == PlayerTeam))
                team.ActiveCards[slot] = placed++;
        }

        team.Hand = [.. Enumerable.Range(placed, initialHandSize)];
        team.Deck = [.. Enumerable.Range(placed + initialHandSize, initialDeckSize)];
    }

    /// <summary>Makes it the player's turn, with every card of the hand playable in every slot.</summary>
    void OfferEveryMove()
    {
        var (player, slots) = (State.Teams[PlayerTeam], State.BoardState.Slots);
        State.Phase = GamePhase.Turns;
        State.CardsInteractionsEnabled = true;
        player.Blood = PlentyOfBlood;

        var choice = new ChooseActionInputPayload { CanYield = true };
        foreach (var card in player.Hand)
        {
            choice.PossibleDeployment[card] = [.. slots.Keys.Select(OptionFor)];
            // This is the same dictionary that the payload now holds, so filling it below fills
            // the payload. Each slot gets an entry even while PreVis is null.
            var previews = choice.FullPreVisData[card] = [];
            foreach (var slot in slots.Keys)
                previews[slot] = PreVis;
        }

        State.InputRequired = new()
        {
            Id = "test",
            Type = InputRequiredTypes.ChooseAction,
            Payloads = { [PlayerTeam] = new() { ChooseAction = choice } },
        };
        foreach (var (id, slot) in slots)
            slot.SupportState = new() { [PlayerTeam] = SupportFor(id) };
    }

    /// <summary>
    /// A slot that the player already holds is still offered, with the card there listed as
    /// removed. Either list is empty if that side has no card in the slot.
    /// </summary>
    DeploymentOption OptionFor(string slotId)
    {
        return new(slotId) { RemovedCards = Occupant(PlayerTeam), ConflictingCards = Occupant(OpponentTeam) };

        List<int> Occupant(int team) => State.Teams[team].CardIn(slotId) is { } card ? [card] : [];
    }

    /// <summary>
    /// Searches the lines backwards: a slot is a source if one of its lines for the player's team
    /// leads here. If A and B both connect to C, C gets two sources; a slot that no such line
    /// reaches gets one entry for the board edge.
    /// </summary>
    List<SupportState> SupportFor(string slotId) =>
        [
            .. State
                .BoardState.Slots.Where(source =>
                    source.Value.Connections.Exists(line => line.OtherSlot == slotId && line.TeamID == PlayerTeam)
                )
                .Select(source => new SupportState { Source = source.Key, SourceType = SupportSourceType.Slot })
                .DefaultIfEmpty(new() { SourceType = SupportSourceType.BoardEdge }),
        ];
}
