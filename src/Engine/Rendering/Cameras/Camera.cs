namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A view of the scene along its object's forward direction, drawn to the screen or into a texture.</summary>
public sealed partial class Camera : Component
{
    public const string MainTag = "MainCamera";
    public const int AllLayers = ~0;

    RenderSystem? system;

    /// <summary>The cameras that are active and enabled.</summary>
    public static IReadOnlyList<Camera> All => RenderSystem.Current.Cameras;

    /// <summary>The first enabled camera that carries <see cref="MainTag"/>.</summary>
    public static Camera? Main => RenderSystem.Current.Cameras.Find(static camera => camera.SceneObject.Tag == MainTag);

    public bool Orthographic { get; set; }

    /// <summary>Half the height of an orthographic view.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>The vertical angle of a perspective view, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float NearClip { get; set; } = 0.3f;
    public float FarClip { get; set; } = 1000;

    /// <summary>A bit for each object layer that is drawn.</summary>
    public int CullingMask { get; set; } = AllLayers;

    /// <summary>Base cameras are drawn from the lowest depth to the highest.</summary>
    public float Depth { get; set; }

    /// <summary>What a base camera fills its view with first; with none it draws over what is there.</summary>
    public Colour? Background { get; set; }

    /// <summary>An overlay camera is drawn only as a member of a base camera's stack.</summary>
    public bool IsOverlay { get; set; }

    /// <summary>The overlay cameras drawn after this one, the last on top.</summary>
    public List<Camera> Stack { get; } = [];

    public RenderTexture? TargetTexture { get; set; }

    /// <summary>The place among the cameras that draw to the screen, the topmost last; -1 when it is not one of them.</summary>
    public int DrawOrder => RenderSystem.Current.DrawOrderOf(this);

    public bool IsDrawing => DrawOrder >= 0;

    public bool Sees(int layer) => (CullingMask & (1 << layer)) != 0;

    /// <summary>Draws into the target texture now, even while the camera is disabled.</summary>
    public void Render() => RenderSystem.Current.DrawToTexture(this);

    protected override void OnEnabled() => (system = RenderSystem.Current).Cameras.Add(this);

    protected override void OnDisabled() => system?.Cameras.Remove(this);
}
