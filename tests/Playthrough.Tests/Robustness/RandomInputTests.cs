using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

public class RandomInputTests
{
    const int EventsBetweenReturns = 250;

    /// <summary>
    /// VELK_SEED and VELK_EVENTS ask for another round, or a longer one, and VELK_DELAY for a line so many milliseconds slow.
    /// A round with a delay also fails on what nobody asked for.
    /// </summary>
    [Fact]
    public void NothingIsThrownAndTheHubCanAlwaysBeReached()
    {
        var (seed, events) = (Setting("VELK_SEED", 1), Setting("VELK_EVENTS", 1000));
        var delay = Setting("VELK_DELAY", 0);
        using var game = TestGame.AtHub(new() { Seed = seed, Line = delay > 0 });
        game.Line?.Delay = TimeSpan.FromMilliseconds(delay);
        game.ExpectDeletion();
        game.ExpectError("Restarting game for");
        game.ExpectError("cancelled by user");

        // Giving up twice is refused by the server, and the refusal is logged.
        game.ExpectError(nameof(InvalidInput));

        // A picture that no card has any more may go while it waits to be loaded.
        game.ExpectError("Unable to load texture");

        game.ChangePlayer(player =>
        {
            foreach (var currency in new[] { "COINS", "GEMS", "TOKENS" })
                player.Profile.Wallet[currency] = 100_000;
        });
        var start = game.Clock.GetUtcNow();
        var (monkey, witness) = (new Monkey(game, seed), delay > 0 ? new Witness(game) : null);
        for (var done = 1; done <= events && game.UnexpectedErrors is [] && witness?.Complaint is null; done++)
        {
            monkey.Act();
            if (done % EventsBetweenReturns == 0)
                monkey.ReturnToHub();
        }

        var screens = monkey.Trail.Select(route => route.Split('/').ElementAtOrDefault(1)).Distinct().Order().ToList();
        TestContext.Current.TestOutputHelper?.WriteLine(
            $"Played for {game.Clock.GetUtcNow() - start}, and paid {witness?.PricesPaid} prices\nSeed {seed} visited {string.Join(' ', screens)}\nand ended with {string.Join(' ', monkey.Trail.TakeLast(8))}"
        );
        Assert.True(witness?.Complaint is null, witness?.Complaint);
        Assert.True(screens.Count > 3, "The random input went almost nowhere.");
    }

    internal static int Setting(string name, int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), out var value) ? value : usual;
}
