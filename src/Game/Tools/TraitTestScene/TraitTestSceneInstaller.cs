/*
 * Binds the scene's match service under its interface and under its own type, so that the match
 * and the tools share one instance. When the scene starts, it looks up a MatchLocationLoader,
 * makes that loader's scene active and sends it to the match route in test mode. Without a loader
 * it logs an error and goes no further.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Navigation;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.TraitTestScene;

/// <summary>Puts the local match service in the place of the real one for the match in its scene, and starts that match.</summary>
public sealed class TraitTestSceneInstaller : Component, IInstaller
{
    public required TraitTestSceneMatchService traitTestSceneMatchService;

    [Inject]
    INavigationCustomScheme navigationCustomScheme = null!;

    public void Install(Bindings bindings) =>
        bindings.Instance(traitTestSceneMatchService).As<IMatchService>().As<TraitTestSceneMatchService>();

    protected override void OnStart()
    {
        if (Application.Current.Scenes.FindAll<MatchLocationLoader>() is not [var loader, ..])
        {
            GameLogger.Error("Missing MatchLocationLoader!");
            return;
        }

        Application.Current.Scenes.Active = loader.SceneObject.Scene!;
        var route = new Uri(new Uri(navigationCustomScheme.GetBaseUrl()), Routes.Match);
        // Nothing waits for the navigation, so a failure shows up only in the log.
        loader.NavigateTo(route, new Parameters { [NavigationParams.TestMode] = true }).Forget(GameLogger.Exception);
    }
}
