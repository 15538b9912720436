namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Shows a 3D deck box in a flat image, by drawing it into a small texture with a camera of its own.</summary>
/// <param name="stage">Holds the camera and the box, apart from the canvas, whose masks and fades would spoil the picture.</param>
/// <param name="rtCamera">Looks at the box.</param>
/// <param name="meshRenderer">The box.</param>
public sealed class DeckBoxHelper(SceneObject stage, Camera rtCamera, MeshRenderer meshRenderer) : Component
{
    const int TextureSize = 256;

    public List<Material> materials = [];
    public RawImage? rtImage;
    public CameraUpdateMode cameraUpdateMode;

    RenderTexture? texture;

    /// <summary>When the box is drawn.</summary>
    public enum CameraUpdateMode
    {
        /// <summary>Once after each change.</summary>
        Snapshot,
        Always,
    }

    /// <summary>An index beyond the last material starts again from the first.</summary>
    public void SetMaterial(int index)
    {
        if (index < 0 || materials.Count == 0 || meshRenderer.SharedMaterial == materials[index % materials.Count])
            return;

        meshRenderer.SharedMaterial = materials[index % materials.Count];
        MakeNewSnapshot();
    }

    public void MakeNewSnapshot()
    {
        if (cameraUpdateMode != CameraUpdateMode.Snapshot || texture is null)
            return;

        stage.SetActive(true);
        rtCamera.Render();
        stage.SetActive(false);
    }

    protected override void OnEnabled()
    {
        if (texture is null)
        {
            rtCamera.TargetTexture = texture = new(TextureSize, TextureSize);
            rtImage?.Texture = texture;
            SceneObject.Scene?.Add(stage);
        }

        stage.SetActive(cameraUpdateMode == CameraUpdateMode.Always);
        MakeNewSnapshot();
    }

    protected override void OnDisabled() => stage.OrNull()?.SetActive(false);

    protected override void OnDestroyed()
    {
        stage.Destroy();
        texture?.Destroy();
    }
}
