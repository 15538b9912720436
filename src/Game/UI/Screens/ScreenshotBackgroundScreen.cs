namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A picture of the screen that a dialog covers.</summary>
public sealed class ScreenshotBackgroundScreenModel
{
    public Texture? Screenshot { get; init; }
}

/// <summary>Shows the covered screen's picture behind a dialog.</summary>
public sealed class ScreenshotBackgroundScreenViewModel : ViewModel<ScreenshotBackgroundScreenModel>
{
    public RawImage? rawImage;

    public void SetRawImageTexture(Texture? texture)
    {
        rawImage?.Texture = texture;
        rawImage?.Enabled = texture is not null;
    }

    protected override void OnModelChanged(ScreenshotBackgroundScreenModel model) =>
        SetRawImageTexture(model.Screenshot);
}
