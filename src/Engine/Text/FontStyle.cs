namespace Games.Quillmoor.Engine.Text;

/// <summary>The finish of lettering: a tint, an outline and a shadow or glow. Lengths are in ems.</summary>
public sealed record FontStyle
{
    public Colour Face { get; init; } = Colour.White;

    /// <summary>Takes the place of all colours that tags give, for a ground on which those could not be read.</summary>
    public Colour? Accent { get; init; }
    public Colour Outline { get; init; } = Colour.Black;
    public float OutlineWidth { get; init; }
    public Colour Shadow { get; init; } = Colour.Clear;
    public Vector2 ShadowOffset { get; init; } = new(0, -0.05f);
    public float ShadowSoftness { get; init; }
}
