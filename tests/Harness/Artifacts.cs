namespace QuillmoorGames.Velk.Harness;

/// <summary>The repository's folder for what tests leave behind to be looked at.</summary>
public static class Artifacts
{
    static readonly string Root = Path.Combine(FindRepository(), "artifacts");

    public static string PathOf(params string[] parts) => Path.Combine([Root, .. parts]);

    static string FindRepository()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Velk.slnx")))
                return folder.FullName;
        return AppContext.BaseDirectory;
    }
}
