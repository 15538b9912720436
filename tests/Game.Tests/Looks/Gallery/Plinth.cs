/*
 * Sorts an exhibit into one of three settings, from what its root object carries, and adds it to
 * the engine. The camera and the full-screen flag remember the setting for Frame, and if neither
 * is set the exhibit sits on a page. Frame measures the exhibit as it stands, so it must be called
 * after the model is set and has settled. Dispose takes down all that was added.
 */
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>Puts a template where it can be seen: a canvas as it is, a rect on a page, anything else before a camera.</summary>
sealed class Plinth : IDisposable
{
    const float CropMargin = 24;

    static readonly Vector2 TileSize = new(480, 640);

    readonly SceneObject exhibit;
    readonly List<SceneObject> roots = [];
    readonly Camera? camera;
    readonly bool fillsScreen;

    public Plinth(TestEngine engine, ISceneNode view)
    {
        // The view may lie below the top of what its template built, so the whole tree is taken,
        // and switched on in case it was built hidden.
        exhibit = view.SceneObject.Transform.Root.SceneObject;
        exhibit.SetActive(true);
        var canvas = exhibit.GetComponent<Canvas>();
        // A canvas that only overrides its sorting can still sit on a page. One with a scaler
        // cannot, and is left to the cases below.
        if (
            exhibit.Transform is RectTransform rect
            && canvas is null or { Mode: RenderMode.Overlay, OverrideSorting: true }
            && exhibit.GetComponent<CanvasScaler>() is null
        )
        {
            roots.Add(Layer(Layers.Screen, Backdrop(), Portrait(Seat(rect))).SceneObject);
        }
        else if (exhibit.GetComponentsInChildren<Canvas>().Exists(found => found.Mode != RenderMode.World))
        {
            fillsScreen = true;
            roots.AddRange(Layer(Layers.Background, Backdrop()).SceneObject, exhibit);
        }
        else
        {
            // What remains is meshes and canvases in the world. The camera gets its place only in
            // Frame, since the model may change the exhibit's bounds.
            camera = new Camera
            {
                Depth = 1000,
                FieldOfView = 30,
                Background = Palette.Panel,
            };
            roots.AddRange(new SceneObject("Gallery camera", camera), exhibit);
        }

        roots.ForEach(root => engine.Add(root));
    }

    /// <summary>The part of the screen worth keeping, once the exhibit has its model.</summary>
    public Rect Frame()
    {
        var screen = new Rect(Vector2.Zero, Screen.Size);
        if (fillsScreen)
            return screen;

        Layout.Flush();
        if (camera is not null)
        {
            // Aim fits the exhibit to the width of the view, so a square as wide as the screen
            // holds it.
            Aim(camera);
            return Rect.Centred(screen.Centre, new Vector2(screen.Width));
        }

        // A rect that asks for no height is one that expects to be given its room.
        if (exhibit.RectTransform.Rect.Height < 1)
            exhibit.Size(TileSize.X, TileSize.Y);
        // Laid out once more, because a size given just above changes where the children lie.
        Layout.Flush();
        // Hit areas are not counted as drawn, so a generous one does not widen the picture.
        var drawn = exhibit
            .GetComponentsInChildren<Graphic>()
            .Where(graphic => graphic is not HitArea)
            .Select(graphic => graphic.RectTransform);
        // Meshes are not among the graphics, so the exhibit's own rect stands for them in the
        // union.
        var hasMeshes = exhibit.GetComponentInChildren<Renderer>() is not null;
        // An exhibit that draws nothing falls back to an empty rect in the middle, as Aggregate
        // would throw on an empty sequence.
        var areas = (hasMeshes ? drawn.Append(exhibit.RectTransform) : drawn)
            .Select(rect => rect.ScreenRect())
            .DefaultIfEmpty(Rect.Centred(screen.Centre, Vector2.Zero));
        // Cut to the screen after the margin is added, so that the crop never asks for pixels
        // outside it.
        return areas.Aggregate((all, part) => all.Union(part)).Inflate(CropMargin).Intersect(screen);
    }

    public void Dispose() => roots.ForEach(root => root.Destroy());

    static SceneObject Seat(RectTransform rect)
    {
        // A rect that has its own place goes into a plain box, so that no column or stack lays it
        // out anew.
        if (IsPlaced(rect))
            return Box(rect).Fill(new Padding(0, Space.Margin));

        return rect.GetComponentInChildren<ScrollView>() is { Vertical: true }
            ? Stack(rect).Pad(Space.Margin)
            : Column(rect).Pad(Space.Margin).Width(Sizes.ScreenWidth).At(Anchor.Centre);
    }

    /// <summary>It has anchors of its own, or a size that no layout element would keep.</summary>
    static bool IsPlaced(RectTransform rect) =>
        rect.GetComponent<LayoutElement>() is { } element ? element.IgnoreLayout : rect.AnchorMin == rect.AnchorMax;

    /// <summary>Looks down on what lies flat, and straight at anything else.</summary>
    void Aim(Camera eye)
    {
        // Two opposite corners of each box are enough, since only the least and greatest
        // coordinates are used.
        List<Vector3> points =
        [
            .. exhibit
                .GetComponentsInChildren<Renderer>()
                .SelectMany(renderer => new[] { renderer.Bounds.Min, renderer.Bounds.Max }),
        ];
        // Graphics know their size only in their own space, so their corners are taken into the
        // world to be compared with the meshes.
        foreach (var rect in exhibit.GetComponentsInChildren<Graphic>().Select(graphic => graphic.RectTransform))
            points.AddRange(rect.TransformPoint(rect.Rect.Min.WithZ(0)), rect.TransformPoint(rect.Rect.Max.WithZ(0)));
        // With nothing to look at, the camera looks at the origin; the aggregates below need at
        // least one point.
        if (points.Count == 0)
            points.Add(Vector3.Zero);

        var (min, max) = (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
        var size = max - min;
        // The longest side and a fifth more, never less than 1.2: a size of (2, 3, 0.5) gives 3.6.
        var across = MathF.Max(1, MathF.Max(size.X, MathF.Max(size.Y, size.Z))) * 1.2f;
        // The visible width grows evenly with distance. If 0.3 were visible at distance 1, a width
        // of 3.6 would need a distance of 12, and the far plane would lie at 48.
        var distance = across / eye.ViewSizeAt(1).X;
        eye.FarClip = 4 * distance;
        // Deeper than it is tall counts as lying flat. The rotation is set before the position,
        // which backs away along the new forward direction.
        eye.Transform.Rotation = size.Z > size.Y ? Quaternion.Euler(90, 0, 0) : Quaternion.Identity;
        eye.Transform.Position = (min + max) / 2 - eye.Transform.Forward * distance;
    }
}
