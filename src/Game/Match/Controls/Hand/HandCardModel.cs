using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One card as it is shown in a hand, and what the player may do with it.</summary>
public sealed class HandCardModel : BaseCardModel, IDisposable
{
    public HandCardModel() { }

    public HandCardModel(CharacterModel card)
        : base(card)
    {
        var (game, state) = (card.Game, card.Game.State);
        CardModel = new(card, CardLocationType.Hand);
        PreviousLocation = game.LastState.GetCardLocation(card.CharacterRef);
        IsFaceUp = game.IsReplay || card.IsPlayer || card.State.Revealed;
        BannedCount = card.BannedCount;
        FtueStages = state.FtueStage;
        IsFtue = game.IsFtue;

        GameFinished = state.EndState is not null;
        MulliganPhase = state.Phase == GamePhase.Mulligan && !GameFinished;
        if (InMulliganState)
            MulliganDetails = new(card);
        ResolutionPhase = state.Phase is GamePhase.Resolution or GamePhase.Scoring && !GameFinished;

        HasInput = state.InputRequired?.InitialPayloads?.GetValueOrDefault(game.PlayerIndex) is not null;
        Interactable = card.IsPlayer && !game.IsReplay && state.CardsInteractionsEnabled;
        Interacting = card.Discarding || card.Placing;
        InteractingSomewhereElse = game.InputState?.CardToDrag is not null && !Interacting;
        CanPlace = card.CanPlace;
        CanDiscard = card.CanDiscard;
        CanBeSelected = card.CanBeSelected;
        IsSelected = card.IsSelected;
        HoveringValidSlot = card.HoveringValidSlot;
        HoveringSlot = card.HoveringSlot;

        if (card.Placing && game.FindSlot(game.InputState?.PlacingSlotID) is { } slot)
            (PreVisModel, PlacingSlot) = (new(slot, card), slot.SlotID);
        if (game.StateObservables is { } observables)
            CanShowPreview = observables.ShowingFullscreenCard.Select(showing => !showing);
    }

    public override string? CardId => CardModel?.CardId;
    public FullCardModel? CardModel { get; init; }
    public CardLocation PreviousLocation { get; init; }
    public bool IsFaceUp { get; set; }
    public bool NeverDarken { get; set; }
    public int BannedCount { get; init; }
    public bool IsBanned => BannedCount > 0;
    public IReadOnlyList<FtueStage> FtueStages { get; init; } = [];
    public bool IsFtue { get; init; }

    public bool MulliganPhase { get; init; }
    public bool ResolutionPhase { get; init; }
    public bool GameFinished { get; init; }
    public bool InMulliganState => MulliganPhase && IsPlayerCard;

    /// <summary>What the card does, to choose by: no card can be opened in the mulligan.</summary>
    public CardDetailsModel? MulliganDetails { get; init; }

    /// <summary>The server is waiting for the local player.</summary>
    public bool HasInput { get; init; }

    /// <summary>The player may touch this card at all.</summary>
    public bool Interactable { get; init; }

    /// <summary>The player is placing or discarding this card.</summary>
    public bool Interacting { get; init; }
    public bool InteractingSomewhereElse { get; init; }
    public bool CanPlace { get; init; }
    public bool CanDiscard { get; init; }
    public bool CanBeSelected { get; init; }
    public bool IsSelected { get; init; }

    /// <summary>The opening hand got it in exchange for another one.</summary>
    public bool IsExchanged => InMulliganState && !HasInput && PreviousLocation == CardLocation.Deck;
    public bool IsMulliganSelected => IsSelected && MulliganPhase;
    public string? PlacingSlot { get; init; }
    public bool HoveringValidSlot { get; init; }
    public string? HoveringSlot { get; init; }

    /// <summary>False while a card is shown full screen.</summary>
    public IObservable<bool> CanShowPreview { get; init; } = Observable.Return(true);

    public Action? ShowDetail { get; set; }
    public Action? Selected { get; set; }
    public Action? OnDragStart { get; set; }

    /// <summary>A stand-in for an effect to start from, with the cost and power that the card had before this state.</summary>
    public static HandCardModel PlaceholderBefore(CharacterModel card)
    {
        var model = new HandCardModel(card);
        if (card.LastState is not { } last)
            return model;

        model.NeverDarken = true;
        model.CardModel?.Influence?.Value = last.Influence.Value;
        model.CardModel?.Blood?.Value = last.Blood.Value;
        return model;
    }

    /// <summary>The stand-in that such an effect ends on.</summary>
    public static HandCardModel PlaceholderAfter(CharacterModel card) => new(card) { NeverDarken = true };

    public void Dispose() => ShowDetail = Selected = OnDragStart = null;
}
