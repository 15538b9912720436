namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Says on every screen that the server has fallen silent, until it answers again.</summary>
public sealed class SilenceNotice : Component
{
    /// <summary>A line that is only slow, or back at once, is not worth a word.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    public SceneObject? notice;

    [Inject]
    INakamaConnection connection = null!;

    // Until there is a connection, the start screen says what is wrong.
    [Inject]
    void Initialise() =>
        connection
            .Alive.ObserveOnMainThread()
            .SkipWhile(alive => !alive)
            .DistinctUntilChanged()
            .Select(alive => alive ? Observable.Return(false) : Streams.Timer(Patience).Select(_ => true))
            .Switch()
            .Subscribe(silent => notice?.SetActive(silent))
            .AddTo(this);
}
