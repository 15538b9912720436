/*
 * Turns the description of one picture layer into a material on the object's graphic or mesh. A
 * model change leads to Load only when the name, material id or settings differ from the layer
 * already shown. Load puts on the mapped source material, makes a copy of it, writes the plain
 * values into the copy and asks the asset loader for the textures. The copy goes on once every
 * requested texture is there, or at once when there are none. This object owns the copy, and
 * textureLoads must be cleared before the copy is destroyed.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>A downloaded texture, and the shader input that it is for.</summary>
public readonly record struct LoadedTexture(string Name, Texture? Texture);

/// <summary>Draws one layer on the graphic or mesh of its object, with a material of its own once all its textures have come.</summary>
public sealed class ImageLayerViewModel : ViewModel<ImageLayerModel>
{
    const float LayerGap = 0.00001f;

    // A setting without a value is legal in a layer, but its own equality refuses it.
    static readonly EqualityComparer<MaterialPropertySerialization> SameSetting =
        EqualityComparer<MaterialPropertySerialization>.Create(
            (left, right) =>
                left.Type is > MaterialPropertyType.None and <= MaterialPropertyType.Texture
                    ? left == right
                    : (left.Type, left.Name) == (right.Type, right.Name)
        );

    public IdToMaterialMapping materialMapping = null!;

    /// <summary>
    /// Assigning a new subscription disposes the one before it, so a texture that arrives late for
    /// an earlier layer cannot be set on its destroyed material.
    /// </summary>
    readonly SerialDisposable textureLoads = new();
    readonly BehaviorSubject<IReadOnlyList<IObservable<float>>> downloads = new([]);

    [Inject]
    IBaseAssetLoaderService<AssetType> assetLoaderService = null!;

    Material? instantiatedMaterial;
    ImageSerialization? currentSerialization;

    /// <summary>The average progress of the layer's textures. A layer without any gives nothing.</summary>
    public IObservable<float> Progress =>
        downloads
            .Where(streams => streams.Count > 0)
            .SelectMany(streams => streams.CombineLatest(values => values.Average()));

    public void SetDebugTime(float time)
    {
        if (instantiatedMaterial is null)
            return;

        instantiatedMaterial.SetFloat("_DebugTime", time);
        Wear(instantiatedMaterial);
    }

    /// <summary>
    /// While textures are on their way this can give the mapping's shared material, or null if the
    /// id has none, rather than this layer's own copy.
    /// </summary>
    public Material? GetMaterial() =>
        this.TryGetComponent(out Graphic? graphic) ? graphic.Material
        : this.TryGetComponent(out MeshRenderer? mesh) ? mesh.SharedMaterial
        : throw new InvalidOperationException("Unable to determine material for layer.");

    protected override void OnModelChanged(ImageLayerModel model)
    {
        this.GetComponent<Graphic>()?.RaycastTarget = model.RaycastTarget;
        // A change of only the sort order or raycast flag skips Load, so textures are not fetched
        // again.
        if (!Shows(model.ImageSerialization))
            Load(model.ImageSerialization);

        // With the camera at z -10 and this layer at 0, SortInt 3 gives a local z of -0.00003,
        // nearer the camera. Without a main camera the comparison is false and the offset is
        // positive.
        var towardsCamera = Camera.Main?.Transform.Position.Z < Transform.Position.Z ? -LayerGap : LayerGap;
        Transform.LocalPosition = new(0, 0, towardsCamera * model.SortInt);
    }

    protected override void OnDestroyed()
    {
        textureLoads.Dispose();
        instantiatedMaterial?.Destroy();
    }

    static void ApplyValue(Material material, string name, MaterialPropertySerialization setting)
    {
        if (setting.Type == MaterialPropertyType.Color)
            material.SetColour(name, setting.ColorValue);
        else if (setting.Type == MaterialPropertyType.Vector)
            material.SetVector(name, setting.VectorValue);
        else if (setting.Type == MaterialPropertyType.Float)
            material.SetFloat(name, setting.FloatValue);
    }

    /// <summary>
    /// Null and empty settings count as equal, since a null array gives an empty span. The order of
    /// the settings matters.
    /// </summary>
    bool Shows(ImageSerialization layer) =>
        currentSerialization is { } current
        && (current.Name, current.MaterialId) == (layer.Name, layer.MaterialId)
        && current.MaterialSettings.AsSpan().SequenceEqual(layer.MaterialSettings, SameSetting);

    void Load(ImageSerialization layer)
    {
        textureLoads.Disposable = null;
        SceneObject.Name = string.IsNullOrEmpty(layer.Name) ? $"Layer{Transform.SiblingIndex}" : layer.Name;

        var source = materialMapping.GetDataForId(layer.MaterialId);
        // Replaces the old copy before it is destroyed, so that the renderer is not left with a
        // dead material.
        Wear(source);
        instantiatedMaterial?.Destroy();
        var material = instantiatedMaterial = source is null ? new Material() : new Material(source);

        List<(IObservable<LoadedTexture> Texture, IObservable<float> Progress)> requests = [];
        foreach (var setting in layer.MaterialSettings ?? [])
        {
            ApplyValue(material, setting.Name ?? "", setting);
            if (
                setting is { Type: MaterialPropertyType.Texture, TexturePath: { } path }
                && Request(setting.Name ?? "", path) is { } request
            )
                requests.Add(request);
        }

        material.Cull = CullMode.Back;
        downloads.OnNext([.. requests.Select(request => request.Progress)]);
        WearWhenLoaded(material, [.. requests.Select(request => request.Texture)]);
        currentSerialization = layer.Clone();
    }

    (IObservable<LoadedTexture>, IObservable<float>)? Request(string name, IAssetPath path)
    {
        if (!path.IsValid())
            return null;

        // Only failures thrown by the call itself are caught here, and they drop this one texture;
        // errors inside the stream go to the subscriber in WearWhenLoaded.
        try
        {
            var texture = assetLoaderService.GetTexture(path, path.GetAssetType(), out var progress);
            return (texture.Select(loaded => new LoadedTexture(name, loaded)), progress);
        }
        catch (Exception error)
        {
            GameLogger.ErrorFormat(
                "Failed to load texture for property {0} with path {1}: {2}",
                name,
                path,
                error.Message
            );
            return null;
        }
    }

    void WearWhenLoaded(Material material, List<IObservable<LoadedTexture>> textures)
    {
        if (textures.Count == 0)
        {
            Wear(material);
            return;
        }

        // CombineLatest gives its first set only when each texture has given a value, and sets are
        // skipped until one has no null in it.
        textureLoads.Disposable = textures
            .CombineLatest()
            .SkipWhile(set => set.Any(loaded => loaded.Texture is null))
            .Subscribe(
                set =>
                {
                    // The first requested texture, in the order of the settings, also becomes the
                    // main one.
                    material.MainTexture = set[0].Texture;
                    foreach (var (name, texture) in set)
                        material.SetTexture(name, texture);
                    Wear(material);
                },
                GameLogger.Exception
            );
    }

    /// <summary>
    /// Unlike GetMaterial, does nothing when the object has neither component.
    /// </summary>
    void Wear(Material? material)
    {
        if (this.TryGetComponent(out Graphic? graphic))
            graphic.Material = material;
        else
            this.GetComponent<MeshRenderer>()?.SharedMaterial = material;
    }
}
