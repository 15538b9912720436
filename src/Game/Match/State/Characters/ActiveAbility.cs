using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>An ability that is being resolved, from some cards to others.</summary>
public sealed class ActiveAbility : StateRecord<ActiveAbility>
{
    [JsonProperty("ability_id")]
    public string? Id { get; set; }
    public AbilitySource? AbilitySource { get; set; }
    public List<CharacterRef> StartPositions { get; set; } = [];
    public List<CharacterRef> EndPositions { get; set; } = [];
    public string? TargettingPlayers { get; set; }
    public bool IsPositiveAction { get; set; }
    public bool IsStealAction { get; set; }
    public string? VFX { get; set; }
    public StatType AffectedStat { get; set; }
    public MultiplierData? Multiplier { get; set; }

    /// <summary>It has both ends, so its effect can be played.</summary>
    [JsonIgnore]
    public bool IsValid => StartPositions.Count > 0 && EndPositions.Count > 0;

    protected override void Detach() => AbilitySource = AbilitySource?.Clone();
}

/// <summary>An ability that goes on over several states, from some slots to others.</summary>
public sealed class ChannellingAbility : StateRecord<ChannellingAbility>
{
    [JsonProperty("ability_id")]
    public string? Id { get; set; }
    public AbilitySource? AbilitySource { get; set; }
    public List<string> StartPositions { get; set; } = [];
    public List<string> EndPositions { get; set; } = [];
    public string? TargettingPlayers { get; set; }
    public string? VFX { get; set; }
    public int AffectedTeamId { get; set; }

    /// <summary>It starts somewhere, so its effect can be played.</summary>
    [JsonIgnore]
    public bool IsValid => StartPositions.Count > 0;

    protected override void Detach() => AbilitySource = AbilitySource?.Clone();
}

/// <summary>The card and the trait behind an ability.</summary>
public sealed class AbilitySource : StateRecord<AbilitySource>
{
    public string? SourceId { get; set; }
    public string? TraitId { get; set; }
    public CharacterRef? Character { get; set; }

    /// <summary>Usually the wire name of an <see cref="AbilitySourceType"/>.</summary>
    public string? Type { get; set; }
}

/// <summary>The factor of a multiplying ability, and what went into it.</summary>
public sealed class MultiplierData : StateRecord<MultiplierData>
{
    public float Multiplier { get; set; } = 1;
    public List<CharacterRef> ContributingCharacters { get; set; } = [];
    public List<string> ContributingSlots { get; set; } = [];

    protected override void Detach()
    {
        ContributingCharacters = ContributingCharacters.CloneEach();
        ContributingSlots = [.. ContributingSlots];
    }
}
