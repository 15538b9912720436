using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>A team's choices for its turn: which cards may go where, and what that would do.</summary>
public sealed class ChooseActionInputPayload : StateRecord<ChooseActionInputPayload>
{
    /// <summary>The slots open to each card, by card index.</summary>
    [JsonProperty("PossibleDeployment")]
    public Dictionary<int, List<DeploymentOption>> PossibleDeployment { get; set; } = [];

    [JsonProperty("CostReductionKeys")]
    public List<string> CostReductionKeys { get; set; } = [];

    [JsonProperty("CanYield")]
    public bool CanYield { get; set; }

    /// <summary>Every card with an option must be placed, and no placement can be taken back.</summary>
    [JsonProperty("Forced")]
    public bool Forced { get; set; }

    /// <summary>Cards that must be placed first, in this order.</summary>
    [JsonProperty("DeploymentOrder")]
    public List<int> DeploymentOrder { get; set; } = [];

    [JsonProperty("pre_vis_data")]
    public FullPreVisData FullPreVisData { get; set; } = [];

    /// <summary>Those on influence that are in force, or would be after some placement.</summary>
    public List<OngoingEffect> OngoingEffects { get; set; } = [];

    /// <summary>Seconds without input before <see cref="InactivitySpeech"/> is shown; 0 for never.</summary>
    public float InactivityTimeout { get; set; }
    public FtueSpeech? InactivitySpeech { get; set; }

    /// <summary>The allowed orders of placement, each an array of slot ids under the member "d".</summary>
    public List<JObject>? ValidSlotSequences { get; set; }

    [JsonProperty("cards_played_as_pawns")]
    public Dictionary<int, CardPlayedAsPawn> CardPlayedAsPawn { get; set; } = [];

    /// <summary>Whether a card may be placed now, and on which slots once the tutorial has had its say.</summary>
    public bool CanDeployNow(
        TeamState teamState,
        int cardId,
        out List<DeploymentOption> options,
        FtueStage? uncompletedFtueStage
    )
    {
        options = PossibleDeployment.GetValueOrDefault(cardId) ?? [];
        if (options.Count == 0)
            return false;

        if (uncompletedFtueStage is { ForceCardPlacement: true } stage)
        {
            if (stage.ForcedCard is { } forced && forced.Card != cardId)
            {
                options = [];
                return false;
            }

            if (stage.ForcedPositions.Count > 0)
                options = options.FindAll(option => stage.ForcedPositions.Contains(option.SlotId));
        }

        return DeploymentOrder
            .TakeWhile(card => card != cardId)
            .All(card => card >= 0 && teamState.ActiveCards.ContainsValue(card));
    }

    /// <summary>Whether the turn must follow set sequences of slots, and which slots can come next.</summary>
    public bool IsPlacementRestricted(IReadOnlyList<string?> previouslyPlayed, out List<string> nextPlacements)
    {
        nextPlacements = [];
        if (ValidSlotSequences is not { Count: > 0 })
            return false;

        foreach (var sequence in ValidSlotSequences)
        {
            if (
                sequence?["d"] is JArray slots
                && slots.Count > previouslyPlayed.Count
                && slots.Take(previouslyPlayed.Count).Select(slot => slot.ToString()).SequenceEqual(previouslyPlayed)
            )
                nextPlacements.Add(slots[previouslyPlayed.Count].ToString());
        }

        return true;
    }

    protected override void Detach()
    {
        PossibleDeployment = PossibleDeployment.ToDictionary(card => card.Key, card => card.Value?.CloneEach() ?? []);
        CostReductionKeys = [.. CostReductionKeys];
        DeploymentOrder = [.. DeploymentOrder];
        FullPreVisData = FullPreVisData.Clone();
        InactivitySpeech = InactivitySpeech?.Clone();
        ValidSlotSequences = ValidSlotSequences?.ConvertAll(sequence => (JObject?)sequence?.DeepClone() ?? []);
        CardPlayedAsPawn = CardPlayedAsPawn.CloneEach();
    }
}

/// <summary>What the ongoing ability of a card does, from one slot, to the influence of those in others.</summary>
public sealed class OngoingEffect : StateRecord
{
    /// <summary>Whose cards it acts on.</summary>
    public int Team { get; set; }
    public List<string> Slots { get; set; } = [];
    public int Influence { get; set; }

    /// <summary>It keeps the cards from losing influence.</summary>
    public bool IsGuard { get; set; }

    /// <summary>The slot that the player has to hold for it. Without one it lasts whatever the player does.</summary>
    public string? HeldSlot { get; set; }

    /// <summary>The card that has to be there, if not any will do.</summary>
    public int? HeldBy { get; set; }

    public bool IsInForce(TeamState player) =>
        HeldSlot is null || (player.CardIn(HeldSlot) is { } holder && holder == (HeldBy ?? holder));
}

/// <summary>A slot that a card may enter, and the cards that it would meet there.</summary>
public sealed class DeploymentOption : StateRecord<DeploymentOption>
{
    public DeploymentOption() { }

    public DeploymentOption(string slotId) => SlotId = slotId;

    [JsonProperty("Slot")]
    public string SlotId { get; set; } = "";

    /// <summary>The team's own cards that would be replaced.</summary>
    [JsonProperty("removedCards")]
    public List<int> RemovedCards { get; set; } = [];

    /// <summary>The other team's cards that would be fought.</summary>
    public List<int> ConflictingCards { get; set; } = [];

    protected override void Detach()
    {
        RemovedCards = [.. RemovedCards];
        ConflictingCards = [.. ConflictingCards];
    }
}

/// <summary>What the tutorial says when a card is put on certain slots.</summary>
public sealed class CardPlayedAsPawn : StateRecord<CardPlayedAsPawn>
{
    public List<string> Slots { get; set; } = [];
    public FtueSpeech? FtueSpeech { get; set; }
    public bool OnlyOnce { get; set; }

    protected override void Detach()
    {
        Slots = [.. Slots];
        FtueSpeech = FtueSpeech?.Clone();
    }
}
