using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The kinds of glow that preview an effect.</summary>
public enum PreVisVfxType
{
    Positive,
    Negative,
    Generic,
}

/// <summary>What a card that is being placed would do to a slot or a card.</summary>
public sealed class PreVisModel
{
    public PreVisModel() { }

    public PreVisModel(State.PreVisModel? preview)
    {
        if (preview is null)
            return;

        VfxType =
            preview.Type == PreVisSlot.TypeSummon ? PreVisVfxType.Generic
            : preview.IsPositive ? PreVisVfxType.Positive
            : preview.IsNegative ? PreVisVfxType.Negative
            : null;
        SourceSlotId = preview.SourceSlotId;
        IsHovering = preview.IsSelf;
    }

    public PreVisModel(SlotModel? slot)
        : this(slot?.PreVis) =>
        SourceIsPlayer = slot?.PreVis is { } preview && preview.SourceTeam == slot.Game.PlayerIndex;

    /// <summary>What a card in the slot would feel of it: nothing, if it is meant for the other side's.</summary>
    public PreVisModel(SlotModel? slot, CharacterModel card)
        : this(slot?.PreVis?.TargetTeam == card.Team.TeamIndex && !card.Removing ? slot : null) { }

    public static PreVisModel None { get; } = new();

    public PreVisVfxType? VfxType { get; init; }
    public bool SourceIsPlayer { get; init; }
    public string? SourceSlotId { get; init; }

    /// <summary>The preview concerns the very slot that the card is held over.</summary>
    public bool IsHovering { get; init; }
}
