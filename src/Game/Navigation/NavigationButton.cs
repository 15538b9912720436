/*
 * Subscribes to the Button on the same object and turns each press into a call to the navigation
 * service, where back takes precedence over url and popup only adds a parameter; presses made
 * while the navigator is busy are dropped, not queued.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>Navigates when the button on its object is pressed, unless a navigation is under way.</summary>
public sealed class NavigationButton : Component
{
    public string url = "";
    public bool popup;
    public bool back;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    protected override void OnStart() =>
        this.GetComponent<Button>()?.Clicked.Where(_ => !sceneNavigator.IsBusy).Subscribe(_ => Navigate()).AddTo(this);

    void Navigate()
    {
        if (back)
            navigationService.Back();
        else
            navigationService.PushState(url, popup ? new() { [Consts.NavigationParams.IsPopup] = true } : null);
    }
}
