/*
 * Checks the easing curves and the components that run on them: single tweens, groups, button
 * feedback and animated showing and hiding. Tests start a run, advance the engine's time part of
 * the way and compare the value with what a linear curve should have reached. Many then interrupt
 * the run, since the main rule is how a replaced run ends and where the next one starts.
 * Tolerances on halfway values leave room for the length of a frame.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class EasingTests : IDisposable
{
    readonly TestEngine engine = new();

    public void Dispose() => engine.Dispose();

    static EasingUtils.CurveParams Linear(float seconds) => EasingUtils.CurveParams.FromDuration(seconds);

    T OnRect<T>(T component)
        where T : Component
    {
        engine.Add(SceneObject.CreateRect("Box", component));
        return component;
    }

    /// <summary>
    /// Grows from 0 to 1 in one second, so the scale equals the seconds played.
    /// </summary>
    TweenLocalScale Grow() =>
        OnRect(
            new TweenLocalScale
            {
                Start = Vector3.Zero,
                End = Vector3.One,
                curve = Linear(1),
            }
        );

    [Fact]
    public void EveryCurveRunsFromZeroToOne()
    {
        foreach (var type in Enum.GetValues<Curves.Type>())
        foreach (var direction in Enum.GetValues<Curves.Direction>())
        {
            Assert.Equal(0, Curves.Ease(0, type, direction, Curve.EaseInOut), 1e-6);
            Assert.Equal(1, Curves.Ease(1, type, direction, Curve.EaseInOut), 1e-6);
        }
    }

    /// <summary>
    /// Back and Elastic leave the range from 0 to 1 on purpose. The last two rows go past the end
    /// of the time: InOut hands back the 1.5 unchanged, while Out gives exactly 1, as 1 - 2^-15
    /// would miss the tolerance of 1e-5.
    /// </summary>
    [Theory]
    [InlineData(Curves.Type.Back, Curves.Direction.Out, 0.5f, 1.0876975f)]
    [InlineData(Curves.Type.Back, Curves.Direction.InOut, 0.25f, -0.0996818f)]
    [InlineData(Curves.Type.Bounce, Curves.Direction.Out, 0.5f, 0.765625f)]
    [InlineData(Curves.Type.Elastic, Curves.Direction.Out, 0.2f, 1.125f)]
    [InlineData(Curves.Type.Elastic, Curves.Direction.InOut, 0.6f, 1.1174616f)]
    [InlineData(Curves.Type.Exponential, Curves.Direction.InOut, 1.5f, 1.5f)]
    [InlineData(Curves.Type.Exponential, Curves.Direction.Out, 1.5f, 1f)]
    public void CurvesHaveTheirUsualShapes(Curves.Type type, Curves.Direction direction, float t, float expected) =>
        Assert.Equal(expected, Curves.Ease(t, type, direction), 1e-5);

    [Fact]
    public void ARunOfNoLengthShowsItsEndAtOnceAndCompletesAFrameLater()
    {
        engine.Step();
        List<float> steps = [];
        var run = EasingUtils.Ease(Linear(0), steps.Add);
        // The end value is there before any frame has passed, but the task is still open. Single
        // after the next step shows that finishing does not call back again.
        Assert.Equal((1, false), (steps.Single(), run.IsCompleted));

        engine.Step();
        Assert.Equal((1, true), (steps.Single(), run.IsCompletedSuccessfully));
    }

    [Fact]
    public void AFailingCallbackIsLoggedAndEndsTheRunNormally()
    {
        engine.ExpectError("during the easing function");
        Exception? reported = null;

        // The exception reaches the error callback and the log but not the awaiting caller, and
        // the callback with Assert.Fail must not be called.
        engine.Run(
            EasingUtils.Ease(
                Linear(1),
                _ => throw new FormatException(),
                default,
                () => Assert.Fail(),
                error => reported = error
            )
        );

        Assert.IsType<FormatException>(reported);
    }

    [Fact]
    public void ATweenKeepsItsSideAndASupersededRunEndsNormally()
    {
        var tween = Grow();
        Assert.True(tween.SetState(false).IsCompleted);

        var first = tween.Play(true);
        engine.Advance(0.5);
        // Half way there, the tween already counts as being on the true side, so asking for it
        // again starts nothing.
        Assert.True(tween.SetState(true).IsCompleted);

        var back = tween.SetState(false);
        engine.Advance(0.5);
        Assert.True(first.IsCompletedSuccessfully);
        // The way back starts from the 0.5 reached so far and still takes a full second, so half a
        // second later 0.25 is left.
        Assert.Equal(0.25, tween.Transform.LocalScale.X, 0.03);

        tween.Snap(true);
        engine.Run(back);
        Assert.Equal(Vector3.One, tween.Transform.LocalScale);
    }

    /// <summary>
    /// The first starts after 0.1 seconds and stands at 0.8 after 0.9. The third starts at 0.1 +
    /// 0.3 = 0.4 and stands at 0.5. If the empty place took a delay too, it would start at 0.7 and
    /// reach only 0.2. The whole ends at 1.4 seconds, within the 0.6 allowed below.
    /// </summary>
    [Fact]
    public void ACascadeSkipsEmptyPlacesAndReusesItsLastDelay()
    {
        var (first, third) = (Grow(), Grow());
        var group = OnRect(
            new TweenGroup
            {
                tweens = [first, null, third],
                isCascading = true,
                cascadeDelays = [0.1f, 0.3f],
            }
        );
        group.Snap(false);

        var play = group.Play(true);
        engine.Advance(0.9);

        Assert.Equal(0.8, first.Transform.LocalScale.X, 0.05);
        Assert.Equal(0.5, third.Transform.LocalScale.X, 0.05);
        engine.Run(play, seconds: 0.6);
    }

    [Fact]
    public void ADictionaryTweenPassesOnCancellationAndFollowsItsRectangle()
    {
        engine.ExpectError("Missing keyframe for nowhere");
        var offscreen = new RectRelativeValueVector2(
            new(RectRelativeValue.ValueType.Width, Negative: true, Offset: 10),
            0
        );
        var tween = OnRect(
            new TweenRectPositionFromValuesDictionary { values = [new("shown", default), new("hidden", offscreen)] }
        );

        var superseded = tween.SetState("shown");
        var hiding = tween.SetState("hidden");
        // An unknown key is logged and leaves the running tween alone.
        tween.Snap("nowhere");
        // Changed after the tween has begun, yet the new width counts: -200 + 10 = -190. Unlike
        // the scale tween above, this one ends a superseded run as cancelled.
        tween.RectTransform.SizeDelta = new(200, 50);
        engine.Run(hiding);

        Assert.True(superseded.IsCanceled);
        Assert.Equal(new(-190, 0), tween.RectTransform.AnchoredPosition);
    }

    [Fact]
    public void APressedButtonShrinksOnTopOfItsOwnScaleAndRecoversWhenDisabled()
    {
        var feedback = OnRect(new ButtonFeedback());
        feedback.Transform.LocalScale = new(2);

        feedback.OnPointerDown(new());
        engine.Advance(0.4);
        // Pressing multiplies the object's own scale by 0.9, so 2 becomes 1.8. Disabling must
        // return to 2, not to 1.
        Assert.Equal(1.8, feedback.Transform.LocalScale.X, 1e-4);

        feedback.Enabled = false;
        engine.Step();
        Assert.Equal(2, feedback.Transform.LocalScale.X);
    }

    [Fact]
    public void AButtonThatIsSwitchedOffWhileHeldGrowsBackOnceLetGo()
    {
        var feedback = OnRect(new ButtonFeedback());
        var button = feedback.SceneObject.Add(new Button());
        engine.Step();

        feedback.OnPointerDown(new());
        engine.Advance(0.4);
        Assert.Equal(0.9, feedback.Transform.LocalScale.X, 1e-4);
        // Switched off between press and release: the release must still undo the shrinking, or
        // the button would stay at 0.9.
        button.Interactable = false;
        feedback.OnPointerUp(new());
        engine.Advance(0.4);

        Assert.Equal(1, feedback.Transform.LocalScale.X, 1e-4);
    }

    [Fact]
    public void AHideKeepsItsObjectUntilTheEndAndAShowCanInterruptIt()
    {
        var tween = new TweenPlayer(Animate.Scale.From(0).To(1, 0.5f, Ease.Linear));
        var animation = new DoTweenSetActive { tweens = [tween] };
        var box = engine.Add(new SceneObject("Box", tween, animation));

        var hide = box.DoTweenSetActive(false);
        engine.Advance(0.25);
        // While hiding, the object itself is still active so that the tween can be seen, but
        // DoTweenIsActiveSelf already reports the state it is heading for.
        Assert.Equal((true, false), (box.ActiveSelf, box.DoTweenIsActiveSelf()));
        Assert.Equal(0.5, box.Transform.LocalScale.X, 0.04);

        var show = box.DoTweenSetActive(true);
        // The show ends the pending hide at once, so nobody awaiting it is left hanging and it
        // cannot switch the object off later.
        Assert.Equal((true, true, true), (hide.IsCompleted, animation.IsAnimating, animation.ActiveSelf));
        engine.Run(show);
        Assert.True(box.ActiveSelf);

        engine.Run(box.DoTweenDestroy());
        Assert.True(box.IsDestroyed);
    }

    [Fact]
    public void AHideThatIsCutShortWithItsSurroundingsIsOver()
    {
        var tween = new TweenPlayer(Animate.Scale.From(0).To(1, 0.5f, Ease.Linear));
        var box = new SceneObject("Box", tween, new DoTweenSetActive { tweens = [tween] });
        var screen = engine.Add(new SceneObject("Screen").WithChildren(box));

        var hide = box.DoTweenSetActive(false);
        engine.Advance(0.25);
        // Switching off the parent stops the tween half way. The hide must then count as finished
        // and leave the box inactive, or it would reappear with its parent.
        screen.SetActive(false);
        screen.SetActive(true);
        Assert.Equal((true, false), (hide.IsCompleted, box.ActiveSelf));
    }
}
