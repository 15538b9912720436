/*
 * Reads typed objects from a table that stores them by name, which the enum helpers build from a
 * property and an index; a missing entry and one of another type both come back as null.
 */
using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Typed reads from an effect's table of named objects.</summary>
public static partial class PropertyTableUtils
{
    /// <summary>
    /// A null table also gives false, so callers need no check of their own.
    /// </summary>
    public static bool TryGetValue<T>(this IReferenceTable? table, string name, [NotNullWhen(true)] out T? value)
        where T : class => (value = table?.GetReference(name) as T) is not null;

    public static BaseCardViewModel? GetCard(this IReferenceTable table, CardProperty property, int index) =>
        table.GetReference(property.ToPropertyName(index)) as BaseCardViewModel;

    public static CardSlotViewModel? GetSlot(this IReferenceTable table, SlotProperty property, int index) =>
        table.GetReference(property.ToPropertyName(index)) as CardSlotViewModel;

    public static Transform? GetTransform(this IReferenceTable table, TransformProperty property, int index) =>
        table.GetReference(property.ToPropertyName(index)) as Transform;

    /// <summary>How many cards there are before the first gap in their numbering.</summary>
    public static int GetCardMaxCount(this IReferenceTable table, CardProperty property = CardProperty.StartCard)
    {
        var count = 0;
        // Cards numbered 0, 1 and 3 give 2; the type is not checked, so anything stored under the
        // name counts.
        while (table.GetReference(property.ToPropertyName(count)) is not null)
            count++;
        return count;
    }
}
