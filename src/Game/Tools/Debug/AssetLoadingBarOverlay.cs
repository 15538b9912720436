using System.Globalization;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>Shows how far the downloads that the player waits for have come. The fill never moves backwards.</summary>
public sealed class AssetLoadingBarOverlay : Component
{
    const float WidthsPerSecond = 1;
    const decimal BytesPerMegabyte = 1_000_000;

    public SceneObject? container;

    /// <summary>Its right anchor is the fraction on show.</summary>
    public RectTransform? fill;
    public Label? text;
    public Label? downloadSizeText;

    readonly SerialDisposable updateDisposables = new();
    float currentAmount;
    Tween? tween;

    /// <summary>Shows the bar, empty, and follows a stream of fractions from 0 to 1.</summary>
    public void ShowLoadingBar(IObservable<float>? loadingAmount, long totalBytes)
    {
        Reset(visible: true);
        updateDisposables.Disposable = loadingAmount?.Subscribe(amount =>
        {
            SetFillAmount(amount);
            downloadSizeText?.Text = (totalBytes / BytesPerMegabyte).ToString("n2", CultureInfo.CurrentCulture) + " MB";
        });
    }

    public void HideLoadingBar()
    {
        Reset(visible: false);
        text?.Text = "";
    }

    /// <summary>Fills the bar, waits so many seconds more, and hides it. Nobody waits for a bar that is yet to be seen.</summary>
    public async Task HideLoadingBarAsync(float delayAfter)
    {
        if (container is { ActiveInHierarchy: true })
        {
            SetFillAmount(1);
            await Wait.While(() => tween is { IsPlaying: true }, DestroyToken);
            await Wait.Seconds(delayAfter, DestroyToken);
        }
        HideLoadingBar();
    }

    // The figure is that of the fill, which takes its time to arrive.
    protected override void OnLateUpdate()
    {
        if (container is { ActiveSelf: true } && fill is not null)
            text?.Text = $"{Math.Round(fill.AnchorMax.X * 100)}%";
    }

    protected override void OnDestroyed()
    {
        updateDisposables.Dispose();
        tween?.Kill();
    }

    void Reset(bool visible)
    {
        container?.SetActive(visible);
        updateDisposables.Disposable = null;
        tween?.Kill();
        fill?.AnchorMax = Vector2.UnitY;
        currentAmount = 0;
    }

    void SetFillAmount(float value)
    {
        if (fill is null || !(value > currentAmount))
            return;

        tween?.Kill();
        tween = fill.TweenTo(Animate.AnchorMax, new Vector2(value, 1), WidthsPerSecond)
            .SpeedBased()
            .WithEase(Ease.Linear);
        currentAmount = value;
    }
}
