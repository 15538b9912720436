namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>Reads the authored files of Content/Data, which are embedded in the assembly.</summary>
public static class ContentFile
{
    public static T Read<T>(string name)
    {
        using var stream =
            typeof(ContentFile).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException("No such content file.", name);
        using var reader = new StreamReader(stream);
        return Json.Read<T>(reader.ReadToEnd());
    }
}
