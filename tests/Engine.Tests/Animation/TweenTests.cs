/*
 * Checks curves, tweens, sequences, clips and the animator by advancing a simulated clock and
 * reading the values they write. Tests of plain tweens animate the value field through Move, while
 * the others animate a scene object's position. Expected numbers follow from linear easing and
 * known durations; rounding or a tolerance absorbs the part of a frame by which a result may be
 * off.
 */
namespace Games.Quillmoor.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    readonly TestEngine engine = new();
    float value;

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// The getter lets a tween read its start from value when its turn comes, which sequences rely
    /// on.
    /// </summary>
    Tween Move(float end, float seconds) =>
        Tween.To(() => value, next => value = next, end, seconds).WithEase(Ease.Linear);

    [Fact]
    public void SmoothCurvesPassThroughTheirKeysAndNeverOvershoot()
    {
        // Between the equal keys at 1 and 2 a careless spline would bulge above 10. The times -1
        // and 9 lie outside the keys and give the nearest end's value.
        var curve = Curve.Smooth((0, 0), (1, 10), (2, 10), (4, 2));

        Assert.Equal([0, 0, 10, 10, 2, 2], new float[] { -1, 0, 1, 1.5f, 4, 9 }.Select(curve.Evaluate));
        Assert.All(Enumerable.Range(0, 400), step => Assert.InRange(curve.Evaluate(step / 100f), 0, 10));
        Assert.Equal(2.5f, Curve.Linear((0, 0), (2, 10)).Evaluate(0.5f), 4);
    }

    [Fact]
    public void ASequenceStartsEachPartWhereTheLastLeftOffAndCanBeScrubbedBack()
    {
        var calls = 0;
        // The parts run 0 to 1 up, callback at 1, pause until 2, then 2 to 3 down. At 2.5 the
        // value is 5 only if the last Move starts from 10, not from the 0 that held when it was
        // appended.
        var sequence = Tween
            .Sequence()
            .Append(Move(10, 1))
            .AppendCallback(() => calls++)
            .AppendPause(1)
            .Append(Move(0, 1))
            .KeptAlive();

        engine.Advance(2.5);
        Assert.Equal((5, 1), (MathF.Round(value), calls));

        sequence.GoTo(0.25f);
        // GoTo leaves the sequence standing. Had it played on, it would now be at 1.25, with the
        // value at 10 and the callback run again.
        engine.Advance(1);
        Assert.Equal((2.5f, 1), (value, calls));

        // Completing from 0.25 passes the callback at 1 once more, hence two calls.
        sequence.Complete();
        Assert.Equal((0, 2), (value, calls));
    }

    [Fact]
    public void AnEndlessSequenceRepeatsItsCallbacksUntilKilledByItsId()
    {
        var calls = 0;
        Tween
            .Sequence()
            .Append(Move(1, 0.5f))
            .AppendCallback(() => calls++)
            .WithLoops(Tween.Forever)
            .WithTarget(this, "pulse");

        // A pass takes 0.5 seconds, so the callback has run at 0.5, 1 and 1.5. The last second of
        // the test would add two more if the kill had failed.
        engine.Advance(1.6);
        Tween.KillAll(this, "other");
        Assert.True(Tween.AnyPlaying(this, "pulse"));

        Tween.KillAll(this, "pulse");
        engine.Advance(1);
        Assert.Equal(3, calls);
    }

    [Fact]
    public void ATweenDiesWithItsTarget()
    {
        var box = engine.Add(new SceneObject("Box"));
        var tween = box.TweenTo(Animate.X, 10, 1).OnComplete(() => Assert.Fail("It outlived its target."));

        box.Destroy();
        engine.Advance(2);

        Assert.False(tween.IsAlive);
    }

    [Fact]
    public void ATweenPlayerShowsItsStartDuringTheDelayAndTurnsBackHalfWay()
    {
        // Relative makes -10 and 0 offsets from where the box stands, so from 100 it travels 90 to
        // 100. The box is moved there before Restart.
        var player = new TweenPlayer(Animate.X.From(-10).To(0, 1, Ease.Linear).Relative()) { delay = 0.5f };
        var box = engine.Add(new SceneObject("Box", player)).Transform;
        box.LocalPosition = new(100, 0, 0);

        player.Restart();
        Assert.Equal(90, box.LocalPosition.X);

        // Half a second of delay and half of motion bring it to 95; a quarter second backwards
        // gives 92.5.
        engine.Advance(1);
        player.PlayBackwards();
        engine.Advance(0.25);
        Assert.Equal(92.5, box.LocalPosition.X, 0.2);

        // A quarter second of motion is left. The 0.4 seconds granted would not cover the delay of
        // 0.5 as well, so the way back must not wait for it.
        engine.Run(player.WaitForEnd(), seconds: 0.4);
        Assert.Equal(90, box.LocalPosition.X);
    }

    [Fact]
    public void ALoopingClipRaisesEachEventOncePerPass()
    {
        List<string> events = [];
        var clip = new AnimationClip("Spin", Animate.X.From(0).To(1, 1)) { Loops = true }
            .WithEvent(0, _ => events.Add("start"))
            .WithEvent(0.5f, _ => events.Add("half"));
        engine.Add(new SceneObject("Box", new ClipPlayer(clip))).GetComponent<ClipPlayer>()!.Play("Spin");

        // Passes begin at 0 and 1, so the events fall at 0, 0.5, 1 and 1.5.
        engine.Advance(1.75);

        Assert.Equal(["start", "half", "start", "half"], events);
    }

    [Fact]
    public void AnAnimatorFollowsItsBooleansAndSnapsAtInfiniteSpeed()
    {
        var animator = new Animator()
            .WithState("Off", new("Off", Animate.X.From(0).Hold(1)))
            .WithState("On", new("On", Animate.X.From(0).To(8, 1)))
            .WithToggle("Raised", new("Raise", Animate.Y.From(0).To(4, 1)));
        var box = engine.Add(new SceneObject("Box", animator)).Transform;

        animator.SetBool("On", true);
        animator.SetBool("Raised", true);
        animator.Speed = float.PositiveInfinity;
        // At infinite speed a single frame carries both one-second clips to their ends.
        engine.Step();
        Assert.Equal(new(8, 4, 0), box.LocalPosition);

        animator.Speed = 1;
        animator.SetBool("Raised", false);
        // Lowering the toggle runs Y back from 4 to 0 over its second, while the "On" state keeps
        // X at 8.
        engine.Advance(1.1);
        Assert.Equal(new(8, 0, 0), box.LocalPosition);
    }
}
