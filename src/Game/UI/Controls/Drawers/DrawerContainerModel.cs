namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The three states in which a drawer comes to rest.</summary>
public enum DrawerVisibility
{
    Hidden,
    Visible,
    Expanded,
}

/// <summary>What is asked of a drawer. A wish that is left unset keeps the drawer as it is.</summary>
public class DrawerContainerModel
{
    public bool? Show { get; set; }
    public bool? Expanded { get; set; }
    public int? ItemCount { get; set; }
    public Action<DrawerVisibility>? OnVisibilityChanged { get; set; }
    public Action? OnCloseRequested { get; set; }
}
