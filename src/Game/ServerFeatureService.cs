using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game;

/// <summary>A feature whose state the server changes, through the updates of its response envelopes.</summary>
public abstract class ServerFeatureService : IServerResponseHandler, IDisposable
{
    [Inject]
    protected INakamaConnection Connection { get; set; } = null!;

    [Inject]
    protected ServerChanges Changes { get; set; } = null!;

    /// <summary>The dispatcher. It hands itself over, since it depends on every handler.</summary>
    protected IServerResponseService Responses { get; private set; } = null!;

    protected CompositeDisposable Disposables { get; } = [];

    public void RegisterResponseService(IServerResponseService responseService) => Responses = responseService;

    public void ProcessServerResponse(ServerResponse response) =>
        MainThread.Run(() =>
        {
            foreach (var update in response.Updates ?? [])
                ProcessUpdate(update.EventType, update.Payload);
        });

    public virtual Task Reread() => Task.CompletedTask;

    public void Dispose() => Disposables.Dispose();

    /// <summary>Called on the main thread for every update, whichever feature it is meant for.</summary>
    protected abstract void ProcessUpdate(string? eventType, string? payload);

    /// <summary>Reads what the feature begins with, as soon as there is a server that answers.</summary>
    protected async Task LoadOnceConnected(Func<Task> load)
    {
        await Connection.WhenConnected();
        await Changes.UntilAnswered(load);
    }

    /// <summary>Calls a procedure that answers with an envelope, and hands that to every feature.</summary>
    protected internal async Task CallAndDispatch(string procedure, object? payload = null) =>
        Responses.ProcessServerResponse(await Connection.Call(procedure, payload));
}
