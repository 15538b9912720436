namespace Games.Quillmoor.Engine.Input;

/// <summary>Finds what lies under a pointer. While enabled it takes part in every pointer event.</summary>
public abstract class Raycaster : Component
{
    public virtual Camera? EventCamera => null;

    /// <summary>Hits of a higher priority come first, whatever is drawn in front.</summary>
    public virtual int Priority => 0;

    /// <summary>Appends everything under the pointer, in any order.</summary>
    public abstract void Raycast(PointerEvent pointer, List<PointerHit> results);

    protected override void OnEnabled() => EventSystem.Current.Raycasters.Add(this);

    protected override void OnDisabled() => EventSystem.Current.Raycasters.Remove(this);
}
