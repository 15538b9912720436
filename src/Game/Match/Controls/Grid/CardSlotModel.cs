/*
 * Turns a slot's state into what its view needs: cards, blockers, allowed actions, previews and
 * tutorial stages. The values are fixed at construction, except for the two callbacks, which are
 * attached later and which Dispose clears. The view looks them up when a drop or a selection
 * happens.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>One slot as a place to drop or pick: what may be done with it, and who is told.</summary>
public sealed class CardSlotModel : IDisposable
{
    public CardSlotModel() { }

    public CardSlotModel(GameModel game, SlotModel cardSlot, InputState? inputState)
    {
        SlotID = cardSlot.SlotID;
        DisplayID = cardSlot.DisplayID;
        SlotType = cardSlot.State.Type;
        ContainedCards = cardSlot.Cards.ConvertAll(reference => reference.Card);
        // A slot without a blocker list keeps the empty default, so readers can loop over it
        // without a null check.
        if (cardSlot.SupportBlockers is { } blockers)
            SupportBlockers = blockers;
        BoardVisualsModel = new(cardSlot.BoardVisuals);
        // A preview is shown only while the held card is not over this slot; otherwise
        // PreVisModel.None stays.
        if (cardSlot is { Placing: false, PreVis: not null })
            PreVisModel = new(cardSlot);

        CanPlace = cardSlot.CanPlace;
        CanOpponentPlace = cardSlot.CanOpponentPlace;
        Placing = cardSlot.Placing;
        CanBeSelected = cardSlot.CanBeSelected;
        IsSelected = cardSlot.IsSelected;
        IsPlayerSupported = cardSlot.IsPlayerSupported;
        IsDraggingCard = inputState?.CardToDrag is not null;
        // During a drag, slots that cannot take the card stop catching the pointer. With nothing
        // dragged the collider stays on even if CanPlace is false. This reads the game's own input
        // state, while IsDraggingCard reads the one passed in.
        ShouldDisableCollider = game.InputState?.CardToDrag is not null && !CanPlace;

        // One target serves two lookups: as "slot" for the slot highlight, and with its type
        // changed to "card_slot" for the card highlight.
        var highlight = new HighlightTarget("slot", SlotId: SlotID, IsPlayable: IsPlayerSupported);
        FtueStagesSlotModel = highlight.StagesOf(game.State);
        FtueStagesCardModel = (highlight with { Type = "card_slot" }).StagesOf(game.State);
        // Built from the card stages, so the hitbox can grow only in stages that concern the card
        // slot.
        FtueStagesExpandSlotHitboxModel = new(FtueStagesCardModel, stage => new(stage, stage.ExpandSlotHitbox));
        FtueDarkenAboveId = FtueDarkenScreen.GetSlot(SlotID);
    }

    public string SlotID { get; init; } = "";
    public string DisplayID { get; init; } = "";
    public SlotType SlotType { get; init; }
    public List<CharacterModel> ContainedCards { get; init; } = [];
    public IReadOnlyList<SupportBlocker> SupportBlockers { get; init; } = [];
    public BoardVisualsModel? BoardVisualsModel { get; init; }
    public PreVisModel PreVisModel { get; init; } = PreVisModel.None;

    public bool CanPlace { get; init; }
    public bool CanOpponentPlace { get; init; }

    /// <summary>The held card is over this slot.</summary>
    public bool Placing { get; init; }
    public bool ShouldDisableCollider { get; init; }
    public bool CanBeSelected { get; init; }
    public bool IsSelected { get; init; }
    public bool IsPlayerSupported { get; init; }
    public bool IsDraggingCard { get; init; }

    public FtueStagesModel FtueStagesSlotModel { get; } = FtueStagesModel.None;
    public FtueStagesModel FtueStagesCardModel { get; } = FtueStagesModel.None;
    public FtueStagesModel FtueStagesExpandSlotHitboxModel { get; } = FtueStagesModel.None;
    public string? FtueDarkenAboveId { get; }

    public Action<SceneObject>? ItemDropped { get; set; }
    public Action? Selected { get; set; }

    public bool HasOpponentCard => ContainedCards.Exists(card => !card.IsPlayer);

    /// <summary>
    /// Drops the references to the listeners, so a drop or selection that still arrives reaches
    /// nobody.
    /// </summary>
    public void Dispose() => (ItemDropped, Selected) = (null, null);
}
