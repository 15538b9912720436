/*
 * Keeps the disposable that the slot hands out in Apply until the effect is disposed.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Hides the slot's own highlights while the effect runs.</summary>
public sealed class VfxDisableNormalSlotHighlights : BaseSlotHandler
{
    /// <summary>
    /// Assigning a value disposes the one before it, so a second Apply releases the earlier block.
    /// </summary>
    readonly SerialDisposable block = new();

    public override void Dispose()
    {
        block.Disposable = null;
        base.Dispose();
    }

    protected override void Apply(CardSlotViewModel slot) =>
        block.Disposable = slot.CreateDisableHighlightsDisposable();
}
