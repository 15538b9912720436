using QuillmoorGames.Velk.Game.Match.State;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>A lasting ability: one loop for the whole of it, and one for each place that it reaches.</summary>
public sealed class VfxChannellingContainer : BaseLoopGroupVfx
{
    public VfxChannelling? singleVfx;
    public Transform? multiVfxContainer;
    public ITemplate<VfxChannelling>? multiVfx;

    protected override async Task SetupLoops(Parameters parameters)
    {
        await AddLoop(singleVfx, parameters);
        var ability = parameters.GetParam<ChannellingAbility>(VFXParameters.ChannellingAbility);
        var count = ability is null ? 0 : Math.Max(ability.StartPositions.Count, ability.EndPositions.Count);
        await AddLoops(multiVfx, multiVfxContainer, count, parameters);
    }
}
