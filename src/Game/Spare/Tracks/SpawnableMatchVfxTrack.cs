using QuillmoorGames.Velk.Game.Match.VFX.Spawnable;

namespace QuillmoorGames.Velk.Game.Playables.SpawnableMatchVfx;

/// <summary>A track of <see cref="SpawnableMatchVfxClip"/>s, bound to the hidden effect that learns what the play is about.</summary>
public sealed class SpawnableMatchVfxTrack : Track;

/// <summary>Sets a free copy of the bound effect going where that effect stands, once. The copy is built from the template.</summary>
public sealed class SpawnableMatchVfxClip(ITemplate<BaseSpawnableMatchVfx> template) : TimelineClip
{
    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new SpawnableMatchVfxPlayableBehaviour(template);
}

sealed class SpawnableMatchVfxPlayableBehaviour(ITemplate<BaseSpawnableMatchVfx> template)
    : OneShotBehaviour<BaseSpawnableMatchVfx>
{
    protected override void Act(BaseSpawnableMatchVfx source)
    {
        source.SetActive(false);
        var copy = template.Build();
        copy.Transform.SetPositionAndRotation(source.Transform.Position, source.Transform.Rotation);
        source.SceneObject.Scene?.Add(copy);
        copy.Activate(source);
    }
}
