using QuillmoorGames.Velk.Game.Match.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Switches parts of a drag effect as the card moves over the board.</summary>
public sealed class VfxDragControl : BasePropertyTableHandler
{
    public int index;
    public EventEntry[] events = [];

    public override void Dispose()
    {
        foreach (var entry in events.Where(entry => entry.InvokeFailOnDispose))
            entry.OnFail?.Invoke();
        base.Dispose();
    }

    protected internal override void SetParameters(Parameters parameters, int playIndex)
    {
        if (playIndex >= 0)
            index = playIndex;

        var slotId = ExposedPropertyTable?.GetSlot(ExposedPropertyKeys.SlotProperty.EndSlot, index)?.Model?.SlotID;
        var hover = parameters.GetParam<HoveringState>(VFXParameters.HoveringState);
        foreach (var entry in events)
            (entry.EventDefinition?.IsSuccess(hover, slotId) == false ? entry.OnFail : entry.OnSuccess)?.Invoke();
    }

    /// <summary>What to do when a condition holds and when it does not. No condition always holds.</summary>
    public sealed record EventEntry(
        VfxDragControlEvent? EventDefinition,
        Action? OnSuccess,
        Action? OnFail,
        bool InvokeFailOnDispose = false
    );
}

/// <summary>A condition on a drag; a test that is left out passes.</summary>
public sealed record VfxDragControlEvent(bool? IsHovering = null, bool? IsPositive = null, bool? IsNegative = null)
{
    public bool IsSuccess(HoveringState state, string? slotId) =>
        IsHovering != (slotId != state.SlotID) && IsPositive != !state.IsPositive && IsNegative != !state.IsNegative;
}
