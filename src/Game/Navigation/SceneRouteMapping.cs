using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Attributes;

namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>Finds the scene that a URL opens.</summary>
public interface ISceneSelector
{
    /// <summary>The first route that matches, with the values it captured; the fallback when none does.</summary>
    SceneRouteInfo GetRouteInfoForURL(Uri url, out Parameters? parameters);
    void AddRoute(string url, string scene);
    void RemoveRoute(string url, string scene);
}

/// <summary>A URL pattern and the scene that it opens.</summary>
public sealed class SceneRouteInfo(
    string url,
    string scene,
    SceneRouteInfo.RouteType type = SceneRouteInfo.RouteType.Scene
)
{
    public enum RouteType
    {
        Scene,
    }

    public RouteType Type => type;
    public string Url => url;
    public string Scene => scene;
    public NavigationPath NavigationPath => field ??= new(url);
}

/// <summary>The route table. Authored routes are tried in order, then those added at run time.</summary>
public sealed class SceneRouteMapping(string fallBackScene, IReadOnlyList<SceneRouteInfo> routes) : ISceneSelector
{
    readonly List<SceneRouteInfo> additional = [];

    [SceneRouteInfoArray]
    public IReadOnlyList<SceneRouteInfo> Routes => routes;

    public SceneRouteInfo GetRouteInfoForURL(Uri url, out Parameters? parameters)
    {
        foreach (var route in routes.Concat(additional))
        {
            if (route.NavigationPath.Match(url, out parameters))
                return route;
        }

        GameLogger.ErrorFormat("Scene {0} missing, using fallback {1}", url.AbsolutePath, fallBackScene);
        parameters = null;
        return new("", fallBackScene);
    }

    public void AddRoute(string url, string scene) => additional.Add(new(url, scene));

    public void RemoveRoute(string url, string scene)
    {
        if (additional.Find(route => route.Url == url && route.Scene == scene) is { } added)
            additional.Remove(added);
    }
}
