/*
 * Register and the disposables it returns move a count of users up and down. Initialise combines
 * whether that count is above zero with the quality preset, and a change of either sets the state
 * of the blur source anew.
 */
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Cameras;

/// <summary>Runs the blur source beside it only while an image uses it, at the player's quality level.</summary>
public sealed class TranslucentImageSourceOptimiser : Component
{
    public TranslucentImageDeviceScaling? translucentImageDeviceScaling;

    readonly ReactiveProperty<int> userCountSubject = new();

    /// <summary>
    /// Counts of 0, 1, 2, 1, 0 give false, true, false, so a second user does not switch the source
    /// again.
    /// </summary>
    public IObservable<bool> IsBeingUsed => userCountSubject.Select(count => count > 0).DistinctUntilChanged();
    public BlurSource? TranslucentImageSource => field ??= this.GetComponent<BlurSource>();

    /// <summary>Counts one more user, until the result is disposed.</summary>
    public IDisposable Register()
    {
        userCountSubject.Value++;
        return Disposable.Create(() => userCountSubject.Value--);
    }

    public void ActivateSource(bool active) => TranslucentImageSource?.Enabled = active;

    public void UpdateBasedOnQuality(int qualityLevel) =>
        translucentImageDeviceScaling?.UpdateBasedOnQuality(TranslucentImageSource, qualityLevel);

    [Inject]
    void Initialise(ISettingsService settingsService) =>
        IsBeingUsed
            .CombineLatest(settingsService.QualityPreset, (isUsed, quality) => (isUsed, quality))
            .Subscribe(state =>
            {
                ActivateSource(state.isUsed);
                // A preset changed while nobody uses the source is held by CombineLatest and
                // applied with the next use.
                if (state.isUsed)
                    UpdateBasedOnQuality(state.quality);
            })
            .AddTo(this);
}
