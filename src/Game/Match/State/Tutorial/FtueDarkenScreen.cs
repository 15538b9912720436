/*
 * Turns a tutorial stage's darkening settings into a flat list of object names. GenerateObjects
 * adds a fixed name for each flag that is set, and builds the card and slot names through GetCard
 * and GetSlot. It does not look at Enabled.
 */
using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>Darkens the screen during a tutorial stage, around the things that it names.</summary>
public sealed class FtueDarkenScreen : StateRecord<FtueDarkenScreen>
{
    public bool Enabled { get; set; }
    public bool EndTurnButton { get; set; }
    public bool Blood { get; set; }
    public List<CharacterRef> Cards { get; set; } = [];

    /// <summary>A card is darkened again once the player has inspected it.</summary>
    public bool IgnoreInspectedCards { get; set; }
    public List<string> Slots { get; set; } = [];
    public bool PlayerScore { get; set; }
    public bool OpponentScore { get; set; }
    public bool PlayerAvatar { get; set; }
    public bool OpponentAvatar { get; set; }

    /// <summary>
    /// A Team of 1 and a Card of 7 give "card_1_7".
    /// </summary>
    [return: NotNullIfNotNull(nameof(card))]
    public static string? GetCard(CharacterRef? card) => card is null ? null : $"card_{card.Team}_{card.Card}";

    /// <summary>
    /// Uses the Id as it is, with no team or prefix added.
    /// </summary>
    [return: NotNullIfNotNull(nameof(card))]
    public static string? GetCard(CardData? card) => card?.Id;

    public static string GetSlot(string slotId) => $"slot_{slotId}";

    /// <summary>The names of the objects that stay visible.</summary>
    public List<string> GenerateObjects(IEnumerable<CharacterRef>? inspectedCards)
    {
        // Without the flag this is empty, so inspected cards stay visible; a null argument counts
        // as none inspected. Contains walks the sequence again for each card, so it must allow
        // repeated enumeration.
        var darkenedAgain = IgnoreInspectedCards ? inspectedCards ?? [] : [];
        var names = new List<string>();
        AddIf(EndTurnButton, "end_turn_button");
        AddIf(Blood, "blood");
        AddIf(PlayerScore, "player_score");
        AddIf(OpponentScore, "opponent_score");
        names.AddRange(Cards.Where(card => !darkenedAgain.Contains(card)).Select(card => GetCard(card)));
        names.AddRange(Slots.Select(GetSlot));
        AddIf(PlayerAvatar, "player_avatar");
        AddIf(OpponentAvatar, "opponent_avatar");
        return names;

        void AddIf(bool visible, string name)
        {
            if (visible)
                names.Add(name);
        }
    }

    protected override void Detach()
    {
        // Fresh lists keep later additions or removals from reaching a record that shared the old
        // ones.
        Cards = Cards.CloneEach();
        Slots = [.. Slots];
    }
}
