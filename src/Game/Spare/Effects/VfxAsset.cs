using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

namespace QuillmoorGames.Velk.Game.Match.VFX.Legacy;

/// <summary>An effect that is written as code rather than as a timeline. It is shared, and so keeps nothing of a play.</summary>
public abstract class BaseMatchVfxAsset
{
    public abstract Task Play(Parameters parameters, int index = 0);
}

/// <summary>Plays a <see cref="BaseMatchVfxAsset"/> at once, outside the queue.</summary>
public sealed class VfxAsset : BaseMatchVfx
{
    public BaseMatchVfxAsset? baseMatchVfxAsset;

    public override TimelinePlayer? PlayableDirector => null;

    protected override async Task PlayNow(Parameters parameters)
    {
        if (baseMatchVfxAsset is not null)
            await baseMatchVfxAsset.Play(parameters);
        Dispose();
    }
}
