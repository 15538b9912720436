/*
 * Writes floatValue to a shader parameter on those active image layers of a card whose object
 * names start with the prefix. Apply runs on enabling and again whenever OnUpdate sees that
 * floatValue has changed. As a multiplier, the value scales what defaultValues recorded, which is
 * dropped on disabling.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.VFX.Scripts;

/// <summary>Drives one shader value on the art layers of a card that is being upgraded.</summary>
public sealed class UpgradeEffectShaderOverride : Component
{
    public CardBaseControllerViewModel? cardBaseParent;
    public string layerNamePrefix = "";
    public string shaderParameter = "";
    public float floatValue;

    /// <summary>Scales each layer's own value, rather than replacing it.</summary>
    public bool isMultiplier;

    float[] defaultValues = [];
    float lastFloatValue;

    protected override void OnEnabled() => Apply();

    protected override void OnUpdate()
    {
        if (floatValue != lastFloatValue)
            Apply();
    }

    protected override void OnDisabled() => defaultValues = [];

    void Apply()
    {
        lastFloatValue = floatValue;
        var layers = cardBaseParent?.CardBase?.ImageLayerContainerViewModel?.ActiveImageLayers ?? [];
        // Values are not recorded again while the layer count is unchanged, since the materials
        // now hold scaled ones: 2 scaled by 0.5 gives 1, and scaling that again would give 0.5.
        // Layers that don't match record 0, which keeps the indexes aligned.
        if (layers.Count != defaultValues.Length)
            defaultValues = [.. layers.Select(layer => MaterialOf(layer)?.GetFloat(shaderParameter) ?? 0)];

        for (var i = 0; i < layers.Count; i++)
            MaterialOf(layers[i])?.SetFloat(shaderParameter, isMultiplier ? defaultValues[i] * floatValue : floatValue);
    }

    Material? MaterialOf(ImageLayerViewModel layer) =>
        layer.SceneObject.Name.StartsWith(layerNamePrefix, StringComparison.Ordinal) ? layer.GetMaterial() : null;
}
