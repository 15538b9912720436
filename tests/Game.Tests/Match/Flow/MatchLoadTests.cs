using System.Reflection;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;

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
        var loader = new MatchLocationLoader();
        var services = StubServices(loader);
        var state = GameState.TestData;
        state.StaticGameState = null;

        services[typeof(ICardDataService)].Answer("Initialised", _ => missing != "card data");
        services[typeof(ILoadingSpinnerOverlay)].Answer("MakeDisposable", _ => Disposable.Empty);
        services[typeof(IMatchService)]
            .Answer("MatchLabel", _ => Unless("match label", ""))
            .Answer("PlayerTeams", _ => Unless<PlayerTeams?>("team indices", new(0, 1)))
            .Answer("GameState", _ => Unless("first state", state))
            .Answer("MatchId", _ => Unless("match ID", "match"))
            .Answer("SetDeltaStoreActive", _ => Task.FromResult(0));

        var load = loader.NavigateTo(new("app:///match"), null);
        engine.Advance(seconds - 1);
        Assert.False(load.IsCompleted, load.Exception?.ToString());
        engine.Advance(2);

        var failure = Assert.IsType<MatchLoadTimeout>(load.Exception?.InnerException);
        Assert.Contains($"Failed to get {missing}", failure.Message);

        IObservable<T> Unless<T>(string part, T value) =>
            part == missing ? Observable.Never<T>() : Observable.Return(value);
    }

    /// <summary>Stands in for every service that a loader, or a part of one, is given.</summary>
    static Dictionary<Type, Stub> StubServices(MatchLocationLoader loader)
    {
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
                var bind = typeof(Bindings).GetMethod(nameof(Bindings.Instance))!;
                foreach (var (type, stub) in stubs)
                    bind.MakeGenericMethod(type).Invoke(bindings, [stub]);
            })
            .Inject(loader);
        return stubs;
    }
}
