/*
 * On enable it finds the optimiser of the blur source and registers as one of its users; the
 * disposable it gets back sits in disposables, and clearing that on disable withdraws the use.
 */
namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Keeps the blur source of the translucent image beside it running while it is enabled.</summary>
public sealed class TranslucentImageOptimiser : Component
{
    public TranslucentImageSourceOptimiser? translucentImageSourceOptimiser;

    readonly CompositeDisposable disposables = [];

    public TranslucentImage? TranslucentImage => field ??= this.GetComponent<TranslucentImage>();

    protected override void OnEnabled()
    {
        disposables.Clear();
        if (TranslucentImage is not { } image)
            return;

        if (!image.Source.Exists())
            image.FindSource();
        // An optimiser already set and still existing is kept; otherwise it is looked up beside
        // the image's source, which is why FindSource runs first.
        translucentImageSourceOptimiser =
            translucentImageSourceOptimiser.OrNull() ?? image.Source?.GetComponent<TranslucentImageSourceOptimiser>();
        if (translucentImageSourceOptimiser is not null)
        {
            translucentImageSourceOptimiser.Register().AddTo(disposables);
            return;
        }

        Enabled = false;
        EngineLog.Warning("Translucent Image Source does not have an optimiser!");
    }

    protected override void OnDisabled() => disposables.Clear();
}
