namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>Reads the authored files of Content/Data and Art/Parts, which are embedded in the assembly.</summary>
public static class ContentFile
{
    public static T Read<T>(string name) => Json.Read<T>(ReadText(name));

    public static string ReadText(string name)
    {
        using var stream =
            typeof(ContentFile).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException("No such content file.", name);
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}
