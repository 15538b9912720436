using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One team's hand in one state, and where the cards that have just left it went.</summary>
public sealed class HandCardsContainerModel
{
    public HandCardsContainerModel() { }

    public HandCardsContainerModel(TeamModel team)
    {
        var (game, state) = (team.Game, team.Game.State);
        CardModels = [.. team.Hand.Select(card => new Card(card.State.Uid, new(card)))];
        DiscardedCards = [.. team.State.DiscardPile];
        Player = team.IsPlayer;
        TeamIndex = team.TeamIndex;
        Phase = state.Phase;
        GameEnded = state.EndState is not null;
        Mulligan = Player && Phase == GamePhase.Mulligan && !GameEnded;
        CanRedraw = Mulligan && game.HasInput(TeamIndex);
        IsReplay = game.IsReplay;
        IsFtue = game.IsFtue;
        UndoingPlacement =
            Player
            && !IsFtue
            && game.InputState?.CardToMove is >= 0 and var moved
            && team.Cards[moved].CanUndoPlacement;
        Discarding =
            state.InputRequired is { Type: InputRequiredTypes.DiscardCard } required
            && required.Payloads.ContainsKey(TeamIndex);
        ForceDiscarded = team.State.ForcedDiscard;
        ActiveAbility = state.GetCurrentActiveAbility();
        AbilityComboSpeed = game.AbilityComboSpeed;

        foreach (var cardIndex in team.LastState?.Hand.Except(team.State.Hand) ?? [])
            Trace(team, cardIndex);
    }

    public List<Card> CardModels { get; init; } = [];

    /// <summary>The slot that each card played since the previous state went to, by card index.</summary>
    public Dictionary<int, string?> PlayedCards { get; } = [];

    /// <summary>Those of the played cards that are still on their way.</summary>
    public List<int> PendingCards { get; } = [];

    public int[] DiscardedCards { get; } = [];
    public ActiveAbility? ActiveAbility { get; init; }
    public bool ForceDiscarded { get; init; }
    public bool Discarding { get; init; }
    public bool Player { get; init; }
    public int TeamIndex { get; init; }
    public GamePhase Phase { get; init; }
    public bool Mulligan { get; init; }

    /// <summary>The player has yet to confirm which cards of the opening hand to keep.</summary>
    public bool CanRedraw { get; init; }
    public bool GameEnded { get; init; }
    public bool IsReplay { get; init; }
    public bool IsFtue { get; init; }

    /// <summary>The player is dragging a placed card that may be taken back.</summary>
    public bool UndoingPlacement { get; init; }

    public float AbilityComboSpeed { get; init; } = 1;
    public Action<SceneObject>? ItemDropped { get; set; }

    public List<HandCardModel> PlayableHandCards =>
        field ??= [.. CardModels.Select(card => card.CardModel).Where(card => card.Interactable && card.CanPlace)];

    void Trace(TeamModel team, int cardIndex)
    {
        foreach (var (id, slot) in team.Game.Slots)
        {
            if (slot.GetCardsForTeam(TeamIndex).Exists(card => card.CardIndex == cardIndex))
                PlayedCards[cardIndex] = id;
        }

        if (
            team.State.TransitioningCards.GetValueOrDefault(cardIndex) is
            { FromLocation: CardLocation.Hand, ToLocation: CardLocation.Active } move
        )
        {
            PlayedCards[cardIndex] = move.ToSlot;
            PendingCards.Add(cardIndex);
        }
    }

    /// <summary>One card of the hand.</summary>
    public readonly record struct Card(string Uid, HandCardModel CardModel);
}
