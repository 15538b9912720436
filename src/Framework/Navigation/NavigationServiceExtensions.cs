namespace Games.Quillmoor.Navigation;

public static class NavigationServiceExtensions
{
    public static bool IsAt(this INavigationService navigation, string path) =>
        navigation.GetCurrentHistoryState().URL?.AbsolutePath == path;

    /// <summary>Opens what the player has chosen. A second press may come before it shows, and does not open it again.</summary>
    public static void Open(this INavigationService navigation, string path, Parameters? parameters = null)
    {
        if (!navigation.IsAt(path))
            navigation.PushState(path, parameters);
    }

    /// <summary>Stores a parameter with the current entry, for when the player comes back to it.</summary>
    public static void KeepParameter(this INavigationService navigation, string parameter, object? value)
    {
        var entry = navigation.GetCurrentHistoryState();
        navigation.ReplaceState(entry.URL.AbsolutePath, new(entry.Parameters ?? []) { [parameter] = value });
    }
}
