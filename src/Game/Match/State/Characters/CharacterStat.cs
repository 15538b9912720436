using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>A card's cost or influence.</summary>
public sealed class CharacterStat : StateRecord<CharacterStat>
{
    public CharacterStat() { }

    public CharacterStat(int value, int minimum) => (Value, BaseValue, MinimumValue) = (value, value, minimum);

    public int Value { get; set; }

    /// <summary>The value before any change.</summary>
    public int BaseValue { get; set; }

    [JsonProperty("min_value")]
    public int MinimumValue { get; set; }

    /// <summary>What ongoing effects would take beyond the value. A gain makes up for it first.</summary>
    public int Debt { get; set; }
    public List<StatProtection> Protections { get; set; } = [];

    public void Change(int amount)
    {
        var balance = Value - Debt + amount;
        (Value, Debt) = (Math.Max(0, balance), Math.Max(0, -balance));
    }

    protected override void Detach() => Protections = Protections.CloneEach();
}

/// <summary>Something that keeps a stat from harm, and how often it has done so.</summary>
public sealed class StatProtection : StateRecord<StatProtection>
{
    public StatModificationSource? Source { get; set; }
    public string? VfxId { get; set; }
    public int ActivatedCount { get; set; }

    protected override void Detach() => Source = Source?.Clone();
}

/// <summary>Names what acts on a stat.</summary>
public sealed class StatModificationSource : StateRecord<StatModificationSource>
{
    public string? Id { get; set; }
}
