using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class ScenePlayableDirectorTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly ScenePlayableDirector director = new();
    readonly List<double> starts = [];
    int disposals;

    public void Dispose() => engine.Dispose();

    TimelinePlayer Queue(double length, double blockTime = 0, ScenePlayableDirectorPlayOptions options = default)
    {
        var player = new TimelinePlayer([Cue.End(length), new FinishBlockingMarker { Time = blockTime }]);
        engine.Add(new SceneObject("Effect", player));
        options.BeforeStartAction = () => starts.Add(Math.Round(Time.Now, 1));
        options.DisposeAction = () => disposals++;
        director.AddPlayableGraphEntry(director.MakePlayableGraphEntry(player, options));
        return player;
    }

    [Fact]
    public void EachPlayStartsAtTheBlockTimeOfTheLastAndTheRunEndsWithThem()
    {
        Queue(1, blockTime: 0.5);
        Queue(4, blockTime: 2, new() { Speed = 2 });
        Queue(0.5, options: new() { WaitUntilEmpty = true });

        engine.Run(director.PlayGraph());

        Assert.Equal([0, 0.5, 2.5], starts);
        Assert.Equal((3, 3), (Math.Round(Time.Now), disposals));
    }

    [Fact]
    public void AForgottenPlayReleasesTheRunAndIsDisposedAtItsOwnEnd()
    {
        var forgetMe = new BehaviorSubject<bool>(false);
        Queue(2, options: new() { ForgetMeObservable = forgetMe });
        Queue(1, options: new() { IsValidCheck = () => false });

        var run = director.PlayGraph();
        engine.Advance(0.5);
        forgetMe.OnNext(true);
        engine.Run(run, seconds: 0.1);
        Assert.Equal(1, disposals);

        engine.Run(director.WaitForCurrentlyPlaying());
        engine.Step();
        Assert.Equal(2, disposals);
    }

    [Fact]
    public void ATimelineThatStopsBeforeItsMarkerDoesNotBlockTheMatchForEver()
    {
        var player = Queue(2, blockTime: 2, new() { UseRealBlockTime = true });

        var run = director.PlayGraph();
        player.Pause();
        engine.Advance(3);
        Assert.False(run.IsCompleted);

        player.Stop();
        engine.Run(run, seconds: 0.1);
    }

    [Fact]
    public void AStandalonePlayIsRestartedAfterAPause()
    {
        Queue(1, options: new() { Standalone = true }).Pause();

        engine.Until(() => disposals == 1, seconds: 1.2);
    }
}
