/*
 * Checks the timers, number counters and currency pictures. Time tests move the engine's clock, or
 * step past a deadline, and read the bar, text or seconds that result. Counter tests queue or run
 * transitions and read the label, and the splitting and picture rules are tested without an
 * engine.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public class CounterTests
{
    /// <summary>
    /// 90061.2 seconds are 1 day, 1 hour, 1 minute and 1.2 seconds, and the last unit rounds up to
    /// 2. Values start at weeks, and units above the largest stay 0, so hours as the largest gives
    /// 24 + 1 = 25. NaN counts as zero.
    /// </summary>
    [Theory]
    [InlineData(90061.2, UiUtils.TimeUnits.Days, UiUtils.TimeUnits.Seconds, "0 1 1 1 2")]
    [InlineData(90061.2, UiUtils.TimeUnits.Hours, UiUtils.TimeUnits.Minutes, "0 0 25 1")]
    [InlineData(double.NaN, UiUtils.TimeUnits.Weeks, UiUtils.TimeUnits.Days, "0 0")]
    public void SecondsSplitIntoTheUnitsAskedFor(
        double seconds,
        UiUtils.TimeUnits largest,
        UiUtils.TimeUnits smallest,
        string expected
    ) => Assert.Equal(expected, string.Join(' ', UiUtils.TimeParametersForSeconds(seconds, largest, smallest).Values));

    [Fact]
    public void ACountdownDrainsItsBarAndFinishesOnce()
    {
        using var engine = new TestEngine();
        var bar = new Image();
        var countdown = engine.Add(
            SceneObject.CreateRect("Timer", bar).Add(new TimeRemainingViewModel { progressBar = bar })
        );
        engine.Step();
        var finished = 0;

        // Two of four seconds remain, so the bar is half full at once, before any frame runs.
        countdown.Model = new(4f, Time.UtcNow.AddSeconds(2)) { OnFinished = () => finished++ };
        Assert.Equal(0.5f, bar.FillAmount, 0.01f);

        // One second past the deadline, the bar stops at 0 and the callback has run a single time
        // despite the further frames.
        engine.Advance(3);
        Assert.Equal((0, 1), (bar.FillAmount, finished));
    }

    [Fact]
    public void ACounterStepsThroughQueuedNumbersAndLandsOnTheLast()
    {
        using var engine = new TestEngine();
        var label = new Label();
        var counter = engine.Add(
            SceneObject
                .CreateRect("Counter", label)
                .Add(new NumberChangeViewModel { text = label, numberInterval = 10 })
        );
        List<string> shown = [];
        // The label reaches 0 before it is watched, so the list opens with the current text and
        // not the label's initial one.
        engine.Run(counter.QueueModel(new(0)));
        Streams.Watch(() => label.Text).Subscribe(shown.Add);

        // This is not awaited, so 0 is queued while the count to 25 is under way. The counter
        // still reaches 25 before turning back, in steps of 10 with the last one cut short.
        counter.QueueModel(new(25)).Forget();
        engine.Step();
        engine.Run(counter.QueueModel(new(0)));

        Assert.Equal(["0", "10", "20", "25", "15", "5", "0"], shown);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AClampedCounterEndsAtZeroWithOrWithoutAPulse(bool pulses)
    {
        using var engine = new TestEngine();
        var label = new Label();
        var root = SceneObject.CreateRect("Counter", label);
        var counter = engine.Add(
            root.Add(
                new DoTweenNumberChangeViewModel
                {
                    text = label,
                    clampToZero = true,
                    pulseTransform = pulses ? root.Transform : null,
                }
            )
        );
        counter.Model = new(2);

        // The target is -3, but the clamp keeps the final text at 0, whether or not there is a
        // transform to pulse.
        engine.Run(counter.TransitionToModel(new(-3)), seconds: 5);

        Assert.Equal("0", label.Text);
    }

    /// <summary>
    /// The picture is the largest pile not above the amount: 299 gives 120, and exactly 8000 gives
    /// 8000. Below the smallest pile, or for a currency without piles, the plain id stays.
    /// </summary>
    [Theory]
    [InlineData("GEMS", 119, "GEMS")]
    [InlineData("GEMS", 299, "GEMS_120")]
    [InlineData("GEMS", 8000, "GEMS_8000")]
    [InlineData("COINS", 1499, "COINS_500")]
    [InlineData("TOKENS", 9000, "TOKENS")]
    public void MoreCurrencyIsDrawnAsABiggerPile(string currency, int amount, string picture) =>
        Assert.Equal(
            picture,
            new AssetModel(
                new BundleRewardItem
                {
                    AssetId = currency,
                    AssetType = AssetType.Currency,
                    Count = amount,
                },
                useCurrencyStacks: true
            ).AssetId
        );

    [Fact]
    public void ACountdownsTextFollowsItsSmallestUnit()
    {
        using var engine = new TestEngine();
        var label = new Label();
        var countdown = new TimeRemainingViewModel
        {
            timeText = new LocaliseText(),
            timeFormatStrings =
            [
                Text("{Weeks}w"),
                Text("{Days}d"),
                Text("{Hours}h {Minutes}m"),
                Text("{Minutes}m {Seconds}s"),
            ],
            MaxTimeUnits = UiUtils.TimeUnits.Hours,
            expiredString = Text("Ended"),
        };
        engine.Add(SceneObject.CreateRect("Countdown", label, countdown.timeText, countdown));
        var end = Time.UtcNow.AddHours(2);
        countdown.Model = new(start: null, end, formatTime: true);

        // The format follows the largest unit left. 3659 seconds still use hours and drop the 59
        // seconds, while 3599 switch to minutes and seconds. At 0 the expired text takes over.
        Assert.Equal(
            ["1h 1m", "1h 0m", "59m 59s", "59m 58s", "0m 1s", "Ended"],
            new[] { 3661, 3659, 3599, 3598, 1, 0 }.Select(TextWith)
        );

        string TextWith(int secondsLeft)
        {
            engine.Clock.Set(end.AddSeconds(-secondsLeft));
            engine.Step();
            return label.Text;
        }

        static LocalisedString Text(string english) => new(LocalisedString.DefaultTable, english, english);
    }

    [Fact]
    public void ACountdownIsTheSameInAnyTimeZone()
    {
        var formerZone = Environment.GetEnvironmentVariable("TZ");
        // The zone belongs to the whole process, so it must be put back. Using declarations are
        // disposed in reverse order, so the engine goes first and the zone is restored last.
        using var restore = Disposable.Create(() => UseZone(formerZone));
        UseZone("Asia/Tokyo");
        using var engine = new TestEngine();
        var countdown = engine.Add(new TimeRemainingViewModel());
        List<int?> seconds = [];
        countdown.SecondsRemaining.Subscribe(seconds.Add);

        // Tokyo is nine hours ahead of UTC, so mixing local and universal time would be out by
        // 32400 seconds. Both a Unix deadline and a local one must give 90.
        countdown.Model = new(duration: null, unixDeadline: engine.Clock.GetUtcNow().ToUnixTimeSeconds() + 90);
        countdown.Model = new(90f, Time.LocalNow.AddSeconds(90));

        Assert.Equal([90, 90], seconds);

        static void UseZone(string? zone)
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            // .NET caches the local zone, so the new variable has no effect until the cache is
            // cleared.
            TimeZoneInfo.ClearCachedData();
        }
    }
}
