using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match.Diffing;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>One card in a match.</summary>
public sealed class CharacterState : StateRecord<CharacterState>
{
    public CharacterState() { }

    /// <summary>A revealed card fresh from its template, for states that the client makes up.</summary>
    public CharacterState(CharacterTemplate? template)
    {
        Uid = Guid.NewGuid().ToString();
        Id = string.IsNullOrEmpty(template?.ID) ? "CHARACTER_ID" : template.ID;
        TemplateId = template?.ID ?? "";
        Blood = new(template?.Blood ?? 1, minimum: 1);
        Influence = new(template?.Influence ?? 0, minimum: 0);
        TraitStates =
            template?.Traits.ToDictionary(
                trait => trait.Key,
                trait => new TriggerEffectState { Trigger = new(trait.Value.Trigger), Vfx = trait.Value.Vfx }
            ) ?? [];
        Revealed = true;
        VariantId = Consts.DefaultCustomisations.DefaultVariant;
        BaseId = "";
        IsObscured = new();
        UpgradeState = CardUpgradeView.Default;
        Flags = template?.Flags ?? [];
    }

    /// <summary>Unique in the match, and kept when the card is transformed.</summary>
    public string Uid { get; set; } = "";

    /// <summary>The card's id in the catalogue.</summary>
    public string Id { get; set; } = "";
    public string TemplateId { get; set; } = "";
    public CharacterStat Blood { get; set; } = new();
    public CharacterStat Influence { get; set; } = new();

    /// <summary>Above 0, the card may not be placed.</summary>
    public int Banned { get; set; }
    public bool UsedSupport { get; set; }
    public int DamageReceived { get; set; }
    public bool IsDead { get; set; }
    public bool IsDefeated { get; set; }
    public bool IsToken { get; set; }
    public Dictionary<string, TriggerEffectState> TraitStates { get; set; } = [];
    public bool Revealed { get; set; }
    public CardTransitionState? TransitionState { get; set; }
    public string? VariantId { get; set; }
    public string? BaseId { get; set; }
    public CardUpgradeView? UpgradeState { get; set; }
    public List<DeploymentRule> DeploymentRules { get; set; } = [];
    public bool RevealedEarly { get; set; }
    public CharacterToggle? IsObscured { get; set; }
    public ChronicleUpgradeState? ChronicleUpgradeState { get; set; }
    public bool Attacker { get; set; }
    public List<string> Flags { get; set; } = [];
    public int FailedToMoveCount { get; set; }

    protected override void Detach()
    {
        Blood = Blood.Clone();
        Influence = Influence.Clone();
        TraitStates = new(TraitStates);
        TransitionState = TransitionState?.Clone();
        DeploymentRules = DeploymentRules.CloneEach();
        IsObscured = IsObscured?.Clone();
        ChronicleUpgradeState = ChronicleUpgradeState?.Clone();
        Flags = [.. Flags];
    }
}

/// <summary>Where a card is going, and why.</summary>
public sealed class CardTransitionState : StateRecord<CardTransitionState>
{
    public CardLocation Location { get; set; }
    public TransitionReason Reason { get; set; }
    public CharacterRef? Source { get; set; }
}

/// <summary>How a trait has fared so far; a count that rises between two states plays its effect.</summary>
public sealed class TriggerEffectState : StateRecord<TriggerEffectState>
{
    /// <summary>Parameters by the wire name of a <see cref="CardTrigger"/>; the first entry is the one shown.</summary>
    [JsonConverter(typeof(ConvertedOnce))]
    public Dictionary<string, JObject?> Trigger { get; set; } = [];
    public bool ContinuousSuccess { get; set; }
    public int SuccessCount { get; set; }
    public int RepeatCount { get; set; }
    public int FailedCount { get; set; }
    public bool CanTrigger { get; set; }
    public TriggerState TriggerState { get; set; }
    public string? Vfx { get; set; }

    public static TriggerEffectState TestData => new() { CanTrigger = true };

    protected override void Detach() =>
        Trigger = Trigger.ToDictionary(entry => entry.Key, entry => (JObject?)entry.Value?.DeepClone());
}

/// <summary>A switch on a card.</summary>
public sealed class CharacterToggle : StateRecord<CharacterToggle>
{
    public bool Value { get; set; }
}

/// <summary>Where a card may and may not be placed.</summary>
public sealed class DeploymentRule : StateRecord<DeploymentRule>
{
    public int Start { get; set; }
    public int End { get; set; }
    public List<string> ValidSlots { get; set; } = [];
    public List<string> InvalidSlots { get; set; } = [];
    public int Priority { get; set; }

    protected override void Detach()
    {
        ValidSlots = [.. ValidSlots];
        InvalidSlots = [.. InvalidSlots];
    }
}
