using Games.Quillmoor.Navigation;

namespace QuillmoorGames.Velk.Game.Navigation;

/// <summary>The root of the game's URLs, and where going back from the first of them leads.</summary>
public sealed class NavigationCustomScheme : Component, INavigationCustomScheme
{
    public string baseUrl = "";
    public string? backupPath;

    public string GetBaseUrl() => baseUrl;

    public string? GetBackupPath() => backupPath;
}
