/*
 * Starts the game from nothing and follows it to the hub, with and without trouble on the way.
 * Trouble is made in two ways: by stopping the server or starting it with other options, or by
 * injecting stubbed services into the InitLocationLoader on screen. Expected errors are announced
 * with ExpectError before they can occur. Most tests then remove the cause and check that the
 * player can still get to the hub, so the server has to be back before the last OK is clicked.
 */
using QuillmoorGames.Velk.Game.Authentication;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class StartUpTests
{
    [Fact]
    public void ANewPlayerReachesTheHubAndTheNextStartGoesStraightThere()
    {
        using var game = new TestGame();
        game.UntilShown("New player");
        game.Advance(1);
        game.Screenshot("start/new-player");
        game.Click("New player");
        game.Until(() => game.Get<INakamaConnection>().GetSession() is not null);
        game.Screenshot("start/signed-in");
        game.UntilRoute(Routes.Frontend);
        game.Screenshot("hub/hub");
        // The restart must not come before this file is written, as the second start is meant to
        // find the first one completed.
        game.Until(() => File.Exists(Path.Join(game.Application.Platform.DataPath, "firstboot_complete")));
        Assert.Equal(60, game.Get<ISettingsService>().DefaultSettings.Value?.FpsAutoLimit);
        var player = game.Get<INakamaConnection>().GetSession()!.UserId;

        game.Restart();
        // Nothing is clicked after the restart: the player is signed in again by the game itself,
        // under the same id.
        game.UntilRoute(Routes.Frontend);

        Assert.Equal(player, game.Get<INakamaConnection>().GetSession()!.UserId);
    }

    [Fact]
    public void WithTheServerDownThePlayerMayTakeTheirTimeAndThenTryAgain()
    {
        using var game = new TestGame();
        // Without its first letter the word fits in either case.
        game.ExpectError("onnection");
        game.StopServer();
        game.UntilShown("Connection failed");
        // More than a minute passes with the message open, and OK must still work afterwards.
        game.Advance(65);
        game.Screenshot("start/server-down");

        game.StartServer();
        game.Click("OK");
        game.ReachHub();
    }

    [Theory]
    [InlineData("Back at dawn.", null, "Back at dawn.")]
    [InlineData(null, "999.0", "Update needed")]
    public void ARefusalStaysUntilTheServerAdmitsTheGame(string? maintenance, string? minimumVersion, string notice)
    {
        using var game = new TestGame();
        // Each row sets one of the two reasons and leaves the other null, which decides the error,
        // the notice and the picture.
        game.ExpectError(maintenance is null ? nameof(MinimumClientVersion) : nameof(MaintenanceMode));
        game.ExpectError("Restarting game");
        game.StopServer();
        game.StartServer(options =>
            options with
            {
                MaintenanceReason = maintenance,
                MinimumClientVersion = minimumVersion is null ? null : new(minimumVersion),
            }
        );
        game.UntilShown(notice);
        game.Advance(65);
        game.Screenshot(maintenance is null ? "start/version" : "start/maintenance");
        Assert.True(game.Shows(notice));

        game.StopServer();
        game.StartServer();
        game.ReachHub();
    }

    [Fact]
    public void AStepThatFailsAfterSigningInIsReportedAndRepeated()
    {
        using var game = new TestGame();
        game.ExpectError("");
        var isSignedIn = false;
        // Passes the real answer on and only notes that the call came. It tells the test that
        // signing in is over, so that stopping the server hits a later step.
        game.Intercept(
            "get_current_season",
            answer =>
            {
                isSignedIn = true;
                return answer();
            }
        );
        game.SignIn();
        game.Until(() => isSignedIn);
        game.StopServer();
        game.Until(() => game.CanClick("OK"), seconds: 90);
        game.Screenshot("start/failed-step");

        game.StartServer();
        // More than one step may fail before the server answers again, so OK is clicked as often
        // as it appears until the hub is there.
        game.Until(
            () =>
            {
                if (game.CanClick("OK"))
                    game.Click("OK");
                return game.Route == Routes.Frontend;
            },
            seconds: 90
        );
    }

    [Fact]
    public void CardsThatNeverArriveAreReportedAfterHalfAMinuteAndFetchedAgain()
    {
        using var game = new TestGame();
        game.ExpectError("Timeout");
        game.UntilShown("New player");
        var loader = game.View<InitLocationLoader>();
        var cards = Stub.Of<ICardDataService>();
        // The task of a new completion source never ends, so the loader waits for cards until its
        // own time limit.
        var silent = Stub.For(cards).Answer(nameof(cards.WaitUntilLoaded), _ => new TaskCompletionSource().Task);
        // Takes everything but the cards from the game's services. Only this loader is given the
        // stub.
        using var withoutCards = Container.Build(bindings => bindings.Instance(cards), game.Services);
        withoutCards.Inject(loader);

        game.SignIn();
        // The time is counted from the request for the cards, not from the click. No message may
        // show after 29 seconds, and one must within 3 more.
        game.Until(() => silent.CallsTo(nameof(cards.FetchInitialData)).Count == 1);
        game.Advance(29);
        Assert.False(game.CanClick("OK"));
        game.Until(() => game.CanClick("OK"), seconds: 3);

        // The real services have to be back before OK, or the repeated attempt would wait for the
        // stub again.
        game.Services.Inject(loader);
        game.Click("OK");
        game.ReachHub();
    }

    [Fact]
    public void ASignInThatTheLineInterruptsIsRepeatedBeforeThePlayerHasToChoose()
    {
        var login = Stub.Of<IGeneralLoginService>();
        // One failure for each attempt: the first is reported and repeated with OK, the second
        // uses up the queue. A third attempt would find it empty, and Dequeue would throw.
        Queue<Exception> failures = new([new NoConnectionException(), new InvalidRefreshToken()]);
        Stub.For(login)
            .Answer(nameof(login.PlatformLoginButtonModel), _ => Observable.Return<PlatformLoginButtonModel?>(null))
            .Answer(nameof(login.LoginWithDevice), _ => Task.FromException(failures.Dequeue()));
        using var game = new TestGame();
        game.ExpectError(nameof(NoConnectionException));
        // The loader must get the stub before it signs in, so the test waits for no more than its
        // appearance.
        game.Until(() => Loaders().Any());
        using var services = Container.Build(bindings => bindings.Instance(login), game.Services);
        services.Inject(Loaders().Single());

        game.Click("OK");
        game.Until(() => failures.Count == 0);

        static IEnumerable<InitLocationLoader> Loaders() =>
            Sight.ActiveObjects().Select(node => node.GetComponent<InitLocationLoader>()).OfType<InitLocationLoader>();
    }

    [Fact]
    public void ASignInThatFailsReturnsToTheChoice()
    {
        using var game = new TestGame();
        game.ExpectError("");
        game.Until(() => game.CanClick("New player"));
        // Stopped only once the choice is on screen, so that the start succeeds and the sign-in is
        // what fails.
        game.StopServer();

        game.Click("New player");
        game.Until(() => game.CanClick("OK"), seconds: 60);
        game.Screenshot("start/sign-in-error");
        game.Click("OK");
        game.Click("Support");
        game.Screenshot("start/sign-in-failed");
        Assert.Equal([$"mailto:{Addresses.Support}"], game.Platform.OpenedUrls);

        game.StartServer();
        game.Click("Close");
        game.ReachHub();
    }

    [Fact]
    public void AVersionCheckThatKeepsFailingIsReportedAndRepeated()
    {
        using var game = new TestGame();
        game.ExpectError("");
        game.StopServer();
        // The server is running but expects a different key from the one the game sends, so it
        // answers and still refuses.
        game.StartServer(options => options with { ServerKey = "another" });

        game.Until(() => game.CanClick("OK"));

        game.StopServer();
        game.StartServer();
        game.Click("OK");
        game.ReachHub();
    }
}
