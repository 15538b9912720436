using QuillmoorGames.Velk.Game.Cards;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Tells a card's art and frame how the card is tilted towards its viewer, and runs the light over its foil.</summary>
sealed class CardGleam(MeshRenderer frame, ImageLayerContainerViewModel? art) : Component
{
    const float SweepSpeed = 0.55f;
    const float Sensitivity = 1.8f;

    readonly PropertyBlock block = new();
    (Vector2 Tilt, float Sweep, int Layers) shown;

    protected override void OnLateUpdate()
    {
        var layers = art?.ActiveImageLayers ?? [];
        var isFoil = frame.SharedMaterial!.GetFloat(CardMaterials.ShimmerInput) > 0;
        var wanted = (art is null ? default : Tilt(), isFoil ? Time.Now * SweepSpeed : 0, layers.Count);
        if (wanted == shown)
            return;

        shown = wanted;
        Apply(frame);
        for (var i = 0; i < layers.Count; i++)
            Apply(layers[i].GetComponent<MeshRenderer>()!);
    }

    Vector2 Tilt()
    {
        var gaze = this.GetComponentInParent<Canvas>()?.EventCamera switch
        {
            null => Vector3.Forward,
            { Orthographic: true } camera => camera.Transform.Forward,
            var camera => (Transform.Position - camera.Transform.Position).Normalised,
        };

        // Looking along the card's right, one sees more of what lies behind it on that side, and less of what is in front.
        var tilt = new Vector2(Vector3.Dot(gaze, Transform.Right), Vector3.Dot(gaze, Transform.Up));
        return Vector2.Clamp(-tilt * Sensitivity, -Vector2.One, Vector2.One);
    }

    void Apply(MeshRenderer mesh)
    {
        mesh.GetPropertyBlock(block);
        block.SetVector(CardMaterials.TiltInput, shown.Tilt);
        block.SetFloat(CardMaterials.SweepInput, shown.Sweep);
        mesh.SetPropertyBlock(block);
    }
}
