/*
 * Runs the editing loop of an art builder. OnStart waits for the builder and for Prepare, the
 * controls then change the selection or the layers and mark the art as stale, and OnUpdate redraws
 * it at most once a frame. Subclasses supply the builder, the folder and the selection controls.
 * Layer edits go into the builder's own layers, so the next redraw shows them.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Debug;
using static QuillmoorGames.Velk.Game.Utils.CheatControls;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>Drives an art builder: chooses what it draws, edits the layers, and writes the picture.</summary>
public abstract class ArtBuilderPanel<TData, TOverride> : ToolPanel
{
    const string Parallax = "_Parallax";
    const string Shimmer = "_Shimmer";

    public required ArtCapture capture;
    public Colour screenshotBackground = Colour.Black;

    bool isReady;
    /// <summary>
    /// Starts true, so the art is drawn once as soon as the builder is ready, before anything is
    /// changed.
    /// </summary>
    bool isStale = true;
    bool editsLayers;
    int layerIndex;

    protected abstract BaseArtBuilder<TData, TOverride> Builder { get; }

    /// <summary>The folder that the pictures go in.</summary>
    protected abstract string Kind { get; }

    protected abstract void DrawSelection();

    /// <summary>Runs once the builder is ready, before it first draws.</summary>
    protected virtual Task Prepare() => Task.CompletedTask;

    protected virtual Task Export()
    {
        WriteExport(Builder.SelectedArgs);
        return Task.CompletedTask;
    }

    protected void WriteExport(IEnumerable<string?> args, bool compress = true) =>
        Write(ArtPaths.BuildExportPath(Kind, args), Colour.Clear, compress);

    protected void Redraw() => isStale = true;

    /// <summary>Gives the new value, and has the art drawn again if it differs.</summary>
    protected T Watched<T>(T former, T value)
    {
        // Adds to the flag rather than setting it, so an unchanged control cannot cancel the
        // redraw that an earlier one asked for.
        isStale |= !EqualityComparer<T>.Default.Equals(former, value);
        return value;
    }

    protected int Select(string name, int index, IReadOnlyList<string> options) =>
        Watched(index, Stepper(name, index, options));

    protected override void OnStart() => Run(GetReady).Forget();

    protected override void OnUpdate()
    {
        if (!isReady || !isStale)
            return;

        // Cleared before the draw, so a Redraw called during it still counts for the next frame.
        isStale = false;
        Builder.ForceUpdate();
    }

    protected override void DrawHeading()
    {
        // Holds to the end of the method, so it covers both commands and the toggle.
        using var _ = Gui.Disabled(!isReady);
        Command(
            "Screenshot",
            () => Write(ArtPaths.BuildScreenshotPath(Kind, Builder.SelectedArgs), screenshotBackground)
        );
        Command("Export", Export);
        editsLayers = Gui.Toggle(editsLayers, "Edit layers");
    }

    protected override void DrawControls()
    {
        if (!isReady)
            Gui.Label("Loading...");
        else if (!editsLayers)
            DrawSelection();
        else if (Builder.Layers is { Length: > 0 } layers)
            DrawLayer(layers);
        else
            Gui.Label("This has no layers.");
    }

    async Task GetReady()
    {
        // The builder sets its task in its own OnStart, which may run after this one. If that task
        // or Prepare fails, isReady stays false and the panel goes on showing "Loading...".
        await Wait.Until(() => Builder.Initialisation is not null, DestroyToken);
        await Builder.Initialisation!;
        await Prepare();
        isReady = true;
    }

    void Write(string path, Colour background, bool compress = true)
    {
        capture.Save(path, background, compress);
        Notice = $"Saved {path}";
    }

    void DrawLayer(ImageSerialization[] layers)
    {
        layerIndex = Stepper("Layer", layerIndex, [.. layers.Select((layer, index) => layer.Name ?? $"{index}")]);
        var layer = layers[layerIndex];
        Tune(layer, "Parallax", Parallax, min: -1);
        Tune(layer, "Shimmer", Shimmer, min: 0);

        using var row = Gui.Row();
        var hadDepth = Read(layer, DepthTester.DepthEnabled) >= 1;
        if (Gui.Toggle(hadDepth, "Has depth") != hadDepth)
            SwitchDepth(layer, !hadDepth);

        // Bringing forward swaps a layer with the one after it, which the last layer lacks.
        using var _ = Gui.Disabled(layerIndex == layers.Length - 1);
        if (Gui.Button("Bring forward"))
        {
            // Works on a copy, because SetLayers compares references and would take the same array
            // for no change. With index 1, elements 1 and 2 trade places and the index becomes 2,
            // so the same layer stays selected.
            ImageSerialization[] reordered = [.. layers];
            reordered.AsSpan(layerIndex++, 2).Reverse();
            isStale |= Builder.SetLayers(reordered);
        }
    }

    void Tune(ImageSerialization layer, string name, string input, float min)
    {
        // Read may fall back to the material's value. Writing only on a difference keeps such
        // defaults out of the layer's record until the dial is moved.
        var former = Read(layer, input);
        if (Dial(name, former, min, max: 1) is var value && value != former)
            Change(layer, new MaterialPropertySerialization(input, value));
    }

    /// <summary>A layer that has no depth map gets its own picture for one, so that its light parts stand out.</summary>
    void SwitchDepth(ImageSerialization layer, bool on) =>
        Change(
            layer,
            new(DepthTester.DepthEnabled, on ? 1f : 0f),
            new(
                DepthTester.DepthMap,
                (Find(layer, DepthTester.DepthMap) ?? Find(layer, DepthTester.Picture))?.TexturePath
            )
        );

    void Change(ImageSerialization layer, params MaterialPropertySerialization[] inputs)
    {
        Builder.SetLayer(layerIndex, layer.WithOverride(new ImageSerialization { MaterialSettings = inputs }));
        isStale = true;
    }

    float Read(ImageSerialization layer, string input) =>
        Find(layer, input)?.FloatValue
        ?? Builder.imageLayerMaterialMapping?.GetDataForId(layer.MaterialId)?.GetFloat(input)
        ?? 0;

    /// <summary>
    /// The cast to a nullable type lets a missing input come back as null, on which the fallbacks
    /// of the callers depend.
    /// </summary>
    static MaterialPropertySerialization? Find(ImageSerialization layer, string input) =>
        layer
            .MaterialSettings?.Cast<MaterialPropertySerialization?>()
            .FirstOrDefault(setting => setting?.Name == input);
}
