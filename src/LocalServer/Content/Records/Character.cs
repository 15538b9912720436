namespace QuillmoorGames.Velk.LocalServer.Content.Records;

/// <summary>How rare a card is.</summary>
public enum Rarity
{
    Common,
    Rare,
    Epic,
    Legendary,
}

/// <summary>One of the six clans, with the trade that its members are known for.</summary>
public sealed record Clan(string Id, string Name, string Colour, string Calling, string Temper);

/// <summary>Who is on a card. What the card does is its <see cref="CardRules"/>.</summary>
/// <param name="Lore">One story for each of the card's variants, by variant id.</param>
public sealed record Character(
    string Id,
    string Name,
    string Clan,
    Rarity Rarity,
    Figure Figure,
    Dictionary<string, Story> Lore,
    bool Token = false
)
{
    public string NameKey => Texts.NameKey(Id);

    public IEnumerable<CardVariant> Variants() =>
        Lore.Keys.Prepend(CardVariant.Plain).Distinct().Select(variant => new CardVariant(Id, variant));
}

/// <summary>The drawn parts that a character is composed from; a beast has no build.</summary>
/// <param name="Mood">The look on the face, where it must not be left to chance.</param>
public sealed record Figure(string[] Parts, string? Build = null, string? Mood = null);

/// <summary>A character's saying and tale.</summary>
public sealed record Story(string Quote, string Tale);

/// <summary>A card in one of its looks, written "card:variant".</summary>
public readonly record struct CardVariant(string CardId, string VariantId = CardVariant.Plain)
{
    public const string Plain = "Variant_None";

    /// <summary>Reads "card" or "card:variant", and refuses what a player cannot own.</summary>
    public static CardVariant Parse(string? text)
    {
        var card = text?.Split(':') switch
        {
            [var id] => new CardVariant(id),
            [var id, var variant] => new(id, variant),
            _ => new(""),
        };
        return
            Catalogue.Characters.GetValueOrDefault(card.CardId) is { Token: false } character
            && character.Variants().Contains(card)
            ? card
            : throw Refusal.NotFound("Card not found.");
    }

    public override string ToString() => $"{CardId}:{VariantId}";
}

/// <summary>How cards grow. The last step splits the next edition off a card, for as long as there is one.</summary>
public sealed record CardLevels(CardLevelStep[] Steps, List<Edition> Editions, ChronicleUpgrade[] ChronicleUpgrades)
{
    public int MaxLevel => Steps.Length;
}

/// <summary>What one upgrade takes, and the collection score that it gives.</summary>
public sealed record CardLevelStep(int Xp, Price Price, int Score);

/// <summary>A card base, which lays a border and a light of its colour over the art of the cards split onto it.</summary>
public sealed record Edition(string Id, string Name, Rarity Rarity, string Tint);

/// <summary>A change to a card that holds only in chronicle matches.</summary>
public sealed record ChronicleUpgrade(
    string Id,
    string Name,
    string Description,
    int Influence,
    int Blood,
    Price Price
);
