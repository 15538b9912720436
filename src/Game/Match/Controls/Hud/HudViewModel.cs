namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A match control.</summary>
public abstract class HudViewModel<T> : AnimatedViewModel<T>
    where T : class
{
    /// <summary>What the control follows for the model that it shows.</summary>
    protected CompositeDisposable Subscriptions { get; } = [];

    protected override void OnDestroyed()
    {
        Subscriptions.Dispose();
        base.OnDestroyed();
    }
}
