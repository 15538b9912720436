using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>A counted request to block input behind a spinner.</summary>
public interface ILoadingSpinnerOverlay
{
    /// <summary>The number of open requests, which callers may raise and lower directly.</summary>
    ReactiveProperty<int> Counter { get; }

    void AllowShow(bool show);

    /// <summary>Makes a request that lasts until the handle is disposed.</summary>
    IDisposable MakeDisposable();
}

/// <summary>Shows the spinner once requests have been open for a moment, so that quick calls never flash it.</summary>
public sealed class LoadingSpinnerOverlay : Component, ILoadingSpinnerOverlay
{
    static readonly TimeSpan SettlingTime = TimeSpan.FromSeconds(0.5);

    public CanvasGroup? canvasGroup;
    public BaseTween? showTween;

    readonly ReactiveProperty<bool> canShow = new(true);

    public ReactiveProperty<int> Counter { get; } = new();

    public void AllowShow(bool show) => canShow.Value = show;

    public IDisposable MakeDisposable() => Counter.Raise();

    [Inject]
    void Initialise() =>
        Counter
            .Select(count => count > 0)
            .DistinctUntilChanged()
            .Debounce(SettlingTime)
            .CombineLatest(canShow, (isWanted, isAllowed) => isWanted && isAllowed)
            .Subscribe(Show)
            .AddTo(this);

    void Show(bool visible)
    {
        canvasGroup?.BlocksRaycasts = visible;
        canvasGroup?.Interactable = visible;
        showTween?.SetState(visible).Forget();
    }
}
