/*
 * Sizes and places root canvases, then draws a canvas by walking its transforms depth-first, so
 * later siblings cover earlier ones. CanvasSystem calls FitToScreen on the registered canvases
 * before drawing, and IsSeenBy tells whether a canvas belongs to a camera's pass or, for a null
 * camera, to the overlay pass. Draw hands over to DrawBranch, which reads each object through
 * CanvasNode and carries opacity and clipping down in the shared DrawContext. Inner canvases take
 * mode, camera and sorting from the canvas around them through Outer.
 */
namespace Games.Quillmoor.Engine.UI;

/// <summary>Where a root canvas is placed.</summary>
public enum RenderMode
{
    /// <summary>Over everything, with one world unit to a screen pixel.</summary>
    Overlay,

    /// <summary>Across the view of its camera, at a distance. Without a camera it is an overlay.</summary>
    Camera,

    /// <summary>Wherever its transform puts it.</summary>
    World,
}

/// <summary>Draws the graphics beneath it in hierarchy order. A canvas inside another follows it, unless it overrides sorting.</summary>
public sealed class Canvas : Component, IDrawable
{
    /// <summary>
    /// The structure version at which Outer was last looked up; a different version makes its
    /// cached answer stale.
    /// </summary>
    int outerFoundAt;

    /// <summary>As set on the root canvas.</summary>
    public RenderMode Mode
    {
        // A value set on an inner canvas is stored but stays unread until that canvas becomes a
        // root.
        get => IsRoot ? field : Root.Mode;
        set;
    }

    /// <summary>The camera that a camera canvas stands before, or that points at a world canvas.</summary>
    public Camera? WorldCamera
    {
        get => IsRoot ? field : Root.WorldCamera;
        set;
    }
    public float PlaneDistance { get; set; } = 100;
    public bool OverrideSorting { get; set; }
    public string SortingLayer
    {
        // Climbs to the nearest canvas that sorts itself. Outer cannot be null here, because a
        // canvas without one is a root and so sorts itself.
        get => SortsItself ? field : Outer!.SortingLayer;
        set;
    } = SortingLayers.Default;
    public int SortingOrder
    {
        get => SortsItself ? field : Outer!.SortingOrder;
        set;
    }

    /// <summary>Screen pixels to a canvas unit.</summary>
    public float ScaleFactor =>
        Root.GetComponent<CanvasScaler>() is { Enabled: true } scaler ? scaler.ScaleFor(Root.PixelSize) : 1;

    public bool IsRoot => Outer is null;
    public Canvas Root => Outer?.Root ?? this;
    /// <summary>
    /// A camera canvas whose camera is gone falls back to an overlay. Past this test a camera
    /// canvas therefore has a camera, which FitToScreen relies on.
    /// </summary>
    public bool IsOverlay => Mode == RenderMode.Overlay || (Mode == RenderMode.Camera && !WorldCamera.Exists());

    /// <summary>The camera through which this canvas meets the screen; none for an overlay.</summary>
    public Camera? EventCamera =>
        IsOverlay ? null
        : WorldCamera.Exists() ? WorldCamera
        : TopmostCamera();

    public Vector3 SortingPosition => Transform.Position;

    internal bool SortsItself => OverrideSorting || IsRoot;

    Canvas? Outer
    {
        get
        {
            // The search starts at the parent, or the canvas would find itself. Between structure
            // changes the parents are not climbed again.
            if (outerFoundAt != SceneObject.StructureVersion)
                field = IsAttached ? Transform.Parent?.GetComponentInParent<Canvas>() : null;
            outerFoundAt = SceneObject.StructureVersion;
            return field;
        }
    }

    Vector2 PixelSize => IsOverlay || !WorldCamera.Exists() ? Screen.Size : WorldCamera.PixelSize;

    /// <summary>False while this canvas or one around it is disabled.</summary>
    public bool IsShown => IsActiveAndEnabled && Outer is not { IsShown: false };

    /// <summary>
    /// A canvas that does not sort itself is refused, since the walk of the canvas around it
    /// already draws it.
    /// </summary>
    public bool IsSeenBy(Camera? camera) =>
        SortsItself
        && IsShown
        && (
            IsOverlay ? camera is null
            : Mode == RenderMode.Camera ? camera == WorldCamera
            : camera?.Sees(SceneObject.Layer) == true && camera.DistanceTo(Transform.Position) > 0
        );

