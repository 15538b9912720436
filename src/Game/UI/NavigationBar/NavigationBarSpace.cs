using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.NavigationBar;

/// <summary>The room that a screen leaves for the navigation bar, which it reserves while it is enabled.</summary>
public sealed class NavigationBarSpace : Component
{
    /// <summary>Keeps the bar loaded without showing it or taking any room.</summary>
    public bool hidden;

    [Inject]
    INavigationBarService navigationBarService = null!;

    IDisposable? reservation;

    protected override void OnEnabled()
    {
        reservation = navigationBarService.UseNavigationBar(hidden);
        this.GetComponent<LayoutElement>()?.IgnoreLayout = hidden;
    }

    protected override void OnDisabled() => reservation?.Dispose();
}
