using QuillmoorGames.Velk.Game.Files;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>The copies that are shipped with the program, which need no download while they are current.</summary>
public sealed class WebRequestAssetCache(string cachePath, IJSONService jsonService) : AssetCache(cachePath)
{
    public override void Initialise()
    {
        try
        {
            ReadManifest(jsonService);
        }
        catch (Exception e)
        {
            GameLogger.Info($"Failed to load package cache manifest. Error: {e.Message}");
        }
    }
}