    public void Draw(DrawContext context)
    {
        var opacity = context.Opacity;
        // Starts from the groups above this object only; DrawBranch applies the group on the
        // object itself, which would otherwise count twice.
        context.Opacity = CanvasGroup.AlphaOf(Transform.Parent);
        DrawBranch(Transform, context);
        context.Opacity = opacity;
    }

    /// <summary>Makes a root canvas cover the screen.</summary>
    internal void FitToScreen()
    {
        if (!IsRoot || Mode == RenderMode.World)
            return;

        var (pixels, scale) = (PixelSize, ScaleFactor);
        var rect = RectTransform;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f);
        // With the default scaler, a 2160 by 2880 screen gives ratios of 2 and 1.5 to 1080 by
        // 1920. The smaller is taken, so the canvas measures 1440 by 1920 units.
        rect.SizeDelta = pixels / scale;
        if (IsOverlay)
        {
            // The pivot is central, so half the pixel size puts the lower corner at the world's
            // origin.
            Place(new Vector3(pixels / 2, 0), Quaternion.Identity, scale);
            return;
        }

        var eye = WorldCamera!.Transform;
        // View height over pixel height is the world size of a pixel, and the scale turns that
        // into a canvas unit. A view 10 high on 2000 pixels at scale 2 gives 0.005 * 2 = 0.01.
        Place(
            eye.Position + eye.Forward * PlaneDistance,
            eye.Rotation,
            WorldCamera.ViewHeightAt(PlaneDistance) / pixels.Y * scale
        );
    }

    protected override void OnEnabled()
    {
        CanvasSystem.Current.Canvases.Add(this);
        FitToScreen();
    }

    protected override void OnDisabled() => CanvasSystem.Current.Canvases.Remove(this);

    void Place(Vector3 position, Quaternion rotation, float scale)
    {
        Transform.SetPositionAndRotation(position, rotation);
        Transform.LocalScale = new Vector3(scale);
    }

    Camera? TopmostCamera()
    {
        Camera? topmost = null;
        // Only a draw order above -1 can win, and on a tie the earlier camera stays.
        for (var i = 0; i < Camera.All.Count; i++)
            if (Camera.All[i].Sees(SceneObject.Layer) && Camera.All[i].DrawOrder > (topmost?.DrawOrder ?? -1))
                topmost = Camera.All[i];
        return topmost;
    }

    void DrawBranch(Transform node, DrawContext context)
    {
        var parts = new CanvasNode(node);
        // An inner canvas that overrides sorting gets a draw of its own. This canvas is exempt, or
        // one that overrides sorting would stop at its own root.
        if (parts.Canvas != this && parts.Canvas is { Enabled: false } or { OverrideSorting: true })
            return;

        var outerOpacity = context.Opacity;
        if (parts.Group is { } group)
            context.Opacity = group.IgnoreParentGroups ? group.Alpha : outerOpacity * group.Alpha;

        // Remembers where this branch's calls begin. They are drawn as if opaque, and FadeAsOne
        // later applies the held-back opacity to them together.
        var (opacity, first) = (context.Opacity, context.List.Calls.Length);
        var fadesAsOne = parts.Group is { FadesAsOne: true } && opacity is > 0 and < 1;
        if (fadesAsOne)
            context.Opacity = 1;

        // Zero opacity skips only this object's own drawing. Children are still walked, because a
        // group below may ignore its parents and be visible.
        if (parts.HasGraphic && context.Opacity > 0)
            DrawGraphics(node, context);
        if (context.Opacity > 0)
            parts.Renderer?.Draw(context);

        // Pushed after the object's own graphics, so the mask cuts only descendants. The transform
        // is set again because the clip rect is in this object's space.
        if (parts.Mask is not null)
        {
            context.SetTransform(node.LocalToWorld);
            context.PushClip(parts.Mask.ClipRect);
        }

        foreach (var child in node.ChildSpan)
            if (child.SceneObject.ActiveSelf)
                DrawBranch(child, context);

        // Tests the same snapshot as the push did, so the two stay paired.
        if (parts.Mask is not null)
            context.PopClip();
        if (fadesAsOne)
            context.FadeAsOne(first, opacity);
        // Siblings must start from the opacity that this branch was given.
        context.Opacity = outerOpacity;
    }

    static void DrawGraphics(Transform node, DrawContext context)
    {
        context.SetTransform(node.LocalToWorld);
        foreach (var component in node.SceneObject.ComponentSpan)
            if (component is Graphic { Enabled: true } graphic && (!graphic.HideBackFace || context.FacesCamera))
                graphic.Draw(context);
    }
}
