using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Debug;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>Draws one piece of art exactly as the game does, for a designer to edit and capture.</summary>
public interface IArtBuilder
{
    /// <summary>Ends when the builder is ready.</summary>
    Task Initialise();

    /// <summary>Draws the selection again.</summary>
    void ForceUpdate();

    ImageLayerContainerViewModel? GetImageLayerContainerViewModel();
}

/// <summary>An art builder over a catalogue of <typeparamref name="TData"/> and one of overrides for it.</summary>
public abstract class BaseArtBuilder<TData, TOverride> : Component, IArtBuilder
{
    public IdToMaterialMapping? imageLayerMaterialMapping;

    readonly SerialDisposable downloadProgress = new();

    [Inject]
    ToolSession session = null!;

    /// <summary>The builder of this kind that was made last.</summary>
    [SuppressMessage("Design", "CA1000", Justification = "Each kind of builder is meant to have its own.")]
    public static BaseArtBuilder<TData, TOverride>? Instance { get; private set; }

    public BehaviorSubject<OrderedDictionary<string, TData>> Data { get; } = new([]);
    public BehaviorSubject<OrderedDictionary<string, TOverride>> OverrideData { get; } = new([]);
    public bool EnableOverrides { get; set; }

    /// <summary>The run of <see cref="Initialise"/> that began with the builder's first frame.</summary>
    public Task? Initialisation { get; private set; }

    /// <summary>How far the drawn layers have loaded, from 0 to 1.</summary>
    public float Progress { get; private set; }

    public abstract TData? CurrentData { get; }
    public virtual CardBaseData? CurrentOverride => null;

    /// <summary>The selection, as the parts of a path.</summary>
    public abstract IReadOnlyList<string?> SelectedArgs { get; }

    /// <summary>The selection's layers, in the catalogue's own record.</summary>
    public abstract ImageSerialization[]? Layers { get; protected set; }

    public abstract ImageLayerContainerViewModel? GetImageLayerContainerViewModel();

    public virtual Task Initialise() => session.Open();

    public virtual void ForceUpdate() => TrackProgress().Forget();

    public void SetLayer(int layer, ImageSerialization imageSerialization) =>
        (Layers ?? throw new InvalidOperationException("The selection has no layers"))[layer] = imageSerialization;

    /// <summary>False when these are the layers in place already.</summary>
    public bool SetLayers(ImageSerialization[] imageSerializations)
    {
        if (Layers == imageSerializations)
            return false;

        Layers = imageSerializations;
        return true;
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnStart() => (Initialisation = Initialise()).Forget();

    protected override void OnDestroyed()
    {
        Instance = null;
        downloadProgress.Dispose();
    }

    async Task TrackProgress()
    {
        downloadProgress.Disposable = null;
        Progress = 0;

        // The layers of a model that is set in this frame are not there yet.
        await Wait.NextFrame(DestroyToken);
        if (GetImageLayerContainerViewModel()?.GetComponentsInChildren<ImageLayerViewModel>() is { Count: > 0 } layers)
            downloadProgress.Disposable = layers
                .Select(layer => layer.Progress)
                .CombineLatest(values => values.Average())
                .Subscribe(average => Progress = average);
    }
}
