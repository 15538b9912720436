namespace Games.Quillmoor.Engine.Input;

/// <summary>Lets the pointer hit the colliders that the camera on its object sees.</summary>
public class PhysicsRaycaster : Raycaster
{
    readonly List<RaycastHit> hits = [];
    Camera? camera;

    /// <summary>The layers that take the pointer, one bit each.</summary>
    public int EventMask { get; set; } = Physics.AllLayers;

    public override Camera? EventCamera => camera ??= this.GetComponent<Camera>();

    public override void Raycast(PointerEvent pointer, List<PointerHit> results)
    {
        if (EventCamera is not { IsDrawing: true } eye)
            return;

        Physics.RaycastAll(eye.ScreenPointToRay(pointer.Position), hits, layerMask: eye.CullingMask & EventMask);
        foreach (var hit in hits)
            results.Add(
                new PointerHit(hit.Collider.SceneObject, this)
                {
                    WorldPosition = hit.Point,
                    WorldNormal = hit.Normal,
                    Distance = hit.Distance,
                    SortingLayer = SortingLayers.IndexOf(SortingLayers.Default),
                }
            );
    }
}
