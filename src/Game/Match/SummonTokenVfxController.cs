/*
 * Plays several summoned tokens as one effect. AddEntry stores each token along with the ability
 * and speed, and Publish sorts the batch, splits it into lists by parameter and hands them to the
 * match VFX service. The batch is shared state: add all tokens of one ability before calling
 * Publish.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>One summoned token and the pose that it ends in. A token in a hand has no slot.</summary>
public sealed record SummonTokenVfxEntry(
    BaseCardViewModel Card,
    string? Slot,
    bool IsPlayer,
    Vector3 TargetPosition,
    Quaternion TargetRotation,
    Vector3 TargetScale,
    int SortIndex = -1
);

/// <summary>Gathers the tokens that one ability summons, so that a single effect shows them all.</summary>
public interface ISummonTokenVfxController
{
    void Clear();

    /// <summary>
    /// The ability and speed of the last call apply to the whole batch.
    /// </summary>
    void AddEntry(ActiveAbility activeAbility, SummonTokenVfxEntry entry, float speed);

    /// <summary>Queues the effect and empties the batch.</summary>
    Task Publish();
}

/// <inheritdoc cref="ISummonTokenVfxController"/>
public sealed class SummonTokenVfxController(IMatchVfxService matchVfxService) : ISummonTokenVfxController
{
    readonly List<SummonTokenVfxEntry> entries = [];
    ActiveAbility? ability;
    float abilityComboSpeed;

    /// <summary>
    /// The old ability and speed may stay, because Publish does nothing until AddEntry has replaced
    /// them.
    /// </summary>
    public void Clear() => entries.Clear();

    public void AddEntry(ActiveAbility activeAbility, SummonTokenVfxEntry entry, float speed)
    {
        // Both checks come before the list changes, so a rejected call leaves the batch as it was.
        ArgumentNullException.ThrowIfNull(entry);
        ArgumentNullException.ThrowIfNull(activeAbility);
        entries.Add(entry);
        (ability, abilityComboSpeed) = (activeAbility, speed);
    }

    public async Task Publish()
    {
        if (entries.Count == 0 || ability is null)
            return;

        // Indexes 1, -1 and 0 play as -1, 0, 1, so entries with the default index come first. The
        // sort is stable: equal indexes keep the order in which they were added.
        var batch = entries.OrderBy(entry => entry.SortIndex).ToList();
        var cards = batch.ConvertAll(entry => entry.Card);
        var slots = batch.ConvertAll(entry => entry.Slot);
        // The lists run in parallel: position i describes the same token in each. The ability's
        // source is repeated per token to keep that length.
        var parameters = new Parameters
        {
            [VFXParameters.ActiveAbility] = ability,
            [VFXParameters.Transform] = cards.ConvertAll(card => card.Transform),
            [VFXParameters.VisualsTransform] = cards.ConvertAll(card => card.FullCard?.Transform),
            [VFXParameters.StartCardRef] = cards.ConvertAll(_ => ability.AbilitySource?.Character),
            [VFXParameters.ViewModel] = cards,
            [VFXParameters.AnimationSpeed] = abilityComboSpeed,
            [VFXParameters.SlotId] = slots,
            [VFXParameters.IsPlayer] = batch.ConvertAll(entry => entry.IsPlayer),
            [VFXParameters.TargetPosition] = batch.ConvertAll(entry => entry.TargetPosition),
            [VFXParameters.TargetRotation] = batch.ConvertAll(entry => entry.TargetRotation),
            [VFXParameters.TargetLocalScale] = batch.ConvertAll(entry => entry.TargetScale),
            [VFXParameters.EndCard] = cards,
            [VFXParameters.EndSlotId] = slots,
            [VFXParameters.UseStartEndCards] = true,
        };
        await matchVfxService.PlayVFX(VFXTriggerTypes.SummonToken, ability.VFX, parameters);
        Clear();
    }
}
