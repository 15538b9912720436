/*
 * Captures one state of a match card for its view. The constructor copies identity, location and
 * preview data from the character, then compares the state with the previous one, if there is one,
 * to find what its traits did. The outcome properties it fills are what the card views later read
 * to choose effects. There is a single set of trigger fields, so it describes the last trait
 * noted, not all that changed.
 */
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What board cards and hand cards share: who the card is, and what its traits did in this state.</summary>
public abstract class BaseCardModel
{
    const string FailedMoveVfxId = "failed_move";

    /// <summary>
    /// Without a card the defaults remain: an empty Uid, empty lists and a combo speed of 1.
    /// </summary>
    protected BaseCardModel(CharacterModel? card = null)
    {
        if (card is null)
            return;

        Uid = card.State.Uid;
        TeamIndex = card.Team.TeamIndex;
        CardIndex = card.CardIndex;
        IsPlayerCard = card.IsPlayer;
        IsToken = card.State.IsToken;
        IsSeduced = card.IsSeduced;
        CardLocation = card.Game.State.GetCardLocation(card.CharacterRef);
        AbilityComboSpeed = card.Game.AbilityComboSpeed;
        // The trait part is a lazy query that reads each Vfx when enumerated, whereas the template
        // id is taken now and put first.
        GenericVfxIds = card.State.TraitStates.Values.Select(trait => trait.Vfx).Prepend(card.State.TemplateId);
        // At other times the lists stay empty, so MakeHoveringState reports no slots or
        // characters.
        if (card.Placing || card.Moving)
        {
            PreVisSlots = card.PreVisSlots;
            PreVisValidSlots = card.PreVisValidSlots;
            PreVisCharacters = card.PreVisCharacters;
        }

        if (card.LastState is { } last)
            NoteChanges(card.State, last);
    }

    public abstract string? CardId { get; }

    /// <summary>The player can tell which card this is.</summary>
    public bool IsKnown => !string.IsNullOrEmpty(CardId);
    public CardLocation CardLocation { get; init; }
    public string Uid { get; init; } = "";
    public int TeamIndex { get; init; }
    public int CardIndex { get; init; }
    public bool IsPlayerCard { get; init; }
    public string? TemplateId { get; init; }

    /// <summary>The ids by which an effect of this card's own is looked for: its template, then its traits.</summary>
    public IEnumerable<string?> GenericVfxIds { get; init; } = [];

    public ActiveAbility? ActiveAbility { get; init; }
    public IReadOnlyList<string> PreVisSlots { get; init; } = [];
    public IReadOnlyList<string> PreVisValidSlots { get; init; } = [];
    public IReadOnlyList<CharacterRef> PreVisCharacters { get; init; } = [];
    public PreVisModel PreVisModel { get; init; } = PreVisModel.None;
    public string? TraitFailed { get; set; }
    public string? TraitSucceeded { get; set; }
    public CardTrigger Trigger { get; private set; }
    public JObject? TriggerTemplate { get; private set; }
    public int TriggerRepeatCount { get; private set; }
    public float AbilityComboSpeed { get; set; } = 1;
    public string? StatsProtectedVfxId { get; private set; }
    public bool IsToken { get; init; }
    public bool IsSeduced { get; init; }

    /// <summary>
    /// Both the positive and the negative flag are false when the preview is generic or has no
    /// type.
    /// </summary>
    public HoveringState MakeHoveringState() =>
        new(
            PreVisModel.IsHovering,
            PreVisModel.VfxType == PreVisVfxType.Positive,
            PreVisModel.VfxType == PreVisVfxType.Negative,
            PreVisSlots,
            PreVisValidSlots,
            PreVisCharacters,
            PreVisModel.SourceSlotId
        );

    void NoteChanges(CharacterState state, CharacterState last)
    {
        foreach (var (name, trait) in state.TraitStates)
        {
            // A trait that is new in this state has no earlier counts to compare with, so it is
            // not reported. One without a trigger is skipped because NoteTrigger takes the first
            // entry and would throw on an empty collection.
            if (!last.TraitStates.TryGetValue(name, out var before) || trait.Trigger.Count == 0)
                continue;

            // A rise in the counter marks the event: SuccessCount going from 1 to 2 records a
            // success, while 2 to 2 records nothing. If several traits change, the later one in
            // the loop overwrites the earlier.
            if (before.SuccessCount < trait.SuccessCount)
                TraitSucceeded = NoteTrigger(trait);
            if (before.FailedCount < trait.FailedCount)
                TraitFailed = NoteTrigger(trait);
        }

        // Checked after the loop, so a failed move replaces a trait's failure effect. The trigger
        // fields keep whatever the loop left in them.
        if (last.FailedToMoveCount < state.FailedToMoveCount)
            TraitFailed = FailedMoveVfxId;
        StatsProtectedVfxId = CardStatModel.ProtectionSince(last.Influence, state.Influence);
    }

    /// <summary>
    /// Stores the trigger as a side effect and returns the trait's effect id for the caller to file
    /// as success or failure.
    /// </summary>
    string? NoteTrigger(TriggerEffectState trait)
    {
        var (name, template) = trait.Trigger.First();
        Trigger = GameStateUtils.ParseCardTrigger(name);
        TriggerTemplate = template;
        TriggerRepeatCount = trait.RepeatCount;
        return trait.Vfx;
    }
}
