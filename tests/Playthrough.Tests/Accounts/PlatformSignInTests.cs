/*
 * Plays through signing in, linking and switching accounts with a fake phone platform, and checks
 * the outcome in the accounts that the server holds. Tests drive the game by its captions and
 * routes, then compare LinksOf, a sorted text of the account's platforms and devices. Toggle
 * presses the platform button and waits for those links to change. The phone's Answer has to be
 * set before the click that needs it.
 */
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class PlatformSignInTests
{
    const string Button = FakeGameServices.Caption;

    readonly FakeGameServices phone = new();

    [Fact]
    public void APlayerWhoCancelsMayTryAgainAndIsThenRememberedByTheDevice()
    {
        using var game = new TestGame(phone.Setup);
        game.ExpectError("was cancelled");
        game.ExpectError(nameof(PlatformLoginFailed));
        phone.Answer = SignInStatus.Canceled;
        game.UntilShown(Button);
        game.Advance(1);
        game.Screenshot("sign-in/choice");
        game.Click(Button);
        game.UntilShown("Could not sign in");
        game.Click("OK");
        game.Click("Close");

        phone.Answer = SignInStatus.Success;
        game.Click(Button);
        game.UntilRoute(Routes.Frontend, seconds: 60);
        var player = game.PlayerId;
        // Signing in by platform from the start keeps both links, unlike linking from the
        // settings, where the platform replaces the device.
        Assert.Equal("device google", LinksOf(game));

        // This start presses no sign-in button, so reaching the same player shows that the login
        // was remembered.
        game.RestartToHub();
        Assert.Equal(player, game.PlayerId);
        Assert.False(game.HasLogged(FakeGameServices.ProofOf(phone.User)));
    }

    [Fact]
    public void ASignInThatTheLineLosesCanBeTriedAgain()
    {
        using var game = new TestGame(new() { Line = true });
        game.UntilShown("New player");
        game.Line!.State = LineState.Silent;
        game.Click("New player");
        game.UntilShown("Connection failed");
        game.Click("OK");
        game.UntilShown("Sign-in failed");
        game.Advance(1);
        game.Screenshot("sign-in/failed");
        game.Click(Scenes.Strings.LoginFailedClose.GetText());

        // The line has to work again before the retry, since a silent one would only fail the
        // sign-in once more.
        game.Line.State = LineState.Working;
        game.ReachHub();
    }

    [Fact]
    public void ThePlatformAndTheDeviceTakeEachOthersPlace()
    {
        using var game = TestGame.AtHub(phone.Setup);
        game.Open(Routes.Settings);

        // The account starts with only its device. Linking leaves "google" alone, unlinking brings
        // "device" back so that the account can still be reached, and linking again shows that the
        // round can be repeated.
        Toggle(game, "google");
        game.Screenshot("sign-in/linked");
        Toggle(game, "device");
        Toggle(game, "google");
    }

    [Fact]
    public void ALinkedAccountCanBeLeftAndFoundAgainButItsPlatformUserServesNoOther()
    {
        using var game = TestGame.AtHub(phone.Setup);
        var first = game.PlayerId;
        game.ExpectError("Restarting game for switch_account");
        game.Open(Routes.Settings);
        Toggle(game, "google");
        game.Click("Switch account");
        game.Click("Switch");

        game.UntilShown("New player");
        game.ReachHub();
        Assert.NotEqual(first, game.PlayerId);
        game.Open(Routes.Settings);
        game.Click(Button);
        game.UntilShown("Already linked");
        game.Click("OK");
        // The refused link leaves the second account as it was, with only its device.
        Assert.Equal("device", LinksOf(game));

        // Makes the next start stop at the sign-in choice, where the platform button can lead back
        // to the first account.
        game.Get<ILocalGameDataService>().ManualLogin = true;
        game.Restart();
        game.UntilShown(Button);

        // Until then the silent attempt that each start makes is under way.
        game.Advance(1);
        game.Click(Button);
        game.UntilRoute(Routes.Frontend, seconds: 60);
        Assert.Equal(first, game.PlayerId);
    }

    [Theory]
    [InlineData(NativeLoginPlatform.Steam, "steam")]
    [InlineData(NativeLoginPlatform.GameCenter, "gamecenter")]
    public void ANativeLoginTakesThePlaceOfTheDevice(NativeLoginPlatform platform, string name)
    {
        // Built with the fake platform's prefix, so the server's check accepts it and finds the
        // user "otter".
        var proof = FakeGameServices.ProofOf("otter");
        var native = Stub.Of<INativeLoginService>();
        Stub.For(native)
            .Answer("Platform", _ => platform)
            .Answer("PlatformName", _ => name)
            .Answer("Available", _ => true)
            .Answer("IdToken", _ => proof)
            .Answer(
                "GameCenterLoginCredentials",
                _ => new GameCenterLoginCredentials("velk", "otter", proof, "salt", "url", "1")
            );
        var setup = phone.Setup;
        // Both sets of bindings run: the phone's supplies the button that is pressed below, and
        // the added one supplies the native login.
        using var game = TestGame.AtHub(
            setup with
            {
                Services = setup.Services + (bindings => bindings.Instance(native)),
            }
        );
        var player = game.PlayerId;
        Assert.Equal(name, LinksOf(game));

        game.RestartToHub();
        Assert.Equal(player, game.PlayerId);

        game.Open(Routes.Settings);
        // Google takes the place of Steam but joins Game Center, so the links become "google" in
        // one case and "gamecenter google" in the other. The next press removes Google and leaves
        // the native login alone in both.
        Toggle(game, platform == NativeLoginPlatform.Steam ? "google" : "gamecenter google");
        Toggle(game, name);
        Assert.False(game.HasLogged(proof));
    }

    /// <summary>
    /// Presses the platform button once and waits until the server holds exactly these links, given
    /// in sorted order. The button must then show itself connected just when "google" is among
    /// them.
    /// </summary>
    static void Toggle(TestGame game, string links)
    {
        game.Click(Button);
        game.Until(() => LinksOf(game) == links, what: $"the links '{links}'");

        // The button takes the next press once the platform has signed out, which may take three seconds.
        game.Advance(3.5);
        Assert.Equal(
            links.Contains("google"),
            game.View<PlatformLoginButtonViewModel>().connectedContainer!.ActiveSelf
        );
    }

    /// <summary>
    /// Reads the links from the server's accounts, not from the screen. Each device adds the word
    /// "device", and sorting makes the text independent of the order they are stored in, as in
    /// "device google".
    /// </summary>
    static string LinksOf(TestGame game)
    {
        var accounts = game.Server.Backend.Accounts;
        var account = accounts.Find(game.PlayerId)!;
        var links = accounts
            .PlatformUsersOf(account)
            .Select(user => user.Platform)
            .Concat(accounts.DevicesOf(account).Select(_ => "device"));
        return string.Join(' ', links.Order());
    }
}
