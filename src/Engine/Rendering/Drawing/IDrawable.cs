namespace Games.Quillmoor.Engine.Rendering;

/// <summary>A component that cameras collect from the active scenes, sort and draw.</summary>
public interface IDrawable
{
    /// <summary>The name of one of the <see cref="SortingLayers"/>.</summary>
    string SortingLayer { get; }

    int SortingOrder { get; }

    /// <summary>The world point whose distance from the camera settles equal layers and orders.</summary>
    Vector3 SortingPosition { get; }

    /// <summary>Whether this camera draws it. No camera means the overlay pass, in screen pixels, after all cameras.</summary>
    bool IsSeenBy(Camera? camera);

    void Draw(DrawContext context);
}

/// <summary>A component that bears on all the renderers beneath it.</summary>
public interface IDrawScope;

/// <summary>A component that cuts the renderers beneath it to its rectangle.</summary>
public interface IDrawMask : IDrawScope
{
    /// <summary>The visible area, in the component's local space.</summary>
    Rect ClipRect { get; }
}

/// <summary>A component that fades the renderers beneath it.</summary>
public interface IDrawFade : IDrawScope
{
    float Alpha { get; }
}
