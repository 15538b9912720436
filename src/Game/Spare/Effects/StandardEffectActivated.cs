/*
 * Draws line effects on the board between the cards that an ability starts from and those that it
 * affects. Play returns early unless the ability's source type is in ValidTypes, then turns both
 * card lists into anchor transforms through the board and slot locators, and awaits the builder
 * that draws the lines. The mappings are handed to the builder on each play.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Legacy;

/// <summary>Draws lines from an ability's cards to those it acts on.</summary>
public sealed class StandardEffectActivated : BaseMatchVfxAsset
{
    static readonly AbilitySourceType[] ValidTypes =
    [
        AbilitySourceType.BoostAdjacentCard,
        AbilitySourceType.StealCard,
        AbilitySourceType.Terror,
        AbilitySourceType.BackUp,
        AbilitySourceType.KillCard,
    ];

    public LineEffectTypeToLineEffectDefinitionMapping? lineEffectTypeToDefinitionMapping;
    public LineEffectTargetToMeshMapping? lineEffectTargetToMeshMapping;

    public override async Task Play(Parameters parameters, int index = 0)
    {
        var ability = parameters.Require<ActiveAbility>(VFXParameters.ActiveAbility);
        var sourceType = GameStateUtils.ParseAbilitySourceType(ability.AbilitySource?.Type);
        // Checked before the builder and locators are required, so an ability that draws no lines
        // can be played without them in its parameters.
        if (!ValidTypes.Contains(sourceType))
            return;

        var builder = parameters.Require<LineEffectBuilderViewModel>(VFXParameters.LineEffectBuilder);
        var slots = parameters.Require<ISlotLocator>(VFXParameters.SlotLocator);
        var board = parameters.Require<IBoardCardLocator>(VFXParameters.BoardCardLocator);
        builder.LineEffectTypeToLineEffectDefinitionMapping = lineEffectTypeToDefinitionMapping;
        builder.LineEffectTargetToMeshMapping = lineEffectTargetToMeshMapping;
        await builder.DrawLineEffects(
            AnchorsOf(ability.StartPositions),
            AnchorsOf(ability.EndPositions),
            LineTypeOf(ability, sourceType),
            LineEffectTarget.Card,
            parameters.GetSpeed()
        );

        // Cards without an anchor drop out, so an array can be shorter than its card list and the
        // indexes need not match.
        Transform[] AnchorsOf(List<CharacterRef> cards) => [.. cards.Select(AnchorOf).OfType<Transform>()];

        // Gives null when the card isn't on the board, its model has no slot id or the slot isn't
        // found.
        Transform? AnchorOf(CharacterRef card) =>
            board.GetBoardCard(card)?.Model is { SlotID: { } slotId } model
                ? slots.GetSlot(slotId)?.GetCardEffectOverlayTransform(model.IsPlayerCard)
                : null;
    }

    /// <summary>
    /// The order of the arms matters: Terror and BackUp keep their own lines whatever the ability's
    /// flags say, and the steal flag is tested before the positive one. A KillCard ability with
    /// neither flag set gets Nerf.
    /// </summary>
    static LineEffectType LineTypeOf(ActiveAbility ability, AbilitySourceType sourceType) =>
        sourceType switch
        {
            AbilitySourceType.Terror => LineEffectType.Terror,
            AbilitySourceType.BackUp => LineEffectType.BackUp,
            _ when ability.IsStealAction => LineEffectType.Steal,
            _ => ability.IsPositiveAction ? LineEffectType.Buff : LineEffectType.Nerf,
        };
}
