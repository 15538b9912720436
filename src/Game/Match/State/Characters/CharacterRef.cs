using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>Points at a card of a match by its team and its index in that team's cards.</summary>
public sealed class CharacterRef : StateRecord<CharacterRef>, IEquatable<CharacterRef>
{
    public CharacterRef() { }

    public CharacterRef(int team, int card) => (Team, Card) = (team, card);

    [JsonProperty("TeamId")]
    public int Team { get; init; }

    [JsonProperty("CardId")]
    public int Card { get; init; }

    [JsonIgnore]
    public bool IsValid => Team >= 0 && Card >= 0;

    public bool Equals(CharacterRef? other) => other is not null && Team == other.Team && Card == other.Card;

    public override bool Equals(object? obj) => Equals(obj as CharacterRef);

    public override int GetHashCode() => HashCode.Combine(Team, Card);
}

/// <summary>Compares card references by team and card.</summary>
public sealed class CharacterRefComparer : EqualityComparer<CharacterRef>
{
    public static CharacterRefComparer Instance { get; } = new();

    public override bool Equals(CharacterRef? x, CharacterRef? y) => x?.Equals(y) ?? y is null;

    public override int GetHashCode(CharacterRef obj) => obj.GetHashCode();
}

/// <summary>A card that the player has picked. Two picks of one card are not equal.</summary>
public sealed class CardReference : StateRecord
{
    public CardReference() { }

    public CardReference(int team, int card) => (Team, Card) = (team, card);

    public int Team { get; set; }
    public int Card { get; set; }
}
