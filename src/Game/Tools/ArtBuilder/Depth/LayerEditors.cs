namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>The sliders for the nearest and the farthest depth of one art layer.</summary>
public sealed class DepthEditor : Component
{
    public Slider depthLimitSliderX = null!;
    public Slider depthLimitSliderY = null!;
    public Label? depthLimitText;
    public Label? layerNameText;

    public string LayerName { get; set; } = "";
    public Vector2 DepthLimits => new(depthLimitSliderX.Value, depthLimitSliderY.Value);

    protected override void OnUpdate()
    {
        depthLimitText?.Text = $"( {DepthLimits.X:F2}, {DepthLimits.Y:F2} )";
        layerNameText?.Text = LayerName;
    }
}

/// <summary>The sliders for how much one art layer shines, and how deep the shine lies.</summary>
public sealed class ShineEditor : Component
{
    public Slider shineSlider = null!;
    public Slider shineDepthSlider = null!;
    public Label? shineValueText;
    public Label? shineDepthText;
    public Label? layerNameText;

    public string LayerName { get; set; } = "";
    public float Shine => shineSlider.Value;
    public float ShineDepth => shineDepthSlider.Value;

    protected override void OnUpdate()
    {
        shineValueText?.Text = $"( {Shine:F2} )";
        shineDepthText?.Text = $"( {ShineDepth:F2} )";
        layerNameText?.Text = LayerName;
    }
}
