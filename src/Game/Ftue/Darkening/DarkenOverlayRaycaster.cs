namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Has the darkening take the pointer, except over a collider that has been lifted onto its layer.</summary>
public sealed class DarkenOverlayRaycaster : GraphicRaycaster
{
    public override void Raycast(PointerEvent pointer, List<PointerHit> results)
    {
        if (!IsOverLiftedCollider(pointer.Position))
            base.Raycast(pointer, results);
    }

    bool IsOverLiftedCollider(Vector2 position) =>
        EventCamera is { } camera
        && Physics.Raycast(camera.ScreenPointToRay(position), out _, layerMask: 1 << SceneObject.Layer);
}
