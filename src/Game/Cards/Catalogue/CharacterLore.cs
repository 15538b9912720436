/*
 * Holds what the card file tells about a character, with lore entries grouped by art variant, and
 * copies it deeply enough that a cloned card can be changed without touching the shared catalogue.
 */
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The background of a card's character.</summary>
public sealed class CharacterLore
{
    [JsonProperty("predator_type")]
    public string? PredatorType { get; set; }

    [JsonProperty("generation")]
    public int Generation { get; set; }

    [JsonProperty("date_of_death")]
    public string? DateOfDeath { get; set; }

    /// <summary>The lore entries of each art variant.</summary>
    [JsonProperty("lore")]
    public Dictionary<string, LoreTemplate[]?>? Lore { get; set; }

    public CharacterLore Clone()
    {
        var copy = (CharacterLore)MemberwiseClone();
        // MemberwiseClone copies only the reference to the dictionary, so it is rebuilt here with
        // cloned entries. A variant whose list is null keeps null.
        copy.Lore = Lore?.ToDictionary(
            variant => variant.Key,
            variant => variant.Value?.Select(entry => entry.Clone()).ToArray()
        );
        return copy;
    }
}

/// <summary>One entry of a character's lore.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class LoreTemplate
{
    [JsonProperty("quote")]
    public string Quote { get; set; } = "";

    [JsonProperty("content")]
    public string Content { get; set; } = "";

    /// <summary>
    /// A shallow copy is enough, as both fields are immutable strings.
    /// </summary>
    public LoreTemplate Clone() => (LoreTemplate)MemberwiseClone();
}
