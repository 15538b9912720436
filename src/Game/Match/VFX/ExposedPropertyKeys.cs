/*
 * Builds the string names that link one play's objects to its timeline. Property holds the full
 * set of keys, and the narrower enums reuse its numbers, so each ToPropertyName overload can cast
 * to Property and share one name table.
 */
using System.Text.Json;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>The names under which an effect's timeline finds the cards, slots and places of one play.</summary>
public static class ExposedPropertyKeys
{
    /// <summary>
    /// Names come from the member names, so StartVisualsTransform becomes
    /// "start_visuals_transform". Renaming a member therefore changes the name under which
    /// timelines must look it up.
    /// </summary>
    static readonly Dictionary<Property, string> Names = Enum.GetValues<Property>()
        .ToDictionary(property => property, property => JsonNamingPolicy.SnakeCaseLower.ConvertName($"{property}"));

    public enum Property
    {
        /// <summary>
        /// Has a name like the others: index 0 gives "none_0", not an empty string.
        /// </summary>
        None = 0,
        StartCard = 1,
        EndCard = 2,
        StartSlot = 3,
        EndSlot = 4,
        StartTransform = 5,
        EndTransform = 6,
        StartVisualsTransform = 7,
        EndVisualsTransform = 8,
        IndexedMatchVfx = 9,
        RevealTransform = 10,
        StartCardTransform = 11,
        EndCardTransform = 12,
        StartSlotTransform = 13,
        EndSlotTransform = 14,
        MultiplierCard = 15,
        MultiplierSlot = 16,
        MultiplierTransform = 17,
        MultiplierVisualsTransform = 18,
        MultiplierCardTransform = 19,
        MultiplierSlotTransform = 20,
    }

    /// <summary>
    /// Members must take their values from Property, or the cast in ToPropertyName would pick
    /// another key's name.
    /// </summary>
    public enum CardProperty
    {
        StartCard = Property.StartCard,
        EndCard = Property.EndCard,
        MultiplierCard = Property.MultiplierCard,
    }

    public enum SlotProperty
    {
        StartSlot = Property.StartSlot,
        EndSlot = Property.EndSlot,
    }

    /// <summary>
    /// Leaves out the card and slot keys as well as IndexedMatchVfx.
    /// </summary>
    public enum TransformProperty
    {
        None = Property.None,
        StartTransform = Property.StartTransform,
        EndTransform = Property.EndTransform,
        StartVisualsTransform = Property.StartVisualsTransform,
        EndVisualsTransform = Property.EndVisualsTransform,
        RevealTransform = Property.RevealTransform,
        StartCardTransform = Property.StartCardTransform,
        EndCardTransform = Property.EndCardTransform,
        StartSlotTransform = Property.StartSlotTransform,
        EndSlotTransform = Property.EndSlotTransform,
        MultiplierTransform = Property.MultiplierTransform,
        MultiplierVisualsTransform = Property.MultiplierVisualsTransform,
        MultiplierCardTransform = Property.MultiplierCardTransform,
        MultiplierSlotTransform = Property.MultiplierSlotTransform,
    }

    /// <summary>A name such as "start_card_0".</summary>
    public static string ToPropertyName(this Property property, int index = 0) => $"{Names[property]}_{index}";

    /// <summary>
    /// MultiplierCard is 15 in both enums, so with index 2 it gives "multiplier_card_2". A number
    /// that Property does not define throws KeyNotFoundException.
    /// </summary>
    public static string ToPropertyName(this CardProperty property, int index = 0) =>
        ((Property)property).ToPropertyName(index);

    public static string ToPropertyName(this SlotProperty property, int index = 0) =>
        ((Property)property).ToPropertyName(index);

    public static string ToPropertyName(this TransformProperty property, int index = 0) =>
        ((Property)property).ToPropertyName(index);
}
