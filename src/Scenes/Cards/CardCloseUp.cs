/*
 * Moves a shader input of the card's image layers towards 1 while the name is hidden and towards 0
 * while it shows, and switches the frame along with the name. What was last applied is kept in
 * shown, so unchanged frames touch no renderer.
 */
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>A card without its name, as on the board, drops the empty banner and fills its frame with the figure.</summary>
sealed class CardCloseUp(CardBase card) : Component
{
    readonly PropertyBlock block = new();
    (float Amount, int Layers)? shown;

    protected override void OnDisabled() => shown = null;

    protected override void OnLateUpdate()
    {
        var isNamed = card.nameText!.SceneObject.ActiveSelf;
        var layers = card.ImageLayerContainerViewModel?.ActiveImageLayers ?? [];
        var target = isNamed ? 0 : 1;
        // After enabling, shown is null and the amount starts at its target, without a transition.
        var amount = Maths.MoveTowards(shown?.Amount ?? target, target, Time.Delta / Pace.Quick);
        if (shown == (amount, layers.Count))
            return;

        shown = (amount, layers.Count);
        card.frameObject!.SetActive(isNamed);
        foreach (var layer in layers)
        {
            var mesh = layer.GetComponent<MeshRenderer>()!;
            // Fetching the block first keeps inputs that others set, such as CardGleam's tilt.
            mesh.GetPropertyBlock(block);
            block.SetFloat(CardMaterials.CloseUpInput, amount);
            mesh.SetPropertyBlock(block);
        }
    }
}
