/*
 * Waits, for each reported error with a listed code, until the connection or match state shows
 * that it no longer holds, and then withdraws that one instance. The rules are set up once, on
 * injection, and run until disposal.
 */
namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Takes back what the player was told of a server or a match that cannot be reached, once it can be.</summary>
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
    void Initialise()
    {
        // The timer starts with the error, so the message stays for five seconds even if the
        // connection is alive throughout.
        TakeBackOnce(
            () => Streams.Timer(ReadingTime).SelectMany(_ => connection.Alive).Where(alive => alive).AsUnit(),
            "no_connection",
            "server_connection_failed"
        );
        TakeBackOnce(connection.Returned, "match_load_timeout", "no_connection");
        TakeBackOnce(
            () => connection.UserMatchState.Where(state => state != UserMatchStates.DisconnectedFromMatch).AsUnit(),
            "match_cut_off"
        );
    }

    /// <summary>
    /// The signal is asked for anew with each error. An error that two rules list, as with
    /// no_connection, can be withdrawn twice.
    /// </summary>
    void TakeBackOnce(Func<IObservable<Unit>> isReached, params string[] codes) =>
        errorService
            .ReportedError.Where(error => codes.Contains(error.Code))
            .SelectMany(error => isReached().Take(1).Select(_ => error))
            .ObserveOnMainThread()
            .Subscribe(error => errorService.Withdraw(error.Instance))
            .AddTo(disposables);
}
