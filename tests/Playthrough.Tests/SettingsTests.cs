/*
 * Plays through the settings and the dialogs reached from them, in a whole game with its own
 * server. Most tests begin with AtSettings or TestGame.AtHub, act through clicks and keys, and
 * wait for a route or a text before they go on. What they check is taken from the screen, from the
 * game's services or from the platform that the test game provides. The helpers at the end pair a
 * click with the wait that must follow it, because the next click needs the new screen to be
 * there.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Content.Records;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class SettingsTests
{
    [Fact]
    public void EverySettingTakesEffectAndSurvivesARestart()
    {
        using var game = AtSettings();
        // The switch for vibration is absent until something listens to the haptic presets. So the
        // test leaves, subscribes and opens the settings anew before it clicks the switch.
        Assert.False(game.Shows("Vibration"));
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);

        using var motor = Haptics.Current.Presets.Subscribe(_ => { });
        OpenSettings(game);
        game.Screenshot("settings/general");
        game.Click(game.View<GeneralSettingsViewModel>().enableHaptics);

        game.Click("Graphics");
        game.Click("Auto");
        // Choose finds a setting by the value it shows now, so these two lines rely on High and
        // Max being selected beforehand.
        Choose(game, "High", "Medium");
        Choose(game, "Max", "Low");
        game.Screenshot("settings/graphics");
        AssertGraphics();

        game.Click("Audio");
        game.UntilShown("Music");
        SetVolume("Volume", 0.75f);
        SetVolume("Music", 0.5f);
        SetVolume("Effects", 0.25f);
        game.Screenshot("settings/audio");
        // Taken after the click and compared after the restart, so the test holds whichever way
        // the click turned the switch.
        var haptics = game.Get<ISettingsService>().HapticsEnabled.Value;
        game.ClickBesideDialog();
        game.UntilRoute(Routes.Frontend);

        game.Restart();
        // The music must be playing before the test goes on to the hub, and its volume is read at
        // that point: the saved setting has to work during the start already.
        game.Until(() => SoundEngine.Current.IsPlaying(Sounds.FrontendMusic));
        // The sound parameter counts to 100, where the setting counts to 1. A parameter without a
        // value becomes 0 and fails.
        Assert.Equal(50, GAME_PARAMETERS.MUSIC_VOLUME.Get() ?? 0, tolerance: 5);
        game.ReachHub();
        var settings = game.Get<ISettingsService>();
        AssertGraphics();
        Assert.Equal(haptics, settings.HapticsEnabled.Value);
        Assert.Equal(0.75, settings.MasterVolume.Value, tolerance: 0.05);
        Assert.Equal(0.5, settings.MusicVolume.Value, tolerance: 0.05);
        Assert.Equal(0.25, settings.SfxVolume.Value, tolerance: 0.05);

        void SetVolume(string name, float volume)
        {
            // The slider has no name to find it by, so the way leads from the one label with this
            // text up two parents and down to the slider.
            var heading = Sight.VisibleLabels().Single(label => Sight.TextOf(label) == name);
            var slider = heading.Transform.Parent!.Parent!.GetComponentInChildren<Slider>()!.RectTransform.ScreenRect();
            // Clicks at a fraction of the width, at half the height. For a slider that begins at x
            // = 100 and is 200 wide, 0.75 gives x = 250. The click need not land on the exact
            // value, hence the tolerances above.
            game.Click(slider.Min + slider.Size * new Vector2(volume, 0.5f));
        }

        // Asks the display and the application rather than the settings, so a choice that is
        // stored but not applied fails. It runs once after the choices and once after the restart.
        void AssertGraphics()
        {
            Assert.Equal(30, game.Platform.Display.TargetFrameRate);
            Assert.Equal(1, game.Application.Quality.Level);
            Assert.True(game.Application.Quality.ResolutionScale < 1);
        }
    }

    [Fact]
    public void ARenameShowsInTheHub()
    {
        using var game = AtSettings();
        Open(game, "Change name", Routes.ChangeName);
        var name = game.View<NameChangeViewModel>().nameChangeInput!.Text;
        // A blank name is accepted by the dialog but changes nothing: it closes, and on reopening
        // the former name is there.
        game.Fill(game.View<NameChangeViewModel>().nameChangeInput!, " ");
        game.Click("Save");
        game.UntilRoute(Routes.Settings);

        Open(game, "Change name", Routes.ChangeName);
        Assert.Equal(name, game.View<NameChangeViewModel>().nameChangeInput!.Text);
        // The hub must show this name without its tags, which is checked at the end.
        game.Fill(game.View<NameChangeViewModel>().nameChangeInput!, "  <b>Harbour Cat</b> ");
        game.Type("!");
        // Escape must leave the dialog open here, since Save is clicked next.
        game.PressKey(Key.Escape);
        game.Screenshot("settings/name");
        game.Click("Save");
        game.UntilRoute(Routes.Settings);
        game.Screenshot("settings/after-name");
        game.Click(game.View<SettingsScreenViewModel>().closeButton!);
        game.UntilRoute(Routes.Frontend);

        Assert.True(game.Shows("Harbour Cat"));
    }

    [Fact]
    public void ADialogLeavesTheTabOfItsScreenLit()
    {
        using var game = TestGame.AtHub();
        game.Open(Routes.News);
        game.Click(game.View<TopBarViewModel>().settingsButton!);
        game.UntilRoute(Routes.Settings);
        Open(game, "Change name", Routes.ChangeName);
        game.Type("!");
        game.Click("Save");
        game.UntilRoute(Routes.Settings);
        game.Screenshot("settings/from-news");

        // Single fails if no tab is lit as well as if two are, so this also rules out that the
        // settings left a second tab selected.
        var lit = Sight.ActiveObjects().SelectMany(node => node.GetComponents<NavigationTabViewModel>());
        Assert.Equal(NavigationTab.News, lit.Single(tab => tab.Model is { Selected: true }).Model!.TabType);
    }

    [Fact]
    public void ADialogOpenedInHasteLeadsBackToTheSettings()
    {
        using var game = TestGame.AtHub();
        game.Click(game.View<TopBarViewModel>().settingsButton!);
        game.Until(() => game.CanClick("Change name"));
        // Makes sure that the test meets its case: the button can already be clicked while the
        // navigator is still at work.
        Assert.True(game.Get<ISceneNavigator>().IsBusy);

        // Raised on the button directly, right after the check, so that the navigator has no time
        // to finish.
        game.View<GeneralSettingsViewModel>().changeNameButton!.RaiseClick();
        game.UntilRoute(Routes.ChangeName);
        game.Click("Cancel");

        game.UntilRoute(Routes.Settings);
    }

    [Fact]
    public void TheTutorialsNameStepGoesOnToMatchmakingOnce()
    {
        using var game = TestGame.AtHub();
        game.Open(Routes.FtueName, new() { [Game.Data.Consts.NavigationParams.IsPopup] = true });
        // Listening begins once the dialog is open, so the list holds only the places that follow
        // it.
        List<string> visited = [];
        game.Get<INavigationService>().OnLocationChanged += (url, _) => visited.Add(url.AbsolutePath);

        var save = game.View<NameChangeViewModel>().confirmButton!;
        save.RaiseClick();
        // The second click comes before the game can react to the first. If both were obeyed, the
        // list below would have more than its two entries.
        save.RaiseClick();
        game.UntilRoute(Routes.Matchmaking);

        Assert.Equal([Routes.Frontend, Routes.Matchmaking], visited);
    }

    [Fact]
    public void SettingsOpenWithoutTheDevicesDefaults()
    {
        using var game = TestGame.AtHub();
        var settings = game.Get<ISettingsService>();
        // Both the defaults and the player's own values are gone before the screen opens, so it
        // has neither to fall back on.
        settings.DefaultSettings.Value = null;
        (settings.ResolutionScale.Value, settings.HapticsEnabled.Value) = (null, null);

        game.Open(Routes.Settings);
        game.Click("Graphics");
        game.UntilShown("Max");
    }

    [Fact]
    public void AnAccountWithASecondDeviceCanBeLeft()
    {
        using var game = TestGame.AtHub();
        var connection = game.Get<INakamaConnection>();
        // Switching is only possible for an account with another device; with a single one the
        // button is disabled, as a later test shows. The account is then fetched again so that the
        // game learns of the link.
        game.Run(connection.Client.LinkDeviceAsync(connection.GetSession(), "a-second-device").Tracked());
        game.Run(connection.UpdateAccount());
        // Announced before the click, because leaving the account restarts the game and reports
        // this as an error.
        game.ExpectError("Restarting game for switch_account");

        game.Open(Routes.SwitchAccount);
        game.Click("Switch");

        game.UntilShown("New player");
    }

    [Fact]
    public void TheOnlyDeviceCannotSwitchAccountButCanDeleteIt()
    {
        using var game = AtSettings();
        // Kept from before the deletion, to show at the end that the hub was reached with another
        // account.
        var player = game.Get<INakamaConnection>().GetSession()!.UserId;
        Open(game, "Switch account", Routes.SwitchAccount);
        game.Screenshot("settings/switch");
        Assert.False(game.View<SwitchAccountScreenViewModel>().confirmButton!.Interactable);
        game.Click("Cancel");
        game.UntilRoute(Routes.Settings);

        Open(game, "Delete account", Routes.DeleteAccount);
        game.Screenshot("settings/delete");
        game.ExpectDeletion();
        game.Click("Delete");
        game.Click("OK");
        game.UntilShown("New player");
        game.ReachHub();

        Assert.NotEqual(player, game.Get<INakamaConnection>().GetSession()!.UserId);
    }

    [Fact]
    public void LinksOpenAndEscapeLeadsBackOneStepAtATime()
    {
        const string terms = "https://velk.example/terms";
        const string privacy = "https://velk.example/privacy";
        const string forum = "https://velk.example/forum";
        // The legal links come from the configuration and the social link from the server's
        // storage, so both are set before the game reaches the hub.
        using var game = new TestGame(
            new() { ConfigOverrides = [$"{{legal: {{termsOfServiceUrl: '{terms}', privacyPolicyUrl: '{privacy}'}}}}"] }
        );
        game.Server.Backend.Storage.Publish(
            "static_data",
            "socials",
            () => new { Socials = new[] { new SocialLink("social_forum", forum) } }
        );
        game.ReachHub();
        game.Click(game.View<TopBarViewModel>().settingsButton!);
        game.UntilRoute(Routes.Settings);
        game.Click(game.View<SocialIconViewModel>());
        game.Click("Legal");
        game.Click("Privacy policy");
        game.Screenshot("settings/legal");
        // From here on a link cannot be opened, and its address is shown as text instead.
        game.Platform.HasBrowser = false;
        game.Click("Terms of service");
        game.UntilShown(terms);
        game.Advance(0.5);
        game.Screenshot("settings/no-browser");
        game.Click("OK");
        game.Advance(0.5);
        // This Escape closes the legal texts only; the one at the end of the test closes the
        // settings.
        game.PressKey(Key.Escape);
        game.Until(() => !game.Shows("Privacy policy"));
        SocialIconModel.Opening(new() { Url = "file:///etc/passwd" }, game.Get<IErrorService>()).OnClick!();
        // Exactly the two links clicked while there was a browser, in that order: neither the
        // terms nor the address of a local file may appear.
        Assert.Equal([forum, privacy], game.Platform.OpenedUrls);

        game.Advance(0.5);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void WithoutAButtonForItTheBackKeyLeadsToQuitting()
    {
        using var game = AtSettings();
        HideQuitButton();
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Quit);
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);

        // In the hub the back key opens the settings. They have their quit button again, so it is
        // hidden a second time.
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Settings);
        HideQuitButton();
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Quit);
        game.Screenshot("settings/quit");
        game.Click("Quit");
        Assert.Equal(ExitRequest.Quit, game.Application.ExitRequest);

        void HideQuitButton()
        {
            // Time passes before the change so that the screen has settled, and after it so that
            // the key finds the button gone.
            game.Advance(0.5);
            game.View<SettingsScreenViewModel>().quitGameButton!.SetActive(false);
            game.Advance(0.5);
        }
    }

    [Fact]
    public void ARenameThatFailsCanBeTriedAgainOrLeft()
    {
        using var game = AtSettings();
        game.ExpectError("");
        Open(game, "Change name", Routes.ChangeName);
        // A lone < is refused, whereas the complete tags in the rename test are let through and
        // removed.
        game.Fill(game.View<NameChangeViewModel>().nameChangeInput!, "Harbour <3 Cat");
        game.Click("Save");
        game.UntilShown("A name needs a letter that can be shown, and no < or >.");
        game.Advance(0.5);
        game.Screenshot("settings/name-refused");
        // A refused name is the player's to correct, so the message must not carry an error code.
        Assert.False(game.Shows(Strings.ErrorCode.GetText()));
        game.Click("OK");

        game.Fill(game.View<NameChangeViewModel>().nameChangeInput!, "Harbour Cat");
        // The name is valid now, so what fails this time is the connection. The dialog must
        // outlast that too, since Cancel is clicked in it afterwards.
        game.StopServer();
        game.Click("Save");
        game.Until(() => game.CanClick("OK"), seconds: 60);
        game.StartServer();
        game.Click("OK");

        game.Click("Cancel");
        game.UntilRoute(Routes.Settings);
    }

    [Fact]
    public void TheTutorialsMatchCanBeReplayedWhateverTheDeck()
    {
        using var game = AtSettings();
        var decks = game.Get<IDeckService>();
        var deck = decks.SelectedDeck.Current()!;
        // Leaves the selected deck one card short, and saves it so, before the tutorial is
        // started.
        decks.RemoveCardFromDeck(deck.Id, deck.Deck.Cards[0]);
        game.Run(decks.SaveAllDecks());

        // Clicked twice in quick succession, the entry must still lead into a match that begins
        // properly.
        game.DoubleClick(Strings.SettingsTutorial.GetText());
        game.UntilRoute(Routes.Match, seconds: 60);
        game.UntilShown("Click to continue");
    }

    /// <summary>
    /// The caller owns the game and disposes of it.
    /// </summary>
    static TestGame AtSettings()
    {
        var game = TestGame.AtHub();
        OpenSettings(game);
        return game;
    }

    static void OpenSettings(TestGame game)
    {
        game.Click(game.View<TopBarViewModel>().settingsButton!);
        game.UntilRoute(Routes.Settings);
    }

    static void Open(TestGame game, string entry, string route)
    {
        game.Click(entry);
        game.UntilRoute(route);
    }

    /// <summary>
    /// The first click opens the list through the value shown, the second picks from it. The pause
    /// lets the list go before the next click looks for a text.
    /// </summary>
    static void Choose(TestGame game, string current, string option)
    {
        game.Click(current);
        game.Click(option);
        game.Advance(0.5);
    }
}
