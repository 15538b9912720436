/*
 * Plays timelines in simulated frames and checks which notifications arrive, in what order, and
 * which pose is left behind. Player puts a TimelinePlayer and a Receiver on one scene object, so a
 * delivered marker lands in the shared heard list and then goes to react, through which a test
 * pauses or moves the player from inside the notification. xunit makes a new instance for every
 * case, so engine, heard and react start fresh, and Dispose ends the engine.
 */
namespace Games.Quillmoor.Engine.Tests;

public sealed class TimelineTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly List<string> heard = [];
    Action<TimelinePlayer, string>? react;

    public void Dispose() => engine.Dispose();

    static Note At(double time, string id, NotificationOptions options = NotificationOptions.None) =>
        new(id, options) { Time = time };

    /// <summary>
    /// X runs from 0 to the given number of seconds in that same time, so X reads as the time the
    /// timeline has applied to the pose.
    /// </summary>
    static Channel Slide(float seconds) => Animate.X.From(0).To(seconds, seconds, Ease.Linear);

    TimelinePlayer Player(Timeline timeline)
    {
        var player = new TimelinePlayer(timeline);
        engine.Add(new SceneObject("Player", player, new Receiver(this)));
        return player;
    }

    [Fact]
    public void MarkersFireInOrderAndThePlayerStopsOnItsEndPose()
    {
        // The markers are listed out of order to show that time decides, and 0.5 and 0.501 lie
        // less than a frame of 1/60 second apart.
        var player = Player([At(1, "end"), At(0, "start"), At(0.501, "b"), At(0.5, "a"), Slide(1)]);

        player.Play();
        engine.Advance(1.1);

        Assert.Equal(["start", "a", "b", "end"], heard);
        // Time is back at 0 while X stays at 1, so stopping resets the clock without undoing the
        // pose.
        Assert.Equal(
            (false, false, 0, 1),
            (player.IsPlaying, player.IsGraphValid, player.Time, player.Transform.LocalPosition.X)
        );
    }

    [Fact]
    public void AJumpBackFiresAllButOnceMarkersAgainUntilTheLoopIsLeft()
    {
        var player = Player([
            At(0.1, "before"),
            At(0.3, "once", NotificationOptions.Once),
            At(0.4, "each"),
            At(0.5, "jump"),
        ]);
        // heard already holds the current id here. The first jump is the fourth entry, so time
        // goes back to 0.2, behind "once" and "each" but past "before"; the second is the sixth,
        // so time is left alone and the timeline runs out.
        react = (origin, id) => origin.Time = id == "jump" && heard.Count < 6 ? 0.2 : origin.Time;

        player.Play();
        engine.Until(() => !player.IsPlaying);

        Assert.Equal(["before", "once", "each", "jump", "each", "jump"], heard);
    }

    [Fact]
    public void APauseHoldsAtItsMarkerAndLosesNoneOfThoseJustAfter()
    {
        var player = Player([At(0.5, "wait"), At(0.5, "same"), At(0.501, "next"), Slide(1)]);
        react = (origin, id) => (id == "wait" ? origin : null)?.Pause();

        player.Play();
        engine.Advance(2);
        // Two seconds have gone by, yet time stands at exactly 0.5, and "same" waits although it
        // shares that time.
        Assert.Equal(("wait", 0.5, 0.5f), (heard.Single(), player.Time, player.Transform.LocalPosition.X));

        player.Resume();
        // One frame is enough, as "next" lies just 0.001 seconds after the pause.
        engine.Step();
        Assert.Equal(["wait", "same", "next"], heard);
    }

    [Fact]
    public void AJumpForwardsDeliversOnlyRetroactiveMarkers()
    {
        var player = Player([
            At(0.2, "plain"),
            At(0.3, "retroactive", NotificationOptions.Retroactive),
            At(0.9, "ahead"),
        ]);

        // The jump from 0 passes over both "plain" and "retroactive"; "ahead" is then reached by
        // ordinary play.
        player.Time = 0.8;
        player.Play();
        engine.Advance(1);

        Assert.Equal(["retroactive", "ahead"], heard);
    }

    /// <summary>
    /// At speed 2, 1.25 seconds cover 2.5 units of a timeline 1 long. Hold stays at 1 after one
    /// beat; Loop makes two passes and a half, with beats at 0.25, 1.25 and 2.25. Just the Loop row
    /// would reveal a lost speed, since Hold ends the same at speed 1.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Hold, 1, 1)]
    [InlineData(WrapMode.Loop, 0.5, 3)]
    public void SpeedSetAfterARebuildSurvivesAndTheWrapModeDecidesTheEnd(WrapMode mode, double time, int fired)
    {
        var player = Player([At(0.25, "beat"), Cue.End(1)]);
        player.WrapMode = mode;

        player.RebuildGraph();
        player.Speed = 2;
        player.Play();
        engine.Advance(1.25);

        Assert.Equal((true, time, fired), (player.IsPlaying, Math.Round(player.Time, 2), heard.Count));
    }

    [Fact]
    public void NamesAreResolvedLateAndSkippingToTheEndLeavesTheEndPose()
    {
        var card = engine.Add(new SceneObject("Card"));
        var player = Player([Cue.On("card", Slide(2)), At(1, "skipped")]);

        // The graph is built before "card" refers to anything, so the name has to be looked up
        // later than this.
        player.RebuildGraph();
        player.SetReference("card", card.Transform);
        // Setting the time and evaluating applies the pose at 2 without playing, which is why
        // "skipped" is not heard.
        player.Time = player.Duration;
        player.Evaluate();
        player.Stop();

        Assert.Equal((2, 0, 0), (card.Transform.LocalPosition.X, player.Transform.LocalPosition.X, heard.Count));
    }

    [Fact]
    public void AControlClipDrivesAChildWithItsMarkersAndRevertsItsActivation()
    {
        var child = Player([At(0, "first"), At(1, "last"), Slide(1)]);
        var parent = Player([
            new ControlTrack
            {
                new ControlClip
                {
                    Source = child.SceneObject,
                    Start = 0.5,
                    ControlsActivation = true,
                },
            },
            Cue.End(2),
        ]);

        parent.Play();
        // The clip begins at 0.5, so until then it keeps the child inactive, from the moment of
        // Play.
        Assert.False(child.SceneObject.ActiveSelf);

        engine.Advance(1);
        parent.Pause();
        engine.Advance(1);
        // The parent paused at 1, half a second into the clip, and the child must wait with it.
        // The tolerance is a little over one frame.
        Assert.Equal(0.5, child.Transform.LocalPosition.X, 0.02);

        parent.Resume();
        engine.Advance(0.75);
        Assert.Equal(["first", "last"], heard);
        // The parent is at 1.75 and the child ended at 1.5, so the clip has switched it off again
        // but kept its end pose.
        Assert.Equal((false, 1), (child.SceneObject.ActiveSelf, child.Transform.LocalPosition.X));

        engine.Advance(0.5);
        // At 2.25 the parent's timeline is over, and the child gets back the active state it had
        // before Play.
        Assert.True(child.SceneObject.ActiveSelf);
    }

    [Fact]
    public void AClipShorterThanAFrameStillPlaysOnce()
    {
        // The clip spans 0.501 to 0.502 and so falls between two frames; it must still get one
        // frame, at full progress.
        Player([
                new Track
                {
                    new LoggingClip(heard) { Start = 0.501, Duration = 0.001 },
                },
                Cue.End(1),
            ])
            .Play();

        engine.Advance(1.1);

        Assert.Equal(["play", "frame 1", "pause", "destroyed"], heard);
    }

    [Fact]
    public void OverlappingTweenClipsBlendAndTheLastOneHolds()
    {
        var card = engine.Add(new SceneObject("Card")).Transform;
        var player = Player([
            new LocalTransformTrack { Binding = card }.With(Stay(4, start: 0), Stay(8, start: 1)),
            Cue.End(5),
        ]);

        // The clips overlap from 1 to 2. At 1.75 the second has three quarters of the weight: 4 ×
        // 0.25 + 8 × 0.75 = 7. At 4 both are over and the later one's 8 remains.
        Assert.Equal([4, 7, 8], new[] { 0.5, 1.75, 4 }.Select(XAt));

        float XAt(double time)
        {
            player.Time = time;
            player.Evaluate();
            return card.LocalPosition.X;
        }

        static LocalTransformClip Stay(float x, double start)
        {
            // Start and end positions are equal, so a change in X can come from blending alone.
            var clip = new LocalTransformClip { Start = start, Duration = 2 };
            clip.Template.Position.Set(new(x, 0, 0), new(x, 0, 0));
            return clip;
        }
    }

    sealed class Note(string id, NotificationOptions options) : NotificationMarker(id, options);

    sealed class Receiver(TimelineTests test) : Component, INotificationReceiver
    {
        public void OnNotify(TimelinePlayer origin, NotificationMarker notification)
        {
            // Recording comes before reacting, because reactions count the current marker through
            // heard.
            test.heard.Add(notification.Id);
            test.react?.Invoke(origin, notification.Id);
        }
    }

    sealed class LoggingClip(List<string> log) : TimelineClip
    {
        public override ClipBehaviour CreateBehaviour(TimelinePlayer player) => new Behaviour(log);

        sealed class Behaviour(List<string> log) : ClipBehaviour
        {
            public override void OnClipPlay() => log.Add("play");

            public override void ProcessFrame() => log.Add($"frame {Progress}");

            public override void OnClipPause() => log.Add("pause");

            public override void OnGraphDestroyed() => log.Add("destroyed");
        }
    }
}
