/*
 * Turns each ability model into calls on the match effect service. Transition first awaits the
 * effect of a newly active ability, then plays the channelled ones that are not disabled, then
 * stops those that are disabled or removed. The model is stored last, because the stored one is
 * what the next Transition compares against.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Plays the effect of an ability as it starts to resolve, and keeps those of lasting abilities running.</summary>
public sealed class EffectActivatedViewModel : AnimatedViewModel<EffectActivatedModel>
{
    /// <summary>Abilities whose effect the affected card plays instead.</summary>
    public HashSet<VFXTriggerTypes> ignoreTypes = [VFXTriggerTypes.SeduceAndMoveCard];

    [Inject]
    IMatchVfxService matchVfxService = null!;

    protected override async Task Transition(EffectActivatedModel newModel)
    {
        // Comparing ids keeps a later model with the same ability still active from playing its
        // effect again.
        if (
            newModel.ActiveAbility is { } ability
            && (Model?.ActiveAbility is null || Model.ActiveAbility.Id != ability.Id)
        )
            await PlayAbility(ability, newModel);

        foreach (var (id, channelling) in newModel.ChannellingAbilities)
        {
            // A defeated source that has not left play puts its id in both collections, so the id
            // is skipped here and stopped below.
            if (!newModel.DisabledChannellingAbilities.Contains(id))
                await matchVfxService.PlayChannellingVFXFromAbility(
                    id,
                    channelling,
                    new() { [VFXParameters.AnimationSpeed] = newModel.AbilityComboSpeed }
                );
        }

        foreach (var id in newModel.DisabledChannellingAbilities.Concat(newModel.RemovedChannellingAbilities))
            matchVfxService.StopChannellingVFX(id);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(EffectActivatedModel model) { }

    Task PlayAbility(ActiveAbility ability, EffectActivatedModel model)
    {
        var type = matchVfxService.GetTypeFromActiveAbility(ability);
        var parameters = new Parameters
        {
            [VFXParameters.AnimationSpeed] = model.AbilityComboSpeed,
            [VFXParameters.RepeatCount] = model.RepeatCount,
        };
        // An ignored type counts as finished at once, so Transition goes straight on to the
        // channelled effects.
        return ignoreTypes.Contains(type)
            ? Task.CompletedTask
            : matchVfxService.PlayVFXFromAbility(type, ability, parameters);
    }
}
