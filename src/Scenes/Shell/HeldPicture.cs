using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Shows the screen as it was when this was activated, so that the next can be put together behind it.</summary>
/// <param name="image">Shows the picture.</param>
/// <param name="cover">Comes over it after a while, but leaves the tabs in sight if there are any.</param>
sealed class HeldPicture(RawImage image, RectTransform cover) : Component
{
    [Inject(Optional = true)]
    INavigationBarService? navigationBarService = null;

    protected override void OnEnabled()
    {
        image.Enabled = false;
        image.Texture = ScreenCapture.Capture();
        image.Enabled = true;
        navigationBarService?.IsShowing.Take(1).Subscribe(LeaveTabs);
    }

    protected override void OnDisabled()
    {
        image.Texture?.Destroy();
        image.Texture = null;
    }

    void LeaveTabs(bool showing) => cover.OffsetMin = new(0, showing ? Widgets.NavigationBarHeight : 0);
}
