namespace Games.Quillmoor.Navigation;

public static class NavigationServiceExtensions
{
    public static bool IsAt(this INavigationService navigation, string path) =>
        navigation.GetCurrentHistoryState().URL?.AbsolutePath == path;

    /// <summary>Stores a parameter with the current entry, for when the player comes back to it.</summary>
    public static void KeepParameter(this INavigationService navigation, string parameter, object? value)
    {
        var entry = navigation.GetCurrentHistoryState();
        navigation.ReplaceState(entry.URL.AbsolutePath, new(entry.Parameters ?? []) { [parameter] = value });
    }
}
