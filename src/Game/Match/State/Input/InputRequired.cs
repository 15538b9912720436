using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The input that the server waits for.</summary>
public sealed class InputRequired : StateRecord<InputRequired>
{
    public string? Id { get; set; }
    public InputRequiredTypes Type { get; set; }

    /// <summary>What each team must give; a team without an entry has nothing to give.</summary>
    public Dictionary<int, InputRequiredPayload> Payloads { get; set; } = [];

    /// <summary>The ability that asks for a pick; none for a turn or a redraw.</summary>
    public AbilitySource? AbilitySource { get; set; }

    /// <summary>The payloads as the server sent them, before the player's actions were laid over the state.</summary>
    [JsonProperty("InitialPayloads")]
    public Dictionary<int, InputRequiredPayload>? InitialPayloads { get; set; }

    protected override void Detach()
    {
        AbilitySource = AbilitySource?.Clone();
        Payloads = Payloads.CloneEach();
        InitialPayloads = InitialPayloads?.CloneEach();
    }
}

/// <summary>What one team must give.</summary>
public sealed class InputRequiredPayload : StateRecord<InputRequiredPayload>
{
    /// <summary>The team has already answered.</summary>
    public bool Complete { get; set; }
    public ChooseActionInputPayload? ChooseAction { get; set; }
    public PickCardsPayload? PickCards { get; set; }
    public PickSlotsPayload? PickSlots { get; set; }

    protected override void Detach()
    {
        ChooseAction = ChooseAction?.Clone();
        PickCards = PickCards?.Clone();
        PickSlots = PickSlots?.Clone();
    }
}

/// <summary>A request to pick cards. Its wire names are its members' names.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class PickCardsPayload : StateRecord<PickCardsPayload>
{
    public CardLocation Location { get; set; }
    public int MinCards { get; set; }
    public int MaxCards { get; set; }
    public List<CharacterRef> Cards { get; set; } = [];

    /// <summary>Picking nothing is allowed, whatever the minimum.</summary>
    public bool Optional { get; set; }

    protected override void Detach() => Cards = Cards.CloneEach();
}

/// <summary>A request to pick slots. Its wire names are its members' names.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class PickSlotsPayload : StateRecord<PickSlotsPayload>
{
    public int MinSlots { get; set; }
    public int MaxSlots { get; set; }
    public List<string> Slots { get; set; } = [];

    /// <summary>Picking nothing is allowed, whatever the minimum.</summary>
    public bool Optional { get; set; }

    protected override void Detach() => Slots = [.. Slots];
}

/// <summary>An input that a team did not give.</summary>
public sealed class SkippedInput : StateRecord
{
    public string? Id { get; set; }
    public int Team { get; set; }
    public InputRequiredTypes Type { get; set; }
    public InputRequiredPayload? Payload { get; set; }
}
