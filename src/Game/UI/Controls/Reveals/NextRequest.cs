namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The player's wish to see the next reward. One made before the wait for it begins is forgotten.</summary>
sealed class NextRequest : IDisposable
{
    readonly SerialDisposable subscription = new();
    bool pressed;

    public void Follow(IObservable<Unit>? trigger, Action? onPressed = null) =>
        subscription.Disposable = trigger?.Subscribe(_ =>
        {
            onPressed?.Invoke();
            pressed = true;
        });

    public Task WaitForPress(CancellationToken token)
    {
        pressed = false;
        return Wait.Until(() => pressed, token);
    }

    public void Dispose() => subscription.Dispose();
}
