/*
 * Maps what set off an ability to one of the configured effects. One selector reads the conflict
 * role from the trigger template's JSON; the other takes the trigger from the parameters, or else
 * works it out from the ability's trait in the current match state. Both use the first row that
 * matches, and fall back to their default only when no row does.
 */
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Selectors;

/// <summary>Chooses by the side of a conflict on which a trait triggers. A role that is mapped to nothing plays nothing.</summary>
public sealed class OnConflictVfxSelector : BaseVfxSelector
{
    public BaseMatchVfx? defaultIfNone;
    public List<Mapping> mappings = [];

    public enum ConflictRole
    {
        Either,
        Attacker,
        Defender,
    }

    protected override BaseMatchVfx? Select(Parameters parameters, int index)
    {
        // The comparison is case-sensitive. A missing template, a missing conflict_role or any
        // other text gives Either, so a row for Either catches those cases too.
        var role = parameters.GetParam<JObject>(VFXParameters.TriggerTemplate)?["conflict_role"]?.ToString() switch
        {
            "attacker" => ConflictRole.Attacker,
            "defender" => ConflictRole.Defender,
            _ => ConflictRole.Either,
        };
        // Tests the row and not its effect, because a null check on the effect would play the
        // default for a role that is mapped to nothing.
        return mappings.Find(row => row.TraitConflictRole == role) is { } mapping ? mapping.Vfx : defaultIfNone;
    }

    public sealed record Mapping(ConflictRole TraitConflictRole, BaseMatchVfx? Vfx);
}

/// <summary>Chooses by what triggered the ability. A trigger that is mapped to nothing plays nothing.</summary>
public sealed class TriggerVfxSelector : BaseVfxSelector
{
    public BaseMatchVfx? defaultIfNotFound;
    public List<Mapping> mappings = [];

    protected override BaseMatchVfx? Select(Parameters parameters, int index)
    {
        if (!parameters.TryGetParam(VFXParameters.CardTrigger, out CardTrigger trigger))
            trigger = TriggerOfAbility(parameters);
        return mappings.Find(row => row.Trigger == trigger) is { } mapping ? mapping.Vfx : defaultIfNotFound;
    }

    static CardTrigger TriggerOfAbility(Parameters parameters)
    {
        // The channelling ability is consulted only when the active ability is missing or has no
        // source.
        var source =
            parameters.GetParam<ActiveAbility>(VFXParameters.ActiveAbility)?.AbilitySource
            ?? parameters.GetParam<ChannellingAbility>(VFXParameters.ChannellingAbility)?.AbilitySource;
        var state = parameters.GetParam<IMatchService>(VFXParameters.MatchService)?.GetCurrentGameState();
        if (source?.TraitId is null || state is null || !state.TryGetCharacter(source.Character, out var card))
            return CardTrigger.Invalid;

        // Only the first key of the trait's Trigger counts. A trait with no state or no keys gives
        // Invalid, which a row can map like any other trigger.
        return card.TraitStates.GetValueOrDefault(source.TraitId)?.Trigger.Keys.FirstOrDefault() is { } name
            ? GameStateUtils.ParseCardTrigger(name)
            : CardTrigger.Invalid;
    }

    public sealed record Mapping(CardTrigger Trigger, BaseMatchVfx? Vfx);
}
