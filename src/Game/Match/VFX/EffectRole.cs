/*
 * Bundles the property keys of one role, so that code can expose a card, its slot and their
 * transforms without branching on the role. The constructor's arguments share one type, so the
 * compiler will not notice two in the wrong order.
 */
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>The part that a card or slot has in an effect, as the family of names under which it is exposed.</summary>
public sealed record EffectRole(
    Property Card,
    Property Slot,
    Property Place,
    Property Visuals,
    Property CardTransform,
    Property SlotTransform
)
{
    /// <summary>
    /// Place takes the plain StartTransform, which is a separate key from those of the card's and
    /// slot's own transforms.
    /// </summary>
    public static EffectRole Start { get; } =
        new(
            Property.StartCard,
            Property.StartSlot,
            Property.StartTransform,
            Property.StartVisualsTransform,
            Property.StartCardTransform,
            Property.StartSlotTransform
        );

    public static EffectRole End { get; } =
        new(
            Property.EndCard,
            Property.EndSlot,
            Property.EndTransform,
            Property.EndVisualsTransform,
            Property.EndCardTransform,
            Property.EndSlotTransform
        );

    public static EffectRole Multiplier { get; } =
        new(
            Property.MultiplierCard,
            Property.MultiplierSlot,
            Property.MultiplierTransform,
            Property.MultiplierVisualsTransform,
            Property.MultiplierCardTransform,
            Property.MultiplierSlotTransform
        );
}
