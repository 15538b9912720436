/*
 * Registers the navigation objects assigned to its public fields as ready instances, and leaves
 * the remaining services for the container to build. The fields declared without a real default
 * have to be assigned before Install runs. The popup settings and the bar config are not bound
 * themselves, but passed as arguments to the service that uses them.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;

namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>Binds the route table, the navigator and the services of the frontend's shell.</summary>
public sealed class NavigationInstaller : Component, IInstaller
{
    public SceneRouteMapping routes = null!;
    public NavigationCustomScheme customScheme = null!;
    public SceneNavigator sceneNavigator = null!;
    public LoadingSpinnerOverlay loadingSpinnerOverlay = null!;
    public PopupService.Settings popupSettings = null!;
    public NavigationBarConfig navigationBarConfig = new();

    public void Install(Bindings bindings)
    {
        bindings.Instance(routes);
        bindings.Instance(customScheme);
        bindings.Instance(sceneNavigator);
        bindings.Instance(loadingSpinnerOverlay);
        bindings.Single<BackgroundThreadPriorityService>();
        bindings.Single<PopupService>().WithArguments(popupSettings);
        // Transient, so consumers do not share one object as they do with the single bindings.
        bindings.Transient(typeof(ButtonRequests));
        bindings.Single<NavigationBarService>().WithArguments(navigationBarConfig).Eager();
        bindings.Single<FlyingObjectsService>().Eager();
    }
}
