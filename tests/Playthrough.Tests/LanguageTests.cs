/*
 * Changes the game's language through the settings screen and through the developer panel, and
 * checks the texts on screen. AtTranslatedHub marks the texts in two places, the string table
 * loaded into the game and the texts published by the local server, so that AssertTranslated can
 * tell a text that stayed in English from either source by its missing mark.
 */
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>Only English is shipped, so these play in a made-up translation that puts a mark before every text.</summary>
public class LanguageTests
{
    const string Code = "de";
    const string Mark = "»";

    [Fact]
    public void AChosenLanguageShowsAtOnceAndAfterARestart()
    {
        using var game = AtTranslatedHub();
        game.Click(game.View<TopBarViewModel>().settingsButton!);
        game.UntilRoute(Routes.Settings);

        game.Click("English");
        game.Click("Deutsch");
        game.UntilShown(Mark + "Language");
        game.Click(game.View<SettingsScreenViewModel>().closeButton!);
        game.UntilRoute(Routes.Frontend);
        AssertTranslated(game);
        game.Open(Routes.CardCollection);
        game.UntilShown(Mark + "Tally Clerk");
        AssertTranslated(game);

        // No language is chosen after the restart, so the earlier choice must have been kept.
        game.RestartToHub();
        AssertTranslated(game);
    }

    [Fact]
    public void TheDeveloperPanelSelectsALanguage()
    {
        using var game = AtTranslatedHub();
        game.OpenPanel("Game");
        game.Click("Change Language");
        game.Click(Code);
        game.Click("Close");

        game.UntilShown(Mark + "Play");
    }

    static TestGame AtTranslatedHub()
    {
        var game = TestGame.AtHub(
            new()
            {
                Debug = true,
                Server = options => options with { Languages = ["en", Code] },
                Services = _ =>
                    Localiser.Current.Load(
                        new StringTable(
                            LocalisedString.DefaultTable,
                            new(Code),
                            Translate(Strings.EnglishTable().Entries)
                        )
                    ),
            }
        );
        game.Server.Backend.Storage.Publish("localisation", Code, () => Translate(Texts.English));
        return game;
    }

    // Figures, a rank's ordinal and the player's name are the same in every language.
    static void AssertTranslated(TestGame game)
    {
        var name = game.Server.Backend.Accounts.Find(game.PlayerId)!.DisplayName;
        // A text counts as untranslated when it starts with a letter: Play fails, while »Play and
        // 1,200 pass. An empty text does not match the pattern and is passed over.
        Assert.DoesNotContain(
            Sight.VisibleTexts(),
            text => text is [var first, ..] && char.IsLetter(first) && text != name
        );
    }

    /// <summary>
    /// Keys stay as they are, since texts are looked up by them; only the values get the mark, so
    /// Play becomes »Play.
    /// </summary>
    static Dictionary<string, string> Translate(IEnumerable<KeyValuePair<string, string>> english) =>
        english.ToDictionary(entry => entry.Key, entry => Mark + entry.Value);
}
