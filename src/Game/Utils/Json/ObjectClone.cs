using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Deep copies of records.</summary>
public static class SystemExtension
{
    /// <summary>Copies by way of JSON: only what the JSON form carries survives, and shared parts become separate.</summary>
    [return: NotNullIfNotNull(nameof(source))]
    public static T? Clone<T>(this T? source) =>
        source is null ? default : JsonConvert.DeserializeObject<T>(JsonConvert.SerializeObject(source))!;
}
