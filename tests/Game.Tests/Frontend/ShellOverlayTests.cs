/*
 * Checks what the shell lays over its pages: confirm dialogs, the loading spinner and the icons
 * that carry rewards to their counter. The tests resolve the service behind each overlay from the
 * shell that ShellFixture provides, call it directly, and then ask the engine what is shown or can
 * be clicked. Time is advanced in between, because the overlays take a moment to appear and
 * disappear.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class ShellOverlayTests : ShellFixture
{
    [Fact]
    public void ASecondQuestionTakesOverAndTheFirstIsAnsweredNo()
    {
        Go(Routes.Match);
        var popups = Services.Resolve<IPopupService>();
        var first = popups.ShowConfirmDialog(new() { Danger = true });
        var second = popups.ShowConfirmDialog(
            new() { Danger = true, DescriptionLocString = Strings.LoadingTipUpgrade }
        );

        // Nobody has clicked yet: the arrival of the second question alone answers the first with
        // false. The click below therefore belongs to the second.
        Assert.False(Engine.Run(first));
        Engine.Advance(0.4);
        Engine.Screenshot("shell/confirm");
        Engine.Click("Confirm");

        Assert.True(Engine.Run(second));
        Assert.False(Engine.Shows("Confirm"));
    }

    [Fact]
    public void AQuestionThatIsTakenBackCloses()
    {
        Go(Routes.Match);
        using var needless = new CancellationTokenSource();
        var question = Services.Resolve<IPopupService>().ShowConfirmDialog(new(), needless.Token);
        Engine.Advance(0.4);
        Assert.True(Engine.Shows("Confirm"));

        needless.Cancel();
        Engine.Advance(0.4);
        // Taking the question back cancels its task, which is different from an answer of false.
        Assert.True(question.IsCanceled);
        Assert.False(Engine.Shows("Confirm"));
    }

    [Fact]
    public void TheSpinnerBlocksInputOnlyForRequestsThatLast()
    {
        Engine.Add(WidePage(PrimaryButton("Buy")));
        var spinner = Services.Resolve<ILoadingSpinnerOverlay>();

        // This request ends after 0.4 seconds, and 0.3 seconds later the button is still free. The
        // next one is held for 0.9 seconds, long enough for the spinner to block it.
        using (spinner.MakeDisposable())
            Engine.Advance(0.4);
        Engine.Advance(0.3);
        Assert.True(Engine.CanClick("Buy"));

        using var request = spinner.MakeDisposable();
        Engine.Advance(0.9);
        Engine.Screenshot("shell/spinner");
        Assert.False(Engine.CanClick("Buy"));

        // The request is still open here; forbidding the spinner frees the button at once.
        spinner.AllowShow(false);
        Assert.True(Engine.CanClick("Buy"));
    }

    /// <summary>
    /// The number of icons is the amount divided by perIcon, rounded down and capped at mostIcons,
    /// where 0 means no cap: 1000 gives 12, 40 at ten each gives 4, and 9 at ten each gives none.
    /// </summary>
    [Theory]
    [InlineData(1000, 12)]
    [InlineData(5, 5)]
    [InlineData(0, 0)]
    [InlineData(40, 4, 10, 0)]
    [InlineData(9, 0, 10)]
    public void RewardsInARouteFlyToTheirCounterAndAddUp(int amount, int icons, int perIcon = 1, int mostIcons = 12)
    {
        var counter = new FlyingObjectsTarget { config = FlyingIcons.Currency("COINS") };
        (counter.config.amountPerObject, counter.config.maxObjectsPerTrigger) = (perIcon, mostIcons);
        Engine.Add(Layer(Layers.Bars, Picture(Emblems.Coin).Size(96).At(Anchor.TopRight, 60, 60).With(counter)));
        List<int> hits = [];
        counter.ObjectHit.Subscribe(hits.Add);
        // Requested before the flight starts so that its end cannot be missed. It is awaited in
        // the cases without icons too, so the end must be announced even then.
        var finished = counter.Finished.FirstValue();
        var flights = Services.Resolve<IFlyingObjectsService>();
        Parameters parameters = [];
        // The counter is for coins, so the 9 gems must not turn up among its hits.
        flights.AddToParameters(
            [new("COINS", amount, RewardType.Currency), new("GEMS", 9, RewardType.Currency)],
            parameters
        );

        Go(Routes.Match, parameters);
        if (icons > 5)
        {
            Engine.Until(() => hits.Count > 2);
            Engine.Step(4);
            Engine.Screenshot("shell/flight");
        }
        Engine.Run(finished);

        // Whoever comes back to that route has them already.
        Go(Routes.Frontend);
        History.Back();
        Settle();
        Engine.Advance(3);

        // The hits must add up to the full amount even where it does not divide evenly, as with
        // 1000 over 12 icons. When no icon flies, nothing is counted.
        Assert.Equal((icons, icons == 0 ? 0 : amount), (hits.Count, hits.Sum()));
        Assert.False(flights.FlyingObjectsCamera!.SceneObject.ActiveSelf);
    }
}
