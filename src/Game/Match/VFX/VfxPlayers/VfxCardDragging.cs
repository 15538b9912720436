/*
 * Sets up one loop for the dragged card, then a group of loops each for the slots, the characters
 * and the valid placement slots of the hovering state. They share the same parameters; the groups
 * differ in template, container, count and the key passed last.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>Loops on a dragged card, and on the slots and cards that the drag concerned when it began.</summary>
public sealed class VfxCardDragging : BaseLoopGroupVfx, IPropertyTableSetter
{
    public VfxChannelling? vfxOnDraggedCard;
    public Transform? multiVfxValidPlacementSlotsContainer;
    public ITemplate<VfxChannelling>? multiVfxValidPlacementSlot;
    public Transform? multiVfxSlotsContainer;
    public ITemplate<VfxChannelling>? multiVfxSlot;
    public Transform? multiVfxCharactersContainer;
    public ITemplate<VfxChannelling>? multiVfxCharacter;

    protected override async Task SetupLoops(Parameters parameters)
    {
        await AddLoop(vfxOnDraggedCard, parameters);
        // Without a hovering state, the dragged card's loop is the only one.
        if (!parameters.TryGetParam(VFXParameters.HoveringState, out HoveringState hover))
            return;

        // A null list counts as zero, so 3 slots and no character list ask for 3 loops here and 0
        // in the next group. The counts are read once, during setup.
        await AddLoops(
            multiVfxSlot,
            multiVfxSlotsContainer,
            hover.Slots?.Count ?? 0,
            parameters,
            VFXParameters.UseHoveringStateSlots
        );
        await AddLoops(
            multiVfxCharacter,
            multiVfxCharactersContainer,
            hover.Characters?.Count ?? 0,
            parameters,
            VFXParameters.UseHoveringStateCards
        );
        await AddLoops(
            multiVfxValidPlacementSlot,
            multiVfxValidPlacementSlotsContainer,
            hover.ValidSlots?.Count ?? 0,
            parameters,
            VFXParameters.UseHoveringStatePlacementSlots
        );
    }
}
