namespace QuillmoorGames.Velk.Game.Files;

/// <summary>The places on this device where the game keeps its files.</summary>
public static class PersistentStore
{
    /// <summary>The folder in which the program is installed.</summary>
    public static string ApplicationPackage => AppContext.BaseDirectory;

    /// <summary>The read-only folder of files shipped with the program.</summary>
    public static string InternalStreamingAssets => Application.Current.Platform.ShippedPath;

    /// <summary>The player's own, writable folder.</summary>
    public static string InternalStorage => Application.Current.Platform.DataPath;
}
