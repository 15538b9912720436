using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Every card of the board in one state, by uid, and where the cards that are not on it lie.</summary>
public sealed class BoardCardsModel
{
    readonly GameModel? game;

    public BoardCardsModel() { }

    public BoardCardsModel(GameModel game)
    {
        this.game = game;
        foreach (var slot in game.Slots.Values)
            AddCardsOf(slot, game.InputState);

        AbilityComboSpeed = game.AbilityComboSpeed;
        ConflictExists = game.State.ConflictStates.Count > 0;
        PlayRoundStartSound = game.LastState?.GetRoundNumberDisplayed() != game.State.GetRoundNumberDisplayed();
        if (PlayRoundStartSound)
            NumOfPlayerCards = game.PlayerTeam.Cards.Count(card =>
                game.State.GetCardLocation(card.CharacterRef) == CardLocation.Active
            );
    }

    public Dictionary<string, BoardCardModel> BoardCardModels { get; } = [];
    public Dictionary<string, BoardCardModel> PendingCardModels { get; } = [];
    public Dictionary<string, BoardCardModel> LeavingCardModels { get; } = [];
    public Dictionary<string, CharacterModel> DiscardedCardModels => field ??= Pile(team => team.DiscardPile);
    public Dictionary<string, CharacterModel> DestroyedCardModels => field ??= Pile(team => team.DeadPile);
    public Dictionary<string, CharacterModel> HandCardModels => field ??= Pile(team => team.Hand);
    public bool ConflictExists { get; init; }
    public bool PlayRoundStartSound { get; init; }

    /// <summary>Counted only when a round starts.</summary>
    public int NumOfPlayerCards { get; init; }

    public float AbilityComboSpeed { get; init; } = 1;

    /// <summary>One model for each card that needs a view: its pending one, else its seated one, else its leaving one.</summary>
    public Dictionary<string, BoardCardModel> ShownCards() =>
        PendingCardModels.Concat(BoardCardModels).Concat(LeavingCardModels).DistinctBy(card => card.Key).ToDictionary();

    /// <summary>Where a card that has left the board now lies.</summary>
    public (CharacterModel? Card, CardLocation Location) Trace(string uid) =>
        DiscardedCardModels.TryGetValue(uid, out var card) ? (card, CardLocation.Discard)
        : HandCardModels.TryGetValue(uid, out card) ? (card, CardLocation.Hand)
        : DestroyedCardModels.TryGetValue(uid, out card) ? (card, CardLocation.Dead)
        : (null, CardLocation.None);

    Dictionary<string, CharacterModel> Pile(Func<TeamState, List<int>> pile)
    {
        var cards = new Dictionary<string, CharacterModel>();
        foreach (
            var card in (game?.Teams ?? []).SelectMany(team => pile(team.State).Select(index => team.Cards[index]))
        )
            cards[card.State.Uid] = card;
        return cards;
    }

    void AddCardsOf(SlotModel slot, InputState? input)
    {
        var placing = input?.CardToPlace is not null;
        foreach (var reference in slot.Cards)
        {
            var card = reference.Card;
            var model = BoardCardModels[card.State.Uid] = new(card) { DisableRaycast = placing };

            // Only the rival's cards are picked by their slot, and a guard keeps them from falling.
            model.WillDie |= !card.IsPlayer && !model.IsGuarded && input?.SelectedSlots?.Contains(card.SlotID) == true;
        }

        foreach (var reference in slot.PendingCards)
            PendingCardModels[reference.Card.State.Uid] = new(reference.Card) { DisableRaycast = placing };

        foreach (var reference in slot.LeavingCards)
        {
            var card = reference.Card;
            var destination = card.Team.State.TransitioningCards.GetValueOrDefault(card.CardIndex)?.ToLocation;
            var replaced = card.State.TransitionState?.Reason == TransitionReason.Replaced;
            LeavingCardModels[card.State.Uid] = new(card, destination, replaced) { DisableRaycast = placing };
        }
    }
}
