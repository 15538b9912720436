using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The previews of every card, by card index.</summary>
public sealed class FullPreVisData : Dictionary<int, PreVisDataSlots?>
{
    public FullPreVisData Clone()
    {
        var copy = new FullPreVisData();
        foreach (var (card, slots) in this)
            copy[card] = slots?.Clone() ?? [];
        return copy;
    }
}

/// <summary>One card's previews, by the slot that it would be placed in.</summary>
public sealed class PreVisDataSlots : Dictionary<string, PreVis?>
{
    public IEnumerable<KeyValuePair<string, PreVis?>> GetValidKeyValuePairs(ICollection<string> validSlots) =>
        this.Where(entry => validSlots.Contains(entry.Key));

    /// <summary>The slots that the card could affect from any of the given slots.</summary>
    public List<string> GetSlots(ICollection<string> validSlots) =>
        [.. GetValidKeyValuePairs(validSlots).SelectMany(entry => entry.Value?.AffectedSlots ?? []).Distinct()];

    public List<string> GetKeys() => [.. Keys];

    /// <summary>The cards that the card could affect from any of the given slots.</summary>
    public List<CharacterRef> GetCharacters(ICollection<string> validSlots) =>
        [
            .. GetValidKeyValuePairs(validSlots)
                .SelectMany(entry => entry.Value?.AffectedCharacters ?? [])
                .Distinct(CharacterRefComparer.Instance),
        ];

    public PreVisDataSlots Clone()
    {
        var copy = new PreVisDataSlots();
        foreach (var (slot, preVis) in this)
            copy[slot] = preVis?.Clone() ?? new();
        return copy;
    }
}

/// <summary>What placing a card on a slot would affect.</summary>
public sealed class PreVis : StateRecord<PreVis>
{
    public List<PreVisSlot> TargetPositions { get; set; } = [];
    public List<CharacterRef> AffectedCharacters { get; set; } = [];

    [JsonIgnore]
    public IEnumerable<string> AffectedSlots => TargetPositions.Select(position => position.SlotId);

    protected override void Detach()
    {
        TargetPositions = TargetPositions.CloneEach();
        AffectedCharacters = AffectedCharacters.CloneEach();
    }
}

/// <summary>One team's side of a slot that a placement would affect.</summary>
public sealed class PreVisSlot : StateRecord<PreVisSlot>
{
    public const string TypeStatChange = "stat_change";
    public const string TypeSummon = "summon";

    public string? Type { get; set; }
    public int Team { get; set; }
    public string SlotId { get; set; } = "";
    public bool IsPositive { get; set; }
    public bool IsNegative { get; set; }
}

/// <summary>The preview marker on one slot.</summary>
public sealed class PreVisModel(int sourceTeam, string sourceSlotId, PreVisSlot preVisSlot)
{
    public int SourceTeam { get; } = sourceTeam;

    /// <summary>The team whose side of the slot is affected.</summary>
    public int TargetTeam { get; } = preVisSlot.Team;

    /// <summary>The slot that the card is being placed in.</summary>
    public string SourceSlotId { get; } = sourceSlotId;
    public bool IsPositive { get; } = preVisSlot.IsPositive;
    public bool IsNegative { get; } = preVisSlot.IsNegative;
    public string? Type { get; } = preVisSlot.Type;
    public bool IsSelf { get; } = sourceSlotId == preVisSlot.SlotId;
    public SlotBlockedPreVisModel? BlockedModel { get; set; }
}

/// <summary>A preview of a card that would be blocked.</summary>
public sealed class SlotBlockedPreVisModel
{
    public CharacterRef? CharacterRef { get; set; }
    public string? VfxId { get; set; }
}
