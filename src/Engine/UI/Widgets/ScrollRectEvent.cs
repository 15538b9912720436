namespace Games.Quillmoor.Engine.UI;

/// <summary>A scroll view's normalised position, each time that its content moves or either of them changes size.</summary>
public sealed class ScrollRectEvent : IObservable<Vector2>
{
    readonly Subject<Vector2> positions = new();

    public IDisposable Subscribe(IObserver<Vector2> observer) => positions.Subscribe(observer);

    internal void Raise(Vector2 normalisedPosition) => positions.OnNext(normalisedPosition);
}
