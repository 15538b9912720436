namespace Games.Quillmoor.Engine.Tests.Core;

public class TaskTests
{
    [Fact]
    public void A_cancelled_frame_wait_ends_on_the_next_frame_but_an_abandoned_one_at_once()
    {
        using var engine = new TestEngine();
        using var source = new CancellationTokenSource();
        var frameWait = Wait.Seconds(5, source.Token).SuppressCancellation();
        var abandoned = Wait.All(Wait.Seconds(5), Wait.Seconds(6)).WaitAsync(source.Token).SuppressCancellation();

        source.Cancel();
        Assert.True(abandoned.IsCompleted);
        Assert.False(frameWait.IsCompleted);

        engine.Step();
        Assert.True(frameWait.IsCompleted && frameWait.Result);
    }

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(1, 1, 60)]
    [InlineData(1, 2, 30)]
    public void A_delay_counts_scaled_frames_and_resumes_within_the_last(double seconds, float scale, int frames)
    {
        using var engine = new TestEngine();
        Time.Scale = scale;

        Assert.Equal(frames, engine.Run(FrameAfterWaiting()));

        async Task<int> FrameAfterWaiting()
        {
            await Wait.All(Wait.Seconds(seconds)).Timeout(TimeSpan.FromSeconds(9));
            return Time.Frame;
        }
    }

    [Fact]
    public void Waiting_for_all_fails_at_the_first_failure()
    {
        using var engine = new TestEngine();
        var all = Wait.All(Wait.Seconds(100), Wait.Seconds(100).Timeout(TimeSpan.FromSeconds(1)));

        Assert.Throws<TimeoutException>(() => engine.Run(all, seconds: 2));
    }

    [Fact]
    public void Game_time_stands_still_while_a_worker_runs()
    {
        using var engine = new TestEngine();

        Assert.True(engine.Run(ResumesOnMainThread()));
        Assert.InRange(Time.Frame, 1, 10);

        static async Task<bool> ResumesOnMainThread()
        {
            await Worker.Run(() => Thread.Sleep(50));
            return MainThread.IsCurrent;
        }
    }

    [Fact]
    public void Debouncing_gives_the_last_value_of_a_burst_on_the_game_clock()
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
        property.Value = 3;
        engine.Advance(0.2);

        Assert.Equal([1, 3], byFrame);
        Assert.Equal([3], byTime);
    }
}
