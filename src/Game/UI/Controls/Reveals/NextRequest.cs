namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The player's wish to see the next reward. It counts once they can have seen the one that it takes away.</summary>
sealed class NextRequest : IDisposable
{
    readonly SerialDisposable subscription = new();
    double lastPress = double.NegativeInfinity;

    public void Follow(IObservable<Unit>? trigger, Action? onPressed = null) =>
        subscription.Disposable = trigger?.Subscribe(_ =>
        {
            onPressed?.Invoke();
            lastPress = Time.Seen;
        });

    /// <summary>Begins when the reward is in full sight.</summary>
    public Task WaitForPress(CancellationToken token)
    {
        var seen = Time.Seen + EventSystem.SecondsToSee;
        return Wait.Until(() => lastPress >= seen, token);
    }

    public void Dispose() => subscription.Dispose();
}
