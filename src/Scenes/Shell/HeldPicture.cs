using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Shows the screen as it was when this was activated, so that the next can be put together behind it.</summary>
/// <param name="image">Shows the picture.</param>
/// <param name="frame">Clips the picture, so that tabs which stay are seen themselves, and answer a press at once.</param>
sealed class HeldPicture(RawImage image, RectTransform frame) : Component
{
    [Inject(Optional = true)]
    INavigationBarService? navigationBarService = null;

    readonly SerialDisposable tabs = new();

    protected override void OnEnabled()
    {
        // Neither the last picture nor what will come over this one belongs to it.
        var everything = this.GetOrAdd<CanvasGroup>();
        everything.Alpha = 0;
        image.Texture = ScreenCapture.Capture();
        everything.Alpha = 1;

        // Tabs that go leave the next screen in sight, and those that come belong to it.
        tabs.Disposable = navigationBarService
            ?.IsShowing.Scan(AreTabsInSight(), (stayed, showing) => stayed && showing)
            .Subscribe(LeaveTabs);
    }

    protected override void OnDisabled()
    {
        tabs.Disposable = null;
        image.Texture?.Destroy();
        image.Texture = null;
    }

    /// <summary>A dialog or a preview may have covered them.</summary>
    bool AreTabsInSight()
    {
        var self = frame.GetOrAdd<CanvasGroup>();
        self.BlocksRaycasts = false;
        var front = EventSystem.Current.Raycast(new Vector2(Screen.Width / 2f, 1)).Object;
        self.BlocksRaycasts = true;
        return front?.Scene?.Name == NavigationBarService.SceneName;
    }

    void LeaveTabs(bool showing)
    {
        var height = showing ? Widgets.NavigationBarHeight : 0;
        frame.OffsetMin = new(0, height);
        image.RectTransform.OffsetMin = new(0, -height);
    }
}
