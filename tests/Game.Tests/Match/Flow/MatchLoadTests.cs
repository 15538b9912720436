/*
 * Checks how long MatchLocationLoader waits for each thing it needs, and what it does when the
 * connection is lost. Load starts a navigation in which one named part never arrives, and the
 * tests move the engine's clock and look at the task. The services are Stub proxies, found by
 * reflection over the loader's namespace, so a newly injected interface there is covered without a
 * change here.
 */
using System.Reflection;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Match.Flow;

public sealed class MatchLoadTests
{
    [Theory]
    [InlineData("match label", 30)]
    [InlineData("team indices", 30)]
    [InlineData("first state", 10)]
    [InlineData("match ID", 10)]
    [InlineData("card data", 30)]
    [InlineData("character templates", 30)]
    public void ALoadGivesUpOnWhatNeverComes(string missing, int seconds)
    {
        using var engine = new TestEngine();
        var load = Load(missing);

        // The load must still be waiting one second before its limit and have failed one second
        // after it, which pins the limit to within a second on either side.
        engine.Advance(seconds - 1);
        Assert.False(load.IsCompleted, load.Exception?.ToString());
        engine.Advance(2);

        // The task's own exception is an AggregateException, and the cause lies one wrapper deeper
        // still, hence the two steps inwards.
        var failure = Assert.IsType<MatchLoadTimeout>(load.Exception?.InnerException?.InnerException);
        Assert.Contains($"Failed to get {missing}", failure.Message);
    }

    [Theory]
    [InlineData(UserMatchStates.InMatch, 9.5, typeof(MatchLoadTimeout))]
    [InlineData(UserMatchStates.DisconnectedFromMatch, 0, typeof(OperationCanceledException))]
    public void ALoadWaitsForALostConnectionUnlessThePlayerIsLedOut(UserMatchStates after, double seconds, Type failure)
    {
        using var engine = new TestEngine();
        // Captured by the lambdas below, which run again for each call. Changing these variables
        // later is thus how the test restores the connection or leads the player out.
        var (isAlive, state) = (false, UserMatchStates.InMatch);
        var load = Load(
            "first state",
            connection =>
                connection.Answer("Alive", _ => Observable.Return(isAlive)).Answer("GetUserMatchState", _ => state)
        );

        // Far longer than the 10 seconds allowed for the first state. Time without a connection
        // must not count, so the limit starts only afterwards: 9.5 seconds is still waiting, 10.5
        // is a timeout.
        engine.Advance(60);
        (isAlive, state) = (after == UserMatchStates.InMatch, after);
        engine.Advance(seconds);
        Assert.False(load.IsCompleted, load.Exception?.ToString());
        engine.Advance(1);
        Assert.IsType(failure, load.Exception?.InnerException?.InnerException);
    }

    /// <summary>Starts a load that is given everything but one part.</summary>
    static Task Load(string missing, Action<Stub>? connect = null)
    {
        var loader = new MatchLocationLoader();
        _ = new SceneObject("Match", loader);
        var services = StubServices(loader);
        var state = GameState.TestData;
        state.StaticGameState = null;

        // Runs before the load begins, since the loader may ask for the connection straight away.
        connect?.Invoke(services[typeof(INakamaConnection)]);
        // This service is asked for a plain value, so the part is withheld by answering false and
        // not by a silent observable. The name 'character templates' matches none of the parts
        // here: that load receives all these answers and must still time out.
        services[typeof(ICardDataService)].Answer("Initialised", _ => missing != "card data");
        services[typeof(ILoadingSpinnerOverlay)].Answer("MakeDisposable", _ => Disposable.Empty);
        services[typeof(IMatchService)]
            .Answer("MatchLabel", _ => Unless("match label", ""))
            .Answer("PlayerTeams", _ => Unless<PlayerTeams?>("team indices", new(0, 1)))
            .Answer("GameState", _ => Unless("first state", state))
            .Answer("MatchId", _ => Unless("match ID", "match"))
            .Answer("SetDeltaStoreActive", _ => Task.FromResult(0));
        return loader.NavigateTo(new("app:///match"), null);

        // Never neither emits nor completes, which leaves the loader waiting until its own limit
        // ends the wait.
        IObservable<T> Unless<T>(string part, T value) =>
            part == missing ? Observable.Never<T>() : Observable.Return(value);
    }

    /// <summary>Stands in for every service that a loader, or a part of one, is given.</summary>
    static Dictionary<Type, Stub> StubServices(MatchLocationLoader loader)
    {
        // Gathers the interface types of private fields marked for injection. Distinct is needed
        // because several classes can ask for the same service, and ToDictionary throws on a
        // repeated key. DispatchProxy.Create returns an object that derives from Stub and
        // implements the interface, so it serves as both.
        var stubs = typeof(MatchLocationLoader)
            .Assembly.GetTypes()
            .Where(type => type.Namespace == typeof(MatchLocationLoader).Namespace)
            .SelectMany(type => type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic))
            .Where(field => field.IsDefined(typeof(InjectAttribute)) && field.FieldType.IsInterface)
            .Select(field => field.FieldType)
            .Distinct()
            .ToDictionary(type => type, type => (Stub)DispatchProxy.Create(type, typeof(Stub)));
        Container
            .Build(bindings =>
            {
                // The types are known only at run time, so the generic Instance method has to be
                // closed over each of them by reflection.
                var bind = typeof(Bindings).GetMethod(nameof(Bindings.Instance))!;
                foreach (var (type, stub) in stubs)
                    bind.MakeGenericMethod(type).Invoke(bindings, [stub]);
                // The stubs cover only interfaces, so this class is bound separately.
                bindings.Single<MatchArt>();
            })
            .Inject(loader);
        return stubs;
    }
}
