namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A match control that follows something for as long as it shows a model.</summary>
public abstract class HudViewModel<T> : AnimatedViewModel<T>
    where T : class
{
    /// <summary>To be cleared for each new model.</summary>
    protected CompositeDisposable Subscriptions { get; } = [];

    protected override void OnDestroyed()
    {
        Subscriptions.Dispose();
        base.OnDestroyed();
    }
}
