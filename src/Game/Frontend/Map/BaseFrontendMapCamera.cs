namespace QuillmoorGames.Velk.Game.Frontend.Map;

/// <summary>One of the map's camera rigs. Of those under one parent, one is active.</summary>
public abstract class BaseFrontendMapCamera : Component
{
    public CameraRig? Rig => field ??= this.GetComponent<CameraRig>();

    /// <summary>Kept in the rig's priority. None until a rig of this family has been chosen.</summary>
    public bool? Active
    {
        get => Rig is null or { Priority: 0 } ? null : Rig.Priority > 0;
        set => Rig?.Priority = value is { } active ? (active ? 1 : -1) : 0;
    }

    public void SetAsActive()
    {
        BaseFrontendMapCamera? previous = null;
        foreach (var sibling in Transform.Parent?.Children ?? [])
        {
            if (sibling.GetComponent<BaseFrontendMapCamera>() is not { Active: not false } other || other == this)
                continue;

            if (other.Active == true)
                previous = other;
            other.Active = false;
            other.OnSetInactive(this);
        }

        Active = true;
        OnSetActive(previous);
    }

    protected virtual void OnSetActive(BaseFrontendMapCamera? previous) { }

    protected virtual void OnSetInactive(BaseFrontendMapCamera next) { }
}
