/*
 * Walks the active objects of the loaded and persistent scenes into flat lists, then sorts and
 * draws from those for one camera at a time. Gather comes first, then Sort and Draw for each
 * camera: Sort orders indices into the gathered entries, and Draw follows them and reads the
 * opacities that Gather worked out. A rebuild in Gather puts the sorted indices out of date, so
 * Sort must run again before Draw.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Everything drawable in the active scenes, gathered once and then sorted and drawn for each camera.</summary>
sealed class DrawList
{
    const int None = -1;

    /// <summary>Things nearer to each other than a thousandth of a unit are drawn in the hierarchy's order.</summary>
    const float DepthSteps = 1000;

    /// <summary>
    /// In hierarchy order, parents before children. An index in here also serves as the name of a
    /// group.
    /// </summary>
    readonly List<Entry> entries = [];
    readonly List<(Component Mask, int Outer)> masks = [];
    readonly List<(IDrawFade Fade, int Outer)> fades = [];
    readonly List<float> opacities = [];
    readonly List<Sorted> sorted = [];
    readonly Dictionary<int, int> firstOfGroup = [];
    readonly ConditionalWeakTable<Component, Exception> failed = [];
    int gatheredAt;

    /// <summary>The sorting layer that is left out with all above it, or null to draw them all.</summary>
    public string? BelowLayer { get; set; }

    /// <summary>Most frames only move and fade what the last one had.</summary>
    public void Gather()
    {
        if (gatheredAt != SceneObject.StructureVersion)
            GatherAfresh();

        // Alphas are read again on every call. An outer fade stands before those inside it, so its
        // product is ready when they need it: 0.5 within 0.5 gives 0.25.
        opacities.Clear();
        foreach (var (fade, outer) in fades)
            opacities.Add(OpacityUnder(outer) * fade.Alpha);
    }

    public void Sort(Camera? camera)
    {
        sorted.Clear();
        var end = BelowLayer is null ? int.MaxValue : SortingLayers.IndexOf(BelowLayer);
        for (var i = 0; i < entries.Count; i++)
        {
            var (component, drawable, around) = entries[i];
            // A group goes in whatever the camera sees, since its members are tested one by one.
            // Only a group's entry has no drawable.
            if (component is SortingGroup group)
                Add(i, around.Group, group.SortingLayer, group.SortingOrder, group.Transform.Position);
            else if (drawable!.IsSeenBy(camera))
                Add(i, around.Group, drawable.SortingLayer, drawable.SortingOrder, drawable.SortingPosition);
        }

        CollectionsMarshal.AsSpan(sorted).Sort();
        firstOfGroup.Clear();
        for (var i = 0; i < sorted.Count; i++)
            firstOfGroup.TryAdd(sorted[i].Group, i);

        void Add(int entry, int group, string layer, int order, Vector3 position)
        {
            var layerIndex = SortingLayers.IndexOf(layer);
            // Only the top level is cut off here. The members of a group that is left out are
            // still sorted, but drawing never reaches them without the group's own entry.
            if (group == None && layerIndex >= end)
                return;

            var byDepth = group == None || entries[group].Component is SortingGroup { SortsByDepth: true };
            // Negated so that the farthest comes first: distances 5 and 2 give -5000 and -2000.
            // Distances 2.0001 and 2.0004 both give -2000 and fall back to the order of entries.
            var nearness = byDepth && camera is not null ? -MathF.Round(camera.DistanceTo(position) * DepthSteps) : 0;
            sorted.Add(new Sorted(group, layerIndex, order, nearness, entry));
        }
    }

    /// <summary>Draws what was last sorted: all of it, or only the renderers on some object layers.</summary>
    public void Draw(DrawContext context, int? rendererLayers = null) => DrawGroup(context, None, rendererLayers);

    void GatherAfresh()
    {
        gatheredAt = SceneObject.StructureVersion;
        entries.Clear();
        masks.Clear();
        fades.Clear();
        var scenes = Application.Current.Scenes;
        for (var i = 0; i < scenes.Loaded.Count; i++)
            Gather(scenes.Loaded[i]);
        Gather(scenes.Persistent);
    }

    void Gather(Scene scene)
    {
        for (var i = 0; i < scene.Roots.Count; i++)
            Gather(scene.Roots[i], new Surroundings(None, None, None));
    }

    void Gather(SceneObject sceneObject, Surroundings around)
    {
        if (!sceneObject.ActiveSelf)
            return;

        // The first component is the transform, and most objects have little else.
        var components = sceneObject.ComponentSpan[1..];
        // Scopes are entered before any drawable is listed, so a mask, fade or group also bears on
        // the components beside it, whatever their order.
        foreach (var component in components)
        {
            if (component.IsActiveAndEnabled && component is IDrawScope)
                around = Enter(component, around);
        }

        foreach (var component in components)
        {
            if (component.IsActiveAndEnabled && component is IDrawable drawable)
                entries.Add(new Entry(component, drawable, around));
        }

        foreach (var child in sceneObject.Transform.ChildSpan)
            Gather(child.SceneObject, around);
    }

    Surroundings Enter(Component component, Surroundings around)
    {
        switch (component)
        {
            case SortingGroup:
                // Listed under the group outside it, where it is sorted as a single item. Its own
                // index then becomes the group of what lies beneath.
                entries.Add(new Entry(component, null, around));
                return around with { Group = entries.Count - 1 };
            case IDrawMask:
                masks.Add((component, around.Mask));
                return around with { Mask = masks.Count - 1 };
            case IDrawFade fade:
                fades.Add((fade, around.Fade));
                return around with { Fade = fades.Count - 1 };
            default:
                return around;
        }
    }

    void DrawGroup(DrawContext context, int group, int? rendererLayers)
    {
        if (!firstOfGroup.TryGetValue(group, out var first))
            return;

        // Sorting puts a group's members side by side, so the run ends at the first entry of
        // another group.
        for (var i = first; i < sorted.Count && sorted[i].Group == group; i++)
        {
            var (component, _, around) = entries[sorted[i].Entry];
            if (component is SortingGroup)
                DrawGroup(context, sorted[i].Entry, rendererLayers);
            else if (rendererLayers is not { } mask || IsRendererOn(component, mask))
                DrawOne(context, component, around);
        }

        // The mask has a bit for each object layer: 5 takes layers 0 and 2. Drawables that are not
        // renderers are left out.
        static bool IsRendererOn(Component component, int mask) =>
            component is Renderer && (mask & (1 << component.SceneObject.Layer)) != 0;
    }

    void DrawOne(DrawContext context, Component component, Surroundings around)
    {
        // Noted because an exception skips the pops in DrawRenderer, which would leave its clips
        // on whatever is drawn next.
        var clip = context.List.CurrentClip;
        try
        {
            if (component is Renderer renderer)
                DrawRenderer(context, renderer, around);
            else
                ((IDrawable)component).Draw(context);
        }
        catch (Exception error)
        {
            // The rest of the screen is still drawn, and a fault that lasts is not reported sixty times a second.
            context.List.CurrentClip = clip;
            if (failed.TryAdd(component, error))
                EngineLog.Exception(error);
        }
        // Reached after a failure too, so that one renderer's fade does not carry over to the next
        // component.
        context.Opacity = 1;
    }

    void DrawRenderer(DrawContext context, Renderer renderer, Surroundings around)
    {
        var opacity = OpacityUnder(around.Fade);
        if (opacity <= 0)
            return;

        var clips = 0;
        // Goes from the nearest mask outwards, placing each rectangle by its own mask's transform,
        // and counts the clips so that as many are popped.
        for (var i = around.Mask; i != None; i = masks[i].Outer, clips++)
        {
            context.SetTransform(masks[i].Mask.Transform.LocalToWorld);
            context.PushClip(((IDrawMask)masks[i].Mask).ClipRect);
        }

        context.Opacity = opacity;
        renderer.Draw(context);
        for (; clips > 0; clips--)
            context.PopClip();
    }

    float OpacityUnder(int fade) => fade == None ? 1 : opacities[fade];

    /// <summary>The nearest of each above an object, by index.</summary>
    readonly record struct Surroundings(int Group, int Mask, int Fade);

    /// <summary>A drawable, or else a sorting group.</summary>
    readonly record struct Entry(Component Component, IDrawable? Drawable, Surroundings Around);

    /// <summary>
    /// The group must be compared first, since drawing relies on unbroken runs; None is -1, so the
    /// top level leads. The entry comes last and differs between any two, which settles ties that
    /// an unstable sort would leave open.
    /// </summary>
    readonly record struct Sorted(int Group, int Layer, int Order, float Nearness, int Entry) : IComparable<Sorted>
    {
        public int CompareTo(Sorted other) =>
            Group != other.Group ? Group.CompareTo(other.Group)
            : Layer != other.Layer ? Layer.CompareTo(other.Layer)
            : Order != other.Order ? Order.CompareTo(other.Order)
            : Nearness.CompareTo(other.Nearness) is not 0 and var nearer ? nearer
            : Entry.CompareTo(other.Entry);
    }
}
