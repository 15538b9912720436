/*
 * Writes cards and slots into an effect's reference table under names built from a property and an
 * index. A role such as the start or the end groups the properties of one side, and the same index
 * on both sides makes a pair. The public methods choose what goes at which index and end in Set,
 * except for AddFromDictionary, which keeps the names it is given. Cards or slots that do not
 * exist are mostly skipped without closing the gap, so the indexes of the others stay in step.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX;

public static partial class MatchVfxExtensions
{
    /// <summary>
    /// Asks GetCardInSlot for a slot's card without naming a team.
    /// </summary>
    const int AnyTeam = -1;

    public static void AddCard(this IReferenceTable table, BaseCardViewModel? card, EffectRole role, int index = 0)
    {
        // A missing card leaves its index unwritten, so the later pairs do not shift.
        if (!card.Exists())
            return;

        table.Set(role.Card, index, card);
        // Place and Visuals both follow the card's visuals; only CardTransform holds the card's
        // own transform.
        table.Set(role.Place, index, card.VisualsTransform);
        table.Set(role.CardTransform, index, card.Transform);
        table.Set(role.Visuals, index, card.VisualsTransform);
    }

    /// <summary>Adds a slot, and with it whichever card lies there unless the role has a card already.</summary>
    public static void AddSlot(
        this IReferenceTable table,
        CardSlotViewModel? slot,
        EffectRole role,
        bool hasCardAlready,
        int index = 0
    )
    {
        if (!slot.Exists())
            return;

        table.Set(role.Slot, index, slot);
        table.Set(role.SlotTransform, index, slot.GetCardTransform());
        // AddSlotAsPlace writes Place, Card and Visuals, the same names as AddCard, so it must not
        // run when the role has a card of its own.
        if (!hasCardAlready)
            table.AddSlotAsPlace(slot, role, index);
    }

    /// <summary>Adds a card as both the start and the end.</summary>
    public static void AddSingleCard(this IReferenceTable table, BaseCardViewModel card)
    {
        table.AddCard(card, EffectRole.Start);
        table.AddCard(card, EffectRole.End);
    }

    /// <summary>Adds a slot as both the start and the end.</summary>
    public static void AddSingleSlot(this IReferenceTable table, CardSlotViewModel slot, int index = 0)
    {
        table.AddSlotAsPlace(slot, EffectRole.Start, index);
        table.AddSlotAsPlace(slot, EffectRole.End, index);
    }

    /// <summary>Pairs starts with ends; the shorter list repeats its first card.</summary>
    public static void ProcessStartEnd(
        this IReferenceTable table,
        IReadOnlyList<BaseCardViewModel?> starts,
        IReadOnlyList<BaseCardViewModel?> ends,
        int minLength = 0
    )
    {
        // With one side empty there is no pair to make, whatever minLength asks for.
        if (starts.Count == 0 || ends.Count == 0)
            return;

        // With 1 start, 3 ends and a minLength of 0, the first start is written at indexes 0, 1
        // and 2.
        for (var i = 0; i < Math.Max(Math.Max(starts.Count, ends.Count), minLength); i++)
        {
            table.AddCard(starts.AtOrFirst(i), EffectRole.Start, i);
            table.AddCard(ends.AtOrFirst(i), EffectRole.End, i);
        }
    }

    /// <summary>Pairs start slots with end slots, each with the given team's card; the shorter list repeats its first slot.</summary>
    public static void ProcessStartEnd(
        this IReferenceTable table,
        IReadOnlyList<CardSlotViewModel?> starts,
        IReadOnlyList<CardSlotViewModel?> ends,
        int startTeamId,
        int endTeamId
    )
    {
        // Empty starts end the loop at once, but empty ends do not: AtOrFirst then gives null,
        // which AddSlotOfTeam skips, and the starts are still written.
        for (var i = 0; starts.Count > 0 && i < Math.Max(starts.Count, ends.Count); i++)
        {
            table.AddSlotOfTeam(starts.AtOrFirst(i), EffectRole.Start, startTeamId, i);
            table.AddSlotOfTeam(ends.AtOrFirst(i), EffectRole.End, endTeamId, i);
        }
    }

    public static void AddFromDictionary(this IReferenceTable table, ExposedPropertyDictionary dictionary)
    {
        foreach (var (name, value) in dictionary)
            table.SetReference(name, value);
    }

    static void AddSlotAsPlace(this IReferenceTable table, CardSlotViewModel slot, EffectRole role, int index)
    {
        // In an empty slot the card is null; Card and Visuals are then set to null while Place
        // still points at the slot.
        var card = slot.GetCardInSlot(AnyTeam);
        table.Set(role.Slot, index, slot);
        table.Set(role.Place, index, slot.GetCardTransform());
        table.Set(role.Card, index, card);
        table.Set(role.Visuals, index, card?.VisualsTransform);
    }

    static void AddSlotOfTeam(
        this IReferenceTable table,
        CardSlotViewModel? slot,
        EffectRole role,
        int teamId,
        int index
    )
    {
        if (!slot.Exists())
            return;

        // Passing true limits AddSlot to the slot's own names, because the card is chosen by team
        // below.
        table.AddSlot(slot, role, hasCardAlready: true, index);
        // Written before AddCard, which sets Place again to the card's visuals when the team has a
        // card here; otherwise the slot remains the place.
        table.Set(role.Place, index, slot.GetCardTransform());
        table.AddCard(slot.GetCardInSlot(teamId), role, index);
    }

    static void Set(this IReferenceTable table, Property property, int index, object? value) =>
        table.SetReference(property.ToPropertyName(index), value);

    /// <summary>
    /// On an empty list index 0 is out of range as well, so the result is the default value and not
    /// an exception.
    /// </summary>
    static T? AtOrFirst<T>(this IReadOnlyList<T> items, int index) =>
        items.ElementAtOrDefault(index < items.Count ? index : 0);
}
