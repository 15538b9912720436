using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>What the player is doing on the match screen. It is replaced, never changed.</summary>
public sealed record InputState
{
    /// <summary>The id of the required input being answered.</summary>
    public string? Id { get; init; }

    /// <summary>The hand card being dragged.</summary>
    public int? CardToPlace { get; init; }
    public string? PlacingSlotID { get; init; }
    public string? PlacingInvalidSlotID { get; init; }

    /// <summary>The board card being dragged.</summary>
    public int? CardToMove { get; init; }
    public bool UndoingPlacement { get; init; }
    public IReadOnlyList<CardReference>? SelectedCards { get; init; }
    public IReadOnlyList<string>? SelectedSlots { get; init; }
    public IReadOnlyList<CardReference>? SelectedCardsFromSelection { get; init; }
    public bool ShowOpponentPreVis { get; init; }

    public int? CardToDrag => CardToMove ?? CardToPlace;

    (string?, int?, string?, string?, int?, bool, bool) Scalars =>
        (Id, CardToPlace, PlacingSlotID, PlacingInvalidSlotID, CardToMove, UndoingPlacement, ShowOpponentPreVis);

    public bool HasInput() =>
        CardToDrag is not null
        || !string.IsNullOrEmpty(PlacingSlotID)
        || UndoingPlacement
        || SelectedCards is [_, ..]
        || SelectedCardsFromSelection is [_, ..]
        || SelectedSlots is [_, ..];

    /// <summary>What has been picked, without anything that is being dragged or looked at.</summary>
    public InputState PicksOnly() =>
        new()
        {
            Id = Id,
            SelectedCards = SelectedCards,
            SelectedSlots = SelectedSlots,
            SelectedCardsFromSelection = SelectedCardsFromSelection,
        };

    public bool Equals(InputState? other) =>
        other is not null
        && Scalars == other.Scalars
        && ListUtils.ListEqual(SelectedCards, other.SelectedCards)
        && ListUtils.ListEqual(SelectedSlots, other.SelectedSlots)
        && ListUtils.ListEqual(SelectedCardsFromSelection, other.SelectedCardsFromSelection);

    // Equal lists may be different objects, so only their lengths go into the hash.
    public override int GetHashCode() =>
        HashCode.Combine(Scalars, SelectedCards?.Count, SelectedSlots?.Count, SelectedCardsFromSelection?.Count);
}
