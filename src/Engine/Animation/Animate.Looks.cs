namespace Games.Quillmoor.Engine.Animation;

public static partial class Animate
{
    /// <summary>The colour of the object's graphic or sprite, or else of its renderer's own material.</summary>
    public static AnimatedProperty<Colour> Tint { get; } = new(GetTint, SetTint);

    /// <summary>The opacity of a rectangle and all under it, through a canvas group; elsewhere, the alpha of the tint.</summary>
    public static AnimatedProperty<float> Alpha { get; } =
        new(
            o => o.Transform is RectTransform ? o.GetComponent<CanvasGroup>()?.Alpha ?? 1 : GetTint(o).A,
            (o, value) =>
            {
                if (o.Transform is RectTransform)
                    o.GetOrAdd<CanvasGroup>().Alpha = value;
                else
                    SetTint(o, GetTint(o).WithAlpha(value));
            }
        );

    /// <summary>A named input of the renderer's own material.</summary>
    public static AnimatedProperty<float> MaterialFloat(string name) =>
        Property<Renderer, float>(
            renderer => renderer.Material.GetFloat(name),
            (renderer, value) => renderer.Material.SetFloat(name, value)
        );

    static Colour GetTint(SceneObject target) =>
        target.GetComponent<Graphic>()?.Colour
        ?? target.GetComponent<SpriteRenderer>()?.Colour
        ?? target.GetComponent<Renderer>()?.Material.Colour
        ?? Colour.White;

    static void SetTint(SceneObject target, Colour colour)
    {
        if (target.GetComponent<Graphic>() is { } graphic)
            graphic.Colour = colour;
        else if (target.GetComponent<SpriteRenderer>() is { } sprite)
            sprite.Colour = colour;
        else
            target.GetComponent<Renderer>()?.Material.Colour = colour;
    }
}
