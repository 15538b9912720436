namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>
/// A feature's state as the server sends it. A reward that the player has been given already shows as claimed in it, and an
/// offer that they took as sold, even while the server has yet to hear of that.
/// </summary>
public sealed class ClaimableState<T>(T initial) : IObservable<T>
{
    readonly BehaviorSubject<T> latest = new(initial);
    readonly List<Action<T, bool>> openClaims = [];

    public T Value => latest.Value;

    public IDisposable Subscribe(IObserver<T> observer) => latest.Subscribe(observer);

    public void Publish(T state)
    {
        openClaims.ForEach(mark => mark(state, true));
        latest.OnNext(state);
    }

    /// <summary>Shows a reward as claimed, and marks it in all that follows until the claim is disposed of.</summary>
    /// <param name="mark">Marks the reward in a state as claimed or not.</param>
    public IDisposable ShowClaimed(Action<T, bool> mark)
    {
        openClaims.Add(mark);
        Publish(Value);
        return Disposable.Create(() => openClaims.Remove(mark));
    }

    /// <summary>Shows a reward as unclaimed again, after its claim was refused.</summary>
    public void TakeBack(Action<T, bool> mark)
    {
        mark(Value, false);
        Publish(Value);
    }
}
