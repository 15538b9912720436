/*
 * Starts the game with live operations switched off, refused or out of reach, with holes in a
 * flag, or without its rules, and checks that it can still be played or says what is wrong.
 * Overrides and flags are handed over when the game is created, while the rules are changed in the
 * storage of the running server.
 */
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

public class LiveOperationsTests
{
    [Theory]
    [InlineData("""{ "satoriEnabled": false }""")]
    [InlineData("""{ "satoriAPIKey": "refused" }""")]
    [InlineData("""{ "satoriPort": 9 }""")]
    public void TheGameCanBePlayedWithoutThem(string cluster)
    {
        // With two dollar signs only the doubled braces are filled in, so the first case reads {
        // "clusters": { "local": { "satoriEnabled": false } } }.
        using var game = new TestGame(new() { ConfigOverrides = [$$"""{ "clusters": { "local": {{cluster}} } }"""] });
        game.ExpectError("");
        game.ReachHub();
        game.Click("News");
        game.UntilRoute(Routes.News);
        game.Click("City");
        game.UntilRoute(Routes.Frontend);
        game.StartMatch();
    }

    [Fact]
    public void EmptyEntriesInTheTutorialsFlagAreSkipped()
    {
        // Null stands at three depths: as a step, as a required step and as a requirement.
        using var game = TestGame.AtHub(
            new()
            {
                Flags = new Dictionary<string, string>
                {
                    ["FtueConfig"] =
                        """{ "ftue_steps": [null, { "id": "a", "required_steps": [null], "requirements": [null] }] }""",
                },
            }
        );
        game.ExpectError("Skipped an empty entry of a FtueConfig");
        game.StartMatch();
    }

    [Fact]
    public void AStartWithoutTheGamesRulesSaysSoAndCanBeRepeated()
    {
        using var game = new TestGame();
        game.ExpectError("The server sent no game modes");
        var storage = game.Server.Backend.Storage;
        // Must come before the sign-in, which would otherwise find the rules.
        storage.Publish("game_rules_hostile_takeover", "ranked", () => null);
        game.SignIn();
        game.UntilShown("Download failed", seconds: 90);
        game.Advance(1);
        game.Screenshot("bad-line/no-rules");

        storage.Publish(
            "game_rules_hostile_takeover",
            "ranked",
            () =>
                new Dictionary<string, object>
                {
                    ["name"] = "ranked",
                    ["cardsPerDeck"] = 12,
                    ["cardCopiesPerDeck"] = 1,
                }
        );
        // The rules are back before this click, because it is what sets off the second attempt.
        game.Click("OK");
        game.UntilRoute(Routes.Frontend, seconds: 60);
    }
}
