/*
 * Makes a depth picture and two editors for each art layer of the shown card, and carries the
 * slider values to the materials on every update. UpdateDepthTester discards the former set and
 * builds a new one from the layers' materials. OnUpdate then compares the sliders with each copy's
 * material, which serves as the memory of what was last applied, and writes differences to both
 * copy and layer. Inputs that really change a layer go out through Tuned, for a listener to store,
 * as the tester itself writes to materials alone.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>Gives each art layer of a card a picture of its depth, and sliders that tune its depth and shine as it is watched.</summary>
public sealed class DepthTester : Component
{
    public const string DepthEnabled = "_DepthEnabled";
    public const string DepthLimits = "_DepthLimits";
    public const string DepthMap = "_DepthMap";
    public const string Picture = "_Image";
    public const string SpecularAmount = "_SpecularAmount";
    public const string SpecularDepth = "_SpecularDepth";

    /// <summary>
    /// Compared with squared distances, so 1e-10 stands for a distance of 0.00001.
    /// </summary>
    const float SquaredTolerance = 1e-10f;

    public required FullCardViewModel fullCard;
    public ITemplate<MeshRenderer>? depthTestBase;
    public required ITemplate<DepthEditor> depthEditorBase;
    public required ITemplate<ShineEditor> shineEditorBase;
    public required SceneObject depthTesterParent;
    public required SceneObject depthEditorParent;
    public required SceneObject shineEditorParent;
    public required SceneObject guideTemplate;
    public required SceneObject paletteParent;

    /// <summary>One for each card level, level 1 first.</summary>
    public List<SceneObject> guides = [];
    public Label? levelText;

    readonly List<TunedLayer> layers = [];
    readonly Subject<(string Layer, MaterialPropertySerialization Input)> tuned = new();

    /// <summary>Each input that a slider has given a layer, by the layer's name.</summary>
    public IObservable<(string Layer, MaterialPropertySerialization Input)> Tuned => tuned;

    /// <summary>
    /// Without a model the level is 0, which makes the guide's index -1 and the guide null, so Flip
    /// does nothing. Level 1 gives the first guide.
    /// </summary>
    int ShownLevel => fullCard.Model?.CardLevel ?? 0;
    SceneObject? ShownGuide => guides.ElementAtOrDefault(ShownLevel - 1);

    /// <summary>Makes the copies and the editors anew, for the card as it is drawn now.</summary>
    public void UpdateDepthTester()
    {
        layers.Clear();
        // ToList takes a snapshot, so destroying a child cannot disturb the loop over its
        // siblings.
        foreach (var parent in new[] { depthTesterParent, depthEditorParent, shineEditorParent })
            parent.Transform.Children.ToList().ForEach(child => child.SceneObject.Destroy());
        levelText?.Text = $"Level: {ShownLevel}";

        if (depthTestBase is null || fullCard.GetCardBase()?.ImageLayerContainerViewModel is not { } container)
        {
            GameLogger.Debug("Missing depthTestBase, cardBaseParent or container.");
            return;
        }

        foreach (var (index, layer) in container.GetComponentsInChildren<MeshRenderer>().Index())
            layers.Add(Tune(layer, index, depthTestBase.Instantiate(depthTesterParent)));
    }

    public void ToggleGuide()
    {
        // The level may have changed since a guide was last shown, so the guides of other levels
        // are put away first.
        HideOtherGuides();
        Flip(ShownGuide);
    }

    public void ToggleGuideTemplate() => Flip(guideTemplate);

    public void ToggleDepthTester() => Flip(depthTesterParent);

    public void ToggleDepthEditor() => Flip(depthEditorParent);

    public void ToggleShineEditor() => Flip(shineEditorParent);

    public void TogglePalette() => Flip(paletteParent);

    protected override void OnUpdate()
    {
        // Drawing the card again can destroy renderers that the set still holds. The set is
        // rebuilt before the sliders are applied, or they would write to a destroyed layer.
        if (layers.Exists(tuned => tuned.Layer.IsDestroyed))
        {
            HideOtherGuides();
            UpdateDepthTester();
        }

        // ApplySliders runs lazily, so this loop is what makes it write. A listener must not call
        // UpdateDepthTester from here, since that clears the list being looped over.
        foreach (var layer in layers)
        foreach (var input in layer.ApplySliders())
            tuned.OnNext((layer.Layer.SceneObject.Name, input));
    }

    static void Flip(SceneObject? item) => item?.SetActive(!item.ActiveSelf);

    void HideOtherGuides()
    {
        foreach (var guide in guides.Where(guide => guide != ShownGuide))
            guide.SetActive(false);
    }

    TunedLayer Tune(MeshRenderer layer, int index, MeshRenderer copy)
    {
        var (material, name) = (layer.Material, layer.SceneObject.Name);
        var (limits, depthEnabled) = (material.GetVector(DepthLimits), material.GetFloat(DepthEnabled));
        // A layer called "CardName" counts as flat even with depth enabled. Its copy and depth
        // editor are still made but left inactive, so ApplySliders can treat all layers alike.
        var hasDepth = depthEnabled >= 1 && !name.Contains("name", StringComparison.OrdinalIgnoreCase);
        GameLogger.Debug($"Adding depthTester to {name} at index {index} with depthEnabled: {depthEnabled}");

        copy.Material.With(DepthLimits, limits * 2)
            .With(DepthMap, material.GetTexture(DepthMap))
            .With(Picture, material.GetTexture(Picture));
        copy.SortingOrder = index;
        copy.SetActive(hasDepth);

        var depth = depthEditorBase.Instantiate(depthEditorParent);
        (depth.LayerName, depth.depthLimitSliderX.Value, depth.depthLimitSliderY.Value) = (name, limits.X, limits.Y);
        depth.GetComponent<Image>()?.Colour = Colour.Black.WithAlpha(index % 2 == 0 ? 0.3f : 0.5f);
        depth.SetActive(hasDepth);

        var shine = shineEditorBase.Instantiate(shineEditorParent);
        shine.LayerName = name;
        shine.shineSlider.Value = material.GetFloat(SpecularAmount);
        shine.shineDepthSlider.Value = material.GetFloat(SpecularDepth);
        return new(layer, copy, depth, shine);
    }

    sealed record TunedLayer(MeshRenderer Layer, MeshRenderer Copy, DepthEditor Depth, ShineEditor Shine)
    {
        /// <summary>Gives the inputs that changed.</summary>
        public IEnumerable<MaterialPropertySerialization> ApplySliders()
        {
            var limits = new Vector4(Depth.DepthLimits, 0, 0);
            // For example, a layer at (0.1, 0.3) gets a copy at (0.2, 0.6). On the first pass the
            // sliders differ from the copy, so it is set to (0.1, 0.3), but the layer already had
            // that and nothing is reported.
            if (Vector4.DistanceSquared(Copy.Material.GetVector(DepthLimits), limits) >= SquaredTolerance)
            {
                Copy.Material.SetVector(DepthLimits, limits);
                var former = Layer.Material.GetVector(DepthLimits);
                Layer.Material.SetVector(DepthLimits, limits);

                // The copy starts with other limits than the layer's.
                if (Vector2.DistanceSquared(new(former.X, former.Y), Depth.DepthLimits) >= SquaredTolerance)
                    yield return new(DepthLimits, limits);
            }

            if (Apply(SpecularAmount, Shine.Shine))
                yield return new(SpecularAmount, Shine.Shine);
            if (Apply(SpecularDepth, Shine.ShineDepth))
                yield return new(SpecularDepth, Shine.ShineDepth);
        }

        bool Apply(string input, float value)
        {
            if (Copy.Material.GetFloat(input) == value)
                return false;

            Copy.Material.SetFloat(input, value);
            // Must be read before the write, after which the two would match. A new copy may
            // differ from the slider while the layer does not; that brings the copy into line and
            // reports no change.
            var changes = Layer.Material.GetFloat(input) != value;
            Layer.Material.SetFloat(input, value);
            return changes;
        }
    }
}
