using Games.Quillmoor.UIFramework;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>Lights a mesh at each of the transforms named "line_end0", "line_end1" and so on, one after another.</summary>
public sealed class LineRendererTargetMeshTrack : Track;

/// <summary>The first mesh begins with the clip and the last ends with it.</summary>
public sealed class LineRendererTargetMeshPlayableAsset : TimelineClip
{
    public string animationPropertyId = "_Factor";
    public ITemplate<Renderer>? meshTemplate;
    public EasingUtils.CurveTypeParams curve = new();

    /// <summary>Seconds between the first mesh's appearance and the last's.</summary>
    public float lineActivateDuration;

    /// <summary>Seconds between the first mesh's end and the last's.</summary>
    public float lineDeactivateDuration;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new LineRendererTargetMeshPlayableBehaviour(this);
}

sealed class LineRendererTargetMeshPlayableBehaviour(LineRendererTargetMeshPlayableAsset clip) : ClipBehaviour
{
    readonly List<Renderer> meshes = [];
    readonly PropertyBlock block = new();

    public override void OnGraphStart()
    {
        while (
            clip.meshTemplate is not null
            && Player.TryGetValue($"{VFXParameters.LineEnd}{meshes.Count}", out Transform? target)
        )
        {
            var mesh = clip.meshTemplate.Instantiate();
            mesh.Transform.Position = target.Position;
            mesh.SetActive(false);
            meshes.Add(mesh);
        }
    }

    public override void ProcessFrame()
    {
        for (var i = 0; i < meshes.Count; i++)
        {
            var progress = ProgressOf(i);
            meshes[i].SetActive(progress is > 0 and < 1);
            block.SetFloat(clip.animationPropertyId, 1 - clip.curve.Evaluate(progress));
            meshes[i].SetPropertyBlock(block);
        }
    }

    public override void OnGraphDestroyed()
    {
        foreach (var mesh in meshes)
            mesh.OrNull()?.SceneObject.Destroy();
        meshes.Clear();
    }

    float ProgressOf(int index)
    {
        if (meshes.Count == 1)
            return Progress;

        var place = index / (meshes.Count - 1f);
        return Maths.InverseLerp(
            clip.lineActivateDuration * place,
            (float)clip.Duration - clip.lineDeactivateDuration * (1 - place),
            (float)Time
        );
    }
}
