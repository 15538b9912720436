namespace QuillmoorGames.Velk.Scenes;

/// <summary>Shows the screen as it was when this was activated, so that the next can be put together behind it.</summary>
sealed class HeldPicture(RawImage image) : Component
{
    protected override void OnEnabled()
    {
        image.Enabled = false;
        image.Texture = ScreenCapture.Capture();
        image.Enabled = true;
    }

    protected override void OnDisabled()
    {
        image.Texture?.Destroy();
        image.Texture = null;
    }
}
