using Games.Quillmoor.Navigation;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Frees large meshes when the player leaves for a screen that has no use for them.</summary>
public sealed class AssetUnloaderLocationLoader : PassiveLocationLoader
{
    public List<MeshRenderer> meshRenderers = [];
    public IncludeType includeType = IncludeType.Exclude;
    public List<string> urls = [];

    /// <summary>Whether the listed routes are those that free the meshes, or those that keep them.</summary>
    public enum IncludeType
    {
        Include,
        Exclude,
    }

    public override Task NavigateAway(Uri url, Parameters? parameters, bool isPopup)
    {
        if (!isPopup && urls.Contains(url.AbsolutePath) == (includeType == IncludeType.Include))
            meshRenderers.ForEach(renderer => renderer.Mesh?.Destroy());
        return Task.CompletedTask;
    }
}
