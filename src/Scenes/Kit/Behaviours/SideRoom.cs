namespace QuillmoorGames.Velk.Scenes;

/// <summary>
/// Arranges things by the room that the window has on either side of its portrait column, in canvas units: 0 in a tall window,
/// 1167 at 16:9. It does so when it is first seen, and again whenever the window is resized.
/// </summary>
sealed class SideRoom(Action<float> arrange) : Component
{
    Vector2 arrangedFor;

    public static float Now => At((float)Screen.Size.X / Screen.Size.Y);

    public static float At(float aspect) => MathF.Max(0, (Sizes.ScreenHeight * aspect - Sizes.ScreenWidth) / 2);

    protected override void OnEnabled() => Arrange();

    protected override void OnUpdate() => Arrange();

    void Arrange()
    {
        if (arrangedFor == Screen.Size)
            return;

        arrangedFor = Screen.Size;
        arrange(Now);
    }
}
