using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Files;

/// <summary>Reads JSON files that a developer has picked.</summary>
public static class Utils
{
    /// <summary>The file's content as compact JSON. Its extension must be exactly the one given, dot included.</summary>
    public static async Task<string> GetDataFromJsonFile(string path, string extension)
    {
        if (Path.GetExtension(path) != extension)
            throw new NotSupportedException();

        return JToken.Parse(await File.ReadAllTextAsync(path).Tracked()).ToString(Formatting.None);
    }
}
