/*
 * Pushes routes at a running shell and checks what the navigator does with probe screens. A test
 * sets up Models, Progress or the navigator, moves with Go, which returns once the navigator is
 * idle, and then reads Calls, Shown or Reported from the fixture. Calls is one running log for the
 * whole test, so the assertions compare it entire, slice it, or clear it beforehand. The route
 * table is also checked directly, without navigating.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class SceneNavigatorTests : ShellFixture
{
    static Parameters AsDialog => new() { [Consts.NavigationParams.IsPopup] = true };

    static Parameters With(LoadingScreenOptions options) =>
        new() { [Consts.NavigationParams.LoadingScreenOptions] = options };

    /// <summary>
    /// The press may start a navigation, so this waits for the navigator to go idle before the
    /// caller asserts.
    /// </summary>
    void PressBack()
    {
        Engine.PressKey(Key.Escape);
        Settle();
    }

    [Fact]
    public void RoutesPushedTogetherAreShownInOrderAndShareOneBar()
    {
        // PushState does not wait, so the shop route is pushed while this one is still pending.
        // Home must still run through its whole life before Shop loads.
        History.PushState(Routes.Frontend);
        Go("/shop/gems");

        // Home and Shop both have a bar, yet "bar loaded" stands here once: the bar scene survives
        // the change of screen.
        Assert.Equal(
            ["bar loaded", "Home load", "Home focused", "Home away", "Home blurred", "Shop load", "Shop focused"],
            Calls
        );
        // The route "/shop/:Item" turns "gems" into the Item parameter, which the probe puts after
        // its scene name.
        Assert.True(Engine.Shows("Shop gems"));

        // Match has no bar, so the bar scene must be unloaded and its service must say that it is
        // hidden.
        Go(Routes.Match);
        Assert.Equal(["Match"], Shown);
        Assert.Null(Engine.Application.Scenes.Find(NavigationBarService.SceneName));
        Assert.False(Engine.Run(Services.Resolve<INavigationBarService>().IsShowing.FirstValue()));
    }

    /// <summary>
    /// Unforced, the same loader is kept: it notes "reload" and is not blurred. Forced, the old
    /// loader is blurred and a fresh one notes "load".
    /// </summary>
    [Theory]
    [InlineData(false, "Match away,Match reload,Match focused")]
    [InlineData(true, "Match away,Match blurred,Match load,Match focused")]
    public void TheScreenAlreadyShownIsLoadedAnewOnlyWhenForced(bool force, string expected)
    {
        Go(Routes.Match);
        Calls.Clear();

        Go(Routes.Match, new() { [Consts.NavigationParams.ForceReload] = force });

        Assert.Equal(expected.Split(','), Calls);
    }

    [Fact]
    public void DialogsOpenOverAPictureOfTheScreenAndLeaveNoHistory()
    {
        Go(Routes.Match);
        Go(Routes.Settings, AsDialog);
        // The picture taken for the first dialog is remembered to show that a second dialog reuses
        // it. A new one at that point would show Settings instead of Match.
        var picture = Find<ScreenshotBackgroundScreenViewModel>().Model!.Screenshot;
        Go(Routes.Quit, AsDialog);

        Assert.Equal(["Match", "Quit"], Shown);
        Assert.Same(picture, Find<ScreenshotBackgroundScreenViewModel>().Model!.Screenshot);
        Engine.Advance(0.3);
        Engine.Screenshot("shell/dialog-route");

        // A change of window size must reach the picture too, or it would no longer fit behind the
        // dialog.
        Engine.Platform.Size = new(400, 960);
        Engine.Advance(0.1);
        Assert.Equal(new(400, 960), Find<ScreenshotBackgroundScreenViewModel>().Model!.Screenshot!.Size);

        // Going to the route beneath the dialog closes the dialog and reloads the Match screen
        // that was there all along.
        Go(Routes.Match);
        Assert.Equal(["Match"], Shown);
        // Entries 0 and 1 are Match's load and focus. "covered" comes from NavigateAway with
        // isPopup true, where leaving for good would note "away".
        Assert.Equal(["Match covered", "Match blurred"], Calls[2..4]);
        Assert.Equal(["Quit away", "Quit blurred", "Match reload", "Match focused"], Calls[^4..]);
        Assert.All(History.GetHistory(out _), url => Assert.Equal(Routes.Match, url.AbsolutePath));
        // The background object outlives the dialog but is switched off; Find sees it because it
        // includes inactive objects.
        Assert.False(Find<ScreenshotBackgroundScreenViewModel>().SceneObject.ActiveSelf);
    }

    [Fact]
    public void TheBackKeyClosesTheNewestMenuThenGoesBackThenOpensTheSettings()
    {
        Go(Routes.Frontend);
        Go(Routes.Match);
        Navigator.AllowSettings(AllowSettingsReason.Frontend, true);
        Navigator.RegisterMenu("sort", () => Close("sort"));
        // This callback does not unregister its menu, so "filter" stays the newest and takes the
        // first press without closing.
        Navigator.RegisterMenu("filter", () => Calls.Add("filter is still opening"));
        Navigator.RegisterMenu("sort", () => Assert.Fail("The first registration wins."));

        PressBack();
        Navigator.UnregisterMenu("filter");
        // Registering again after the removal puts "filter" back on top with a callback that
        // closes it. The presses therefore reach filter, filter and sort, in that order.
        Navigator.RegisterMenu("filter", () => Close("filter"));
        PressBack();
        PressBack();
        Assert.Equal(["filter is still opening", "filter closed", "sort closed"], Calls[^3..]);
        Assert.Equal(Routes.Match, Path);

        // Reasons are combined as flags. Lifting UpgradeCard leaves GachaRewards set, so the next
        // press must still do nothing.
        Navigator.DisableBackButton(BackButtonDisableReason.UpgradeCard | BackButtonDisableReason.GachaRewards, true);
        Navigator.DisableBackButton(BackButtonDisableReason.UpgradeCard, false);
        PressBack();
        Assert.Equal(Routes.Match, Path);

        Navigator.DisableBackButton(BackButtonDisableReason.GachaRewards, false);
        // With no menu left, one press goes back to Home. The next finds no earlier screen and
        // opens Settings over it, which AllowSettings permitted above.
        PressBack();
        PressBack();
        Assert.Equal(["Home", "Settings"], Shown);
        Assert.Equal(
            Routes.Frontend,
            History.GetCurrentHistoryState().Parameters!.GetParam<string>(Consts.NavigationParams.ReturnURL)
        );

        // Acts as a real menu would: unless it unregistered itself, it would stay the newest and
        // swallow the next press.
        void Close(string menu)
        {
            Calls.Add($"{menu} closed");
            Navigator.UnregisterMenu(menu);
        }
    }

    /// <summary>
    /// Four ways for a model stream to fail before its first value, each with the exception
    /// expected inside the LoaderException. A stream that ends empty counts as a failure too, and
    /// NoAnswer is converted to ServerConnectionFailed.
    /// </summary>
    [Theory]
    [InlineData("throws", typeof(FormatException))]
    [InlineData("ends", typeof(InvalidOperationException))]
    [InlineData("hangs", typeof(TimeoutException))]
    [InlineData("goes unanswered", typeof(ServerConnectionFailed))]
    public void ALoadThatFailsIsReportedAndLeadsToAWorkingScreen(string fault, Type cause)
    {
        Models["Match"] = fault switch
        {
            "throws" => Observable.Throw<string>(new FormatException()),
            "ends" => Observable.Empty<string>(),
            "goes unanswered" => Observable.Throw<string>(new NoAnswer()),
            _ => Observable.Never<string>(),
        };

        // The hanging case gets past this line only if the navigator gives up within the 60
        // seconds that Settle allows.
        Go(Routes.Match);

        Assert.IsType(cause, Assert.IsType<LoaderException>(Reported.Single()).InnerException);
        Assert.Equal(["Match load", "Match away", "Match blurred", "Init load", "Init focused"], Calls);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void AStreamThatFailsLaterIsHandledOnce(bool hasExpired, int reports)
    {
        var models = new BehaviorSubject<string>("first");
        Models["Match"] = models;
        Go(Routes.Match);
        // Sending the recovery to Match itself makes each handling of the error visible as one
        // "Match reload" in Calls.
        Find<Probe>().navigationOverrideOnError = Routes.Match;
        // A failed subject repeats its error to new subscribers. Without this the reload would
        // pick it up and fail again, instead of getting the probe's default model.
        Models.Clear();

        // Both errors cause one reload, but only the FormatException is reported; expired data is
        // not.
        models.OnError(hasExpired ? new ExpiredDataException("season") : new FormatException());
        Engine.Advance(1);

        Assert.Equal((reports, 1), (Reported.Count, Calls.Count(call => call == "Match reload")));
    }

    [Fact]
    public void AModelThatTheEngineCannotShowIsNoReasonToLeaveTheScreen()
    {
        Engine.ExpectError("placed under itself");
        // This text makes ProbeView set its own transform as its parent, which the engine logs as
        // an error. The screen must stay and nothing may be reported.
        Models["Match"] = Observable.Return("misplaced");

        Go(Routes.Match);

        Assert.Equal(("Match", 0), (Shown.Single(), Reported.Count));
        Assert.True(Engine.HasLogged("placed under itself"));
    }

    [Fact]
    public void ASceneThatCannotLoadIsReportedAndThePlayerIsTakenBack()
    {
        Engine.ExpectError("A broken scene");
        // Goes up with each hold on the popups and down when that hold is disposed, so zero at the
        // end means none was left behind by the failed load.
        var holds = 0;
        Stub.For(Ftue)
            .Answer(
                nameof(IFtueService.CreateHideFtuePopupsDisposable),
                _ =>
                {
                    holds++;
                    return Disposable.Create(() => holds--);
                }
            );
        Go(Routes.Match);

        Go("/broken");

        Assert.Equal(("Match", 1, 0), (Shown.Single(), Reported.Count, holds));
        Assert.False(Find<LoadingScreenViewModel>().SceneObject.ActiveSelf);
    }

    [Fact]
    public void ASlowLoadShowsItsProgressAndCanBeCancelled()
    {
        var cancelled = false;
        Models["Match"] = Observable.Never<string>();
        Progress.OnNext(0.42f);
        // Pushed without Go, because this load does not end by itself and has to be cancelled
        // below.
        History.PushState(Routes.Match, With(new() { ShowCancel = true, OnCancelClicked = () => cancelled = true }));

        Engine.UntilShown("42");
        Engine.Screenshot("shell/loading");
        Engine.Click("Cancel");
        // One second is far less than Settle allows, so cancelling must free the navigator
        // promptly.
        Engine.Until(() => !Navigator.IsBusy, seconds: 1);

        Assert.Equal((true, "Match focused"), (cancelled, Calls[^1]));
    }

    [Fact]
    public void AQuickLoadGivesBackItsSpinnerAndItsBackground()
    {
        var background = new SceneObject("Background");

        Go(Routes.Match, With(new() { ShowSpinner = true, BackgroundTemplate = Template.From(() => background) }));

        Assert.Equal((0, true), (Services.Resolve<ILoadingSpinnerOverlay>().Counter.Value, background.IsDestroyed));
    }

    [Theory]
    [InlineData(Routes.Match, "Match")]
    [InlineData(Routes.Init, "Init")]
    public void APreloadIsHeldUntilItIsTakenOrDropped(string path, string scene)
    {
        // Read before preloading, so that the end of the test can show the priority was put back.
        var priority = Engine.Application.Scenes.BackgroundPriority;
        Go(Routes.Frontend);
        Navigator.PreloadScene(Routes.Match);
        // Asking twice for the same scene must not load it twice; Shown.Single below would throw
        // on a second Match.
        Navigator.PreloadScene(Routes.Match);
        Engine.Advance(1);
        Assert.Equal(["Home"], Shown);

        // Match takes the held scene, while Init drops it. Either way one screen remains.
        Go(path);

        Assert.Equal((scene, priority), (Shown.Single(), Engine.Application.Scenes.BackgroundPriority));
    }

    [Theory]
    [InlineData("/deck-edit/abc", SceneNames.CardCollection, "DeckId")]
    [InlineData("/card-collection/card-instance/abc", SceneNames.CardCollection, "CardInstanceId")]
    [InlineData("/card-collection/card/abc/not-enough-currency", SceneNames.NotEnoughCurrency, null)]
    [InlineData("/frontend/test/lineEffect", SceneNames.LineEffectTest, null)]
    [InlineData("/frontend/settings/quit", SceneNames.Quit, null)]
    public void TheRouteTableFindsScenesAndTheirParameters(string path, string scene, string? parameter)
    {
        var route = RouteTable.Create().GetRouteInfoForURL(new("velk://game" + path), out var parameters);

        // A null parameter means that the table returned no parameters at all, since Single would
        // throw on an empty set.
        Assert.Equal((scene, parameter), (route.Scene, parameters?.Keys.Single()));
    }
}
