using System.Text.Json;
using QuillmoorGames.Velk.LocalServer.Art;

namespace QuillmoorGames.Velk.LocalServer.Content.Assets;

/// <summary>Every file of the asset host, and the manifest that lists them.</summary>
public static class AssetLibrary
{
    const int FirstStage = 1;
    const int Never = -1;

    static readonly Dictionary<string, Asset> ByName = DataFiles
        .All()
        .Concat(Pictures.All())
        .ToDictionary(asset => asset.Name);

    public static byte[] Manifest { get; } =
        JsonSerializer.SerializeToUtf8Bytes(
            new
            {
                FileEntries = ByName.Values.ToDictionary(
                    asset => asset.Name,
                    asset => new
                    {
                        Etag = asset.EntityTag,
                        RequiredStage = asset.IsRequired ? FirstStage : Never,
                        asset.Size,
                        StaleTime = 0,
                        BackgroundPriority = Never,
                    }
                ),
            }
        );

    public static Asset? Find(string name) => ByName.GetValueOrDefault(name);
}
