namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Takes back what the player was told of a server that cannot be reached, once it can be.</summary>
public sealed class OutdatedErrors : IDisposable
{
    static readonly TimeSpan ReadingTime = TimeSpan.FromSeconds(5);

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    IErrorService errorService = null!;

    readonly CompositeDisposable disposables = [];

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise() =>
        errorService
            .ReportedError.Where(error => error.Code is "no_connection" or "server_connection_failed")
            .SelectMany(error =>
                Streams
                    .Timer(ReadingTime)
                    .SelectMany(_ => connection.Alive)
                    .Where(alive => alive)
                    .Take(1)
                    .Select(_ => error)
            )
            .ObserveOnMainThread()
            .Subscribe(error => errorService.DismissError(error.Instance))
            .AddTo(disposables);
}
