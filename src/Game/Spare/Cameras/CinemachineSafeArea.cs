namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Keeps a rig's framed group inside the part of the screen that the safe area leaves free.</summary>
public sealed class CinemachineSafeArea : Component
{
    public bool supportTop = true;
    public bool supportBottom = true;
    public GroupFraming? cinemachineGroupFraming;

    /// <summary>Frames the group within a safe area of a screen, both in pixels.</summary>
    public void Fit(Rect safeArea, Vector2 screen)
    {
        if (!cinemachineGroupFraming.Exists())
            return;

        var bottom = supportBottom ? safeArea.YMin : 0;
        var top = supportTop ? safeArea.YMax : screen.Y;
        cinemachineGroupFraming.FramingSize = (top - bottom) / screen.Y;
        cinemachineGroupFraming.CentreOffset =
            new Vector2(safeArea.Centre.X, (bottom + top) / 2) / (screen / 2) - Vector2.One;
    }

    protected override void OnEnabled() => cinemachineGroupFraming ??= this.GetComponent<GroupFraming>();

    protected override void OnUpdate() => Fit(Screen.SafeArea, Screen.Size);
}
