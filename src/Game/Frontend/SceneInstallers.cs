namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>The installer of a scene that takes every service from the entry scene, and binds none of its own.</summary>
public abstract class InheritingInstaller : Component, IInstaller
{
    public void Install(Bindings bindings) { }
}

/// <summary>The installer of the hub's scene.</summary>
public sealed class FrontendInstaller : InheritingInstaller;

/// <summary>The installer of the hub's group of screens.</summary>
public sealed class GroupInstaller : InheritingInstaller;

/// <summary>The installer of the navigation bar's scene.</summary>
public sealed class NavigationBarInstaller : InheritingInstaller;
