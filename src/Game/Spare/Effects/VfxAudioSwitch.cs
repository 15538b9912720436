/*
 * Applies the audio switch that is mapped to the play's VfxId to this component when the
 * parameters arrive; without an id or a mapped entry it sets nothing.
 */
using QuillmoorGames.Velk.Game.Audio.Mappings;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Chooses the variant of its object's sounds by the effect's id.</summary>
public sealed class VfxAudioSwitch : BasePropertyTableHandler
{
    public IdToWwiseSwitchMapping? idToWwiseSwitchMapping;

    protected internal override void SetParameters(Parameters parameters, int index)
    {
        if (parameters.GetParam<string>(VFXParameters.VfxId) is { } vfxId)
            idToWwiseSwitchMapping?.GetDataForId(vfxId)?.Set(this);
    }
}
