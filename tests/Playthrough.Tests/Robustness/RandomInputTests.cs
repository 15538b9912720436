namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

public class RandomInputTests
{
    const int EventsBetweenReturns = 250;

    /// <summary>VELK_SEED and VELK_EVENTS ask for another round, or a longer one.</summary>
    [Fact]
    public void NothingIsThrownAndTheHubCanAlwaysBeReached()
    {
        var (seed, events) = (Setting("VELK_SEED", 1), Setting("VELK_EVENTS", 1000));
        using var game = TestGame.AtHub();
        var monkey = new Monkey(game, seed);
        for (var done = 1; done <= events; done++)
        {
            monkey.Act();
            if (game.UnexpectedErrors is [var error, ..])
                Assert.Fail($"Event {done} of seed {seed}, on {game.Route}: {error}");
            if (done % EventsBetweenReturns == 0)
                monkey.ReturnToHub();
        }

        TestContext.Current.TestOutputHelper?.WriteLine($"Visited: {string.Join(", ", monkey.RoutesSeen.Order())}");
        Assert.True(monkey.RoutesSeen.Count > 3, "The random input went almost nowhere.");
    }

    static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var value) ? value : usual;
}
