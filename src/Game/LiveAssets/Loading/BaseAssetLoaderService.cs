/*
 * Turns an asset path and a kind of asset into a stream of loaded assets. Most public getters look
 * up the kind's location config and go through GetAsset, which hands the name formed from it to
 * the request container for that asset type. The constructor gives each container a resolver,
 * which asks the download service where the file lies, a load function for the path that comes
 * back and, where an asset owns a texture, a function that destroys both. Video paths skip the
 * containers, as nothing is loaded for them. Dispose ends all the containers together.
 */
namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>The loader of the game's own kinds of asset.</summary>
public sealed class AssetLoaderService(
    IBaseAssetLoaderOptions<AssetType> assetLoaderOptions,
    IAssetDownloadService assetDownloadService
) : BaseAssetLoaderService<AssetType>(assetLoaderOptions, assetDownloadService);

/// <summary>Loads each form of asset from wherever the download service says its newest copy lies.</summary>
public class BaseAssetLoaderService<T> : IBaseAssetLoaderService<T>, IDisposable
    where T : struct, Enum
{
    readonly IBaseAssetLoaderOptions<T> options;
    readonly IAssetDownloadService assetDownloadService;
    /// <summary>
    /// The containers are built in the constructor because their delegates are instance methods,
    /// which a field initializer cannot refer to.
    /// </summary>
    readonly AssetLoadRequestContainer<Material> materialTextureRequests;
    readonly AssetLoadRequestContainer<Sprite> spriteImageRequests;
    readonly AssetLoadRequestContainer<Mesh> meshRequests;
    readonly AssetLoadRequestContainer<Texture> textureRequests;
    readonly AssetLoadRequestContainer<TextAsset> textAssetRequests;
    readonly AssetLoadRequestContainer<BinaryFileAsset> binaryAssetRequests;

    public BaseAssetLoaderService(
        IBaseAssetLoaderOptions<T> assetLoaderOptions,
        IAssetDownloadService assetDownloadService
    )
    {
        options = assetLoaderOptions;
        this.assetDownloadService = assetDownloadService;
        // LoadMaterial loads a texture for this one material, so destroying the material alone
        // would leave that texture behind.
        materialTextureRequests = new(
            ResolveAssetPath,
            LoadMaterial,
            material => DestroyWith(material, material.MainTexture)
        );
        // Sprites resolve through ResolveNewVersions, so announcements with the Etags a, a and b
        // pass on two paths, not three. A file without an Etag counts as new at each announcement,
        // because its key is a fresh object that equals no other.
        spriteImageRequests = new(ResolveNewVersions, LoadSprite, sprite => DestroyWith(sprite, sprite.Texture));
        meshRequests = new(ResolveAssetPath, LoadMesh);
        textureRequests = new(ResolveAssetPath, LoadTexture);
        textAssetRequests = new(
            ResolveAssetPath,
            async load => new TextAsset(await Worker.Run(() => File.ReadAllText(load.AssetPath)))
        );
        binaryAssetRequests = new(
            ResolveAssetPath,
            async load => new BinaryFileAsset(await Worker.Run(() => File.ReadAllBytes(load.AssetPath)))
        );
    }

    /// <summary>Whether a picture is on its way from the device's storage.</summary>
    public bool IsLoading => spriteImageRequests.IsLoading || textureRequests.IsLoading;

    /// <summary>Gives a test of whether all the pictures have come that were asked for in this frame.</summary>
    public Func<bool> FollowNewestPictures()
    {
        // Both containers are asked now and not inside the returned test, which ties the test to
        // the frame of this call and not to the frame in which it is run.
        var (sprites, textures) = (spriteImageRequests.FollowNewest(), textureRequests.FollowNewest());
        return () => sprites() && textures();
    }

    /// <summary>Keeps every picture that is in use until disposed.</summary>
    public IDisposable KeepPictures() =>
        new CompositeDisposable(spriteImageRequests.KeepAll(), textureRequests.KeepAll());

    public IObservable<Sprite> GetSprite(IAssetPath assetPath, T type, out IObservable<float> progress) =>
        GetAsset(assetPath, options.GetSpriteConfig(type), spriteImageRequests, out progress);

    public IObservable<Texture> GetTexture(IAssetPath assetPath, T type, out IObservable<float> progress) =>
        GetAsset(assetPath, options.GetTextureConfig(type), textureRequests, out progress);

    public IObservable<Mesh> GetMesh(IAssetPath assetPath, T type) =>
        GetAsset(assetPath, options.GetMeshConfig(type), meshRequests, out _);

    public IObservable<TextAsset> GetTextAsset(IAssetPath assetPath, T type) =>
        GetAsset(assetPath, options.GetTextAssetConfig(type), textAssetRequests, out _);

    public IObservable<Material> GetTextureMaterial(IAssetPath assetPath, T type) =>
        GetAsset(assetPath, options.GetTextureMaterialConfig(type), materialTextureRequests, out _);

    public IObservable<BinaryFileAsset> GetBinaryFileAsset(IAssetPath assetPath, T type) =>
        GetAsset(assetPath, options.GetBinaryFileAssetConfig(type), binaryAssetRequests, out _);

    /// <summary>
    /// Follows the download service directly: each announcement of the file passes its path on,
    /// even if the path is the same as before.
    /// </summary>
    public IObservable<string?> GetVideoPath(IAssetPath assetPath, T type) =>
        ResolveAssetPath(assetPath.GetAssetPath(options.GetVideoConfig(type)));

    /// <summary>
    /// Only forms the name from the kind's config. It neither looks for the file nor starts a load.
    /// </summary>
    public string GetTexturePath(IAssetPath assetPath, T type) =>
        assetPath.GetAssetPath(options.GetTextureConfig(type));

    public string? GetTextureFormatString(T type) => options.GetTextureConfig(type)?.LocationFormat;

    public void Dispose()
    {
        // This class has no finalizer, but it is not sealed, and a subclass might add one.
        GC.SuppressFinalize(this);
        // A container added to this class has to be added here too, or it is not disposed with the
        // loader.
        new CompositeDisposable(
            spriteImageRequests,
            meshRequests,
            textureRequests,
            textAssetRequests,
            materialTextureRequests,
            binaryAssetRequests
        ).Dispose();
    }

    /// <summary>
    /// A kind without a config still makes a request, with no placeholder and a null config. The
    /// name then depends on what the asset path makes of null.
    /// </summary>
    static IObservable<TAsset> GetAsset<TAsset>(
        IAssetPath assetPath,
        AssetLocationConfig<T, TAsset>? config,
        AssetLoadRequestContainer<TAsset> requests,
        out IObservable<float> progress
    )
        where TAsset : class, IDestroyable =>
        requests.LoadAsset(assetPath.GetAssetPath(config), config?.DefaultValue, config, out progress);

    IObservable<string?> ResolveAssetPath(string assetId) => Locate(assetId).Select(file => file.FilePath);

    // Every deletion in the cache announces all files anew, and a screen full of sprites need not reload for it.
    IObservable<string?> ResolveNewVersions(string assetId) =>
        Locate(assetId)
            .DistinctUntilChanged(file => string.IsNullOrEmpty(file.Etag) ? new object() : file.Etag)
            .Select(file => file.FilePath);

    /// <summary>
    /// An empty name never reaches the download service. It is logged, and a single blank
    /// CachedFileInfo is published in place of an error, so the resolvers built on this need no
    /// case of their own.
    /// </summary>
    IObservable<CachedFileInfo> Locate(string assetId)
    {
        if (assetId.Length > 0)
            return assetDownloadService.GetCachedFileInfo(assetId);

        GameLogger.Error("Unable to resolve asset path. Invalid parameters.");
        return Observable.Return(new CachedFileInfo());
    }

    /// <summary>
    /// Shared by the texture, sprite and material containers, hence the type parameter.
    /// LoadTextureData logs its own failures and gives null, whether the file could not be read or
    /// not be decoded, and that null is the signal to ask the download service for a replacement.
    /// </summary>
    async Task<Texture?> LoadTexture<TAsset>(AssetLoadRequestContainer<TAsset>.LoadRequest load)
        where TAsset : class, IDestroyable
    {
        var texture = await TextureLoader.LoadTextureData(load.AssetPath, load.AssetId, load.Config);
        if (texture is null)
            assetDownloadService.Replace(load.AssetId);
        return texture;
    }

    /// <summary>
    /// Without a texture there is no sprite, and null goes back to the container. Otherwise the
    /// sprite owns the texture, and the two are destroyed together.
    /// </summary>
    async Task<Sprite?> LoadSprite(AssetLoadRequestContainer<Sprite>.LoadRequest load) =>
        await LoadTexture(load) is { } texture ? new Sprite(texture) : null;

    async Task<Material?> LoadMaterial(AssetLoadRequestContainer<Material>.LoadRequest load)
    {
        var texture = await LoadTexture(load);
        // The template is the kind's placeholder. A new material is made from it so that setting
        // the texture below does not change the placeholder itself.
        var material = load.DefaultAsset is { } template ? new Material(template) : new Material();
        material.MainTexture = texture;
        return material;
    }

    /// <summary>
    /// The importer reports bad numbers and indices by throwing, as file access does, so everything
    /// is caught here and becomes a log entry and null.
    /// </summary>
    static async Task<Mesh?> LoadMesh(AssetLoadRequestContainer<Mesh>.LoadRequest load)
    {
        try
        {
            // The files are right-handed, and the engine is not.
            return await ObjImporter.ImportFile(load.AssetPath, load.AssetId, flipX: true);
        }
        catch (Exception e)
        {
            GameLogger.Error($"Failed to load mesh. Error: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// The texture is passed in, and so read from the asset before either of them is destroyed.
    /// </summary>
    static void DestroyWith(IDestroyable asset, Texture? texture)
    {
        texture?.Destroy();
        asset.Destroy();
    }
}
