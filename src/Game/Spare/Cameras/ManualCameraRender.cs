namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Draws its camera by hand, at a low fixed rate.</summary>
public sealed class ManualCameraRender : Component
{
    public float fps = 20;

    Camera? camera;
    float elapsed;

    protected override void OnStart()
    {
        camera = this.GetComponent<Camera>();
        camera?.Enabled = false;
    }

    protected override void OnUpdate()
    {
        elapsed += Time.Delta;
        if (elapsed <= 1 / fps)
            return;

        elapsed = 0;
        camera?.Render();
    }
}
