/*
 * Checks the engine's waits and tasks against its simulated clock: cancelling, scaled delays,
 * failure, worker threads and debouncing. The clock moves when a test steps, advances or runs the
 * engine, so frame counts can be compared exactly.
 */
namespace Games.Quillmoor.Engine.Tests.Core;

public class TaskTests
{
    [Fact]
    public void ACancelledFrameWaitEndsOnTheNextFrameButAnAbandonedOneAtOnce()
    {
        using var engine = new TestEngine();
        using var source = new CancellationTokenSource();
        var frameWait = Wait.Seconds(5, source.Token).SuppressCancellation();
        var abandoned = Wait.All(Wait.Seconds(5), Wait.Seconds(6)).WaitAsync(source.Token).SuppressCancellation();

        source.Cancel();
        Assert.True(abandoned.IsCompleted);
        Assert.False(frameWait.IsCompleted);

        engine.Step();
        // The result of a wait with suppressed cancellation tells whether it was cancelled.
        Assert.True(frameWait.IsCompleted && frameWait.Result);
    }

    /// <summary>
    /// A second is 60 frames, or 30 at double scale; even a wait of zero takes one frame.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(1, 1, 60)]
    [InlineData(1, 2, 30)]
    public void ADelayCountsScaledFramesAndResumesWithinTheLast(double seconds, float scale, int frames)
    {
        using var engine = new TestEngine();
        Time.Scale = scale;

        Assert.Equal(frames, engine.Run(FrameAfterWaiting()));

        async Task<int> FrameAfterWaiting()
        {
            // All and Timeout wrap the delay to show that neither adds a frame of its own.
            await Wait.All(Wait.Seconds(seconds)).Timeout(TimeSpan.FromSeconds(9));
            return Time.Frame;
        }
    }

    [Fact]
    public void WaitingForAllFailsAtTheFirstFailure()
    {
        using var engine = new TestEngine();
        // The first wait would take 100 seconds; the second times out after one, well within the
        // two granted below.
        var all = Wait.All(Wait.Seconds(100), Wait.Seconds(100).Timeout(TimeSpan.FromSeconds(1)));

        Assert.Throws<TimeoutException>(() => engine.Run(all, seconds: 2));
    }

    [Fact]
    public void GameTimeStandsStillWhileAWorkerRuns()
    {
        using var engine = new TestEngine();

        Assert.True(engine.Run(ResumesOnMainThread()));
        // The worker sleeps 50 real milliseconds; a clock running freely meanwhile would count far
        // more frames.
        Assert.InRange(Time.Frame, 1, 10);

        static async Task<bool> ResumesOnMainThread()
        {
            await Worker.Run(() => Thread.Sleep(50));
            return MainThread.IsCurrent;
        }
    }

    [Fact]
    public void DebouncingGivesTheLastValueOfABurstOnTheGameClock()
    {
        using var engine = new TestEngine();
        var property = new ReactiveProperty<int>();
        List<int> byFrame = [],
            byTime = [];
        property.DebounceFrames(1).Subscribe(byFrame.Add);
        property.Debounce(TimeSpan.FromSeconds(1)).Subscribe(byTime.Add);

        property.Value = 1;
        engine.Step();
        property.Value = 2;
        property.Value = 3;
        engine.Advance(0.9);
        // Setting 3 again is no change and must not restart the wait. The second since the first 3
        // is up at 1.0, within the 1.1 advanced; a restarted wait would have delivered nothing
        // yet.
        property.Value = 3;
        engine.Advance(0.2);

        Assert.Equal([1, 3], byFrame);
        Assert.Equal([3], byTime);
    }
}
