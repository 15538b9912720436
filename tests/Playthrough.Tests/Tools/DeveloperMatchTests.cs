/*
 * Starts developer matches from stored, picked and local configuration files, and steers one to
 * its end through the debug panel. Start is the common way in: it launches the selected
 * configuration, closes the menu and returns the driver once the match asks for input. From there
 * the tests read the match's own state, not the panel's text. Failures that a test provokes are
 * announced with ExpectError before they happen.
 */
using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class DeveloperMatchTests
{
    /// <summary>
    /// The number 4294967297 is one more than 32 bits can hold, so it shows that whole numbers are
    /// not cut short. Words such as yes and NaN, and 1e99, stay text, and the numeric key becomes a
    /// string, as JSON requires.
    /// </summary>
    [Fact]
    public void YamlScalarsKeepTheirValues() =>
        Assert.Equal(
            """{"1":[42,-7,2.5,4294967297,true,false],"texts":["yes","NaN","1e99","1,5"]}""",
            MockMatchFile.FromYaml("1: [42, -7, 2.5, 4294967297, True, false]\ntexts: [yes, NaN, 1e99, '1,5']")
        );

    [Fact]
    public void AStoredMatchIsExportedStartedAndSteeredToItsEnd()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        using var folder = new TempFolder();
        game.OpenPanel("Mock Match");
        game.Click("Server Configs");
        game.Click("early_conflict");
        // Must be set before the click, since it stands in for the user's answer to the file
        // dialog.
        game.Platform.FileToPick = folder["copy.json"];
        game.Click("Download");
        game.Until(() => File.Exists(folder["copy.json"]));
        game.Screenshot("mock-match-panel");
        Assert.Contains("\"location\": \"great_forge\"", File.ReadAllText(folder["copy.json"]));
        var match = Start(game);

        game.OpenPanel("Match Debug");
        game.Click(match.State.StaticGameState!.PlayerNames[0]);
        // The row is named by its present value, so this finds the button only while Blood is 1.
        Command(Panels.Beside("Blood: 1", "+"), () => match.Player.Blood == 2);
        game.Click("Hand");
        game.Screenshot("match-debug-panel");
        // The commands from here to Defeat form a chain: each one leaves the board or pile as the
        // next one's count expects. Place, for instance, must find the board empty, or its count
        // would not be 1.
        Command("Place", () => match.Player.ActiveCardList.Count == 1);
        game.Click("Active");
        Command("Recall", () => match.Player.ActiveCardList.Count == 0);
        game.Click("Hand");
        Command("Place", () => match.Player.ActiveCardList.Count == 1);
        game.Click("Active");
        Command("Kill", () => match.Player.DeadPile.Count == 1);
        game.Click("Dead");
        Command("Revive Dead", () => match.Player.DeadPile.Count == 0);
        game.Click("Hand");
        Command("Place", () => match.Player.ActiveCardList.Count == 1);
        game.Click("Active");
        Command("Defeat", () => match.Player.ActiveCardList.Count == 0);
        game.Click("Deck");
        // One reading serves both commands: Draw takes the deck to one less and Discard to two
        // less.
        var deck = match.Player.Deck.Count;
        Command("Draw", () => match.Player.Deck.Count == deck - 1);
        Command("Discard", () => match.Player.Deck.Count == deck - 2);
        game.Click("Deck");
        game.Click("Discard");
        Command("Refresh Deck", () => match.Player.DiscardPile.Count == 0);
        Command("On", () => match.State.DisableCpu);
        Command("Hide Hands", () => !match.Screen.playerHand!.SceneObject.ActiveSelf);
        game.Click("Show Hands");
        Command("Switch Sides", () => match.Model.PlayerTeam.TeamIndex == 1);
        Command("Set as Winner", () => match.State.EndState?.WinningTeam == 0);
        Assert.NotNull(match.Player.ServerResponse);

        // Clicks, waits for the match to change, then gives the panel two steps to redraw before
        // the next button is looked for.
        void Command(Target button, Func<bool> done)
        {
            game.Click(button);
            game.Until(done, what: $"the effect of {button}");
            game.Step(2);
        }
    }

    [Fact]
    public void APickedFileStartsAMatchAndABrokenOneSaysWhy()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        using var folder = new TempFolder();
        game.OpenPanel("Mock Match");
        game.ExpectError("neither");
        game.ExpectError("Unexpected end");

        Pick("notes.txt", "rounds: 1", "neither a .yaml nor a .json file");
        Pick("broken.json", "{\"rounds\": ", "Unexpected end");
        // Neither failed pick may leave a selection behind.
        Assert.True(game.Shows("No config selected!"));

        // The capitals show that the extension is matched without regard to case. The file is
        // sound JSON, so it can be selected, and its unknown location comes to light only at the
        // start.
        Pick("strange.JSON", """{ "location": "nowhere" }""", "Selected (Local): strange.JSON");
        game.ExpectError("Location not found");
        game.Click("Start Mock Match");
        game.UntilSays("Location not found");

        Pick("short.yaml", "location: exchange\nmulligan: False\nrounds: 1", "Selected (Local): short.yaml");
        Assert.Equal("exchange", Start(game).State.StaticGameState!.Location);

        void Pick(string name, string text, string answer)
        {
            // The assignment yields the path, so the file written is also the one the dialog will
            // return.
            File.WriteAllText(game.Platform.FileToPick = folder[name], text);
            game.Click("Browse");
            game.UntilSays(answer);
        }
    }

    [Fact]
    public void TheLocalFolderOffersItsSoundFilesAndNamesABrokenOne()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        game.OpenPanel("Mock Match");
        game.Click("Local Configs");
        game.UntilShown("No configs found");

        var folder = Path.Combine(game.Platform.DataPath, "MockMatchConfigs");
        // WriteAllText creates no folders, so the game must have made this one by now.
        File.WriteAllText(Path.Combine(folder, "blank.yaml"), "");
        File.WriteAllText(Path.Combine(folder, "notes.txt"), "rounds: 1");
        File.WriteAllText(Path.Combine(folder, "short.yaml"), "location: exchange\nmulligan: False");
        game.ExpectError("blank.yaml");
        // Leaving the tab and coming back makes the panel read the folder again.
        game.Click("Server Configs");
        game.UntilShown("early_conflict");
        game.Click("Local Configs");
        game.UntilShown("blank.yaml: The configuration is empty");
        game.UntilShown("short.yaml");
        game.Screenshot("mock-match-folder");
        // Whole texts are compared, so the error line that begins with blank.yaml does not count
        // as an offered file.
        Assert.Empty(Sight.VisibleTexts().Intersect(["blank.yaml", "notes.txt", "early_conflict"]));

        game.Click("short.yaml");
        Assert.Equal("exchange", Start(game).State.StaticGameState!.Location);
    }

    static MatchDriver Start(TestGame game)
    {
        game.Click("Start Mock Match");
        game.UntilShown("Currently in a match!");
        game.Click("Close");
        game.UntilRoute(Routes.Match);
        return game.Match.UntilAsked();
    }
}
