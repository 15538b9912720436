/*
 * Plays tween components on objects in a TestEngine, moves time on with Advance, Step or Run, and
 * reads back the property that the tween should have changed. The first test puts many tween types
 * through one local helper, Check; the others each build a scene for one behaviour, such as
 * relative ends, property blocks or a toggle that changes mid-turn. Objects are added to the
 * engine before anything is played, and values are read at moments chosen to fall inside or after
 * a curve.
 */
using Games.Quillmoor.UIFramework;
using Games.Quillmoor.UIFramework.Responsive;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class TweenComponentTests : IDisposable
{
    const string Input = "_Glow";

    /// <summary>
    /// xUnit creates the class anew for each test, so no objects and no elapsed time carry over
    /// from one test to the next.
    /// </summary>
    readonly TestEngine engine = new();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void EachTweenDrivesItsOwnPropertyAndStopsAtItsEnd()
    {
        var (half, three) = (new Vector2(0.5f), new Vector3(3));
        Check(new TweenRectAnchorMin { End = half }, box => box.RectTransform.AnchorMin);
        Check(new TweenRectAnchorMax { End = Vector2.One }, box => box.RectTransform.AnchorMax);
        Check(new TweenRectPosition { End = half }, box => box.RectTransform.AnchoredPosition);
        Check(new TweenRectSize { End = half }, box => box.RectTransform.SizeDelta);
        Check(new TweenRectHeight { End = 40 }, box => box.RectTransform.SizeDelta.Y);
        Check(new TweenLocalPosition { End = three }, box => box.Transform.LocalPosition);
        Check(new TweenCanvasAlpha { End = 0.5f }, box => box.GetComponent<CanvasGroup>()!.Alpha, new CanvasGroup());
        Check(new TweenImageColour { End = Colour.Red }, box => box.GetComponent<Image>()!.Colour, new Image());
        Check(
            new TweenLineColour { End = Colour.Red },
            box => box.GetComponent<LineRenderer>()!.EndColour,
            new LineRenderer()
        );
        // The reader looks at this very material, so the tween has to write to the one assigned to
        // the image, not to a private copy.
        var material = new Material();
        Check(
            new TweenImageShaderFloat { End = 2, ValueName = Input },
            _ => material.GetFloat(Input),
            new Image { Material = material }
        );

        void Check<T>(TypedTween<T> tween, Func<SceneObject, T> read, params Component[] driven)
            where T : struct
        {
            var box = engine.Add(SceneObject.CreateRect("Box", [tween, .. driven]));
            tween.curve = new(0.2f, Curves.Type.Back);
            var play = tween.Play(true);
            // Guards the check below: a property that equalled End from the start would prove
            // nothing.
            Assert.NotEqual(tween.End, read(box));

            // After 0.12 of 0.2 seconds the play is still running, yet the value must equal End
            // exactly, although a Back curve by itself runs past its target.
            engine.Advance(0.12);
            Assert.False(play.IsCompleted);
            Assert.Equal(tween.End, read(box));
        }
    }

    [Fact]
    public void ASlideByTheRectsWidthEndsAtTheWidthItHasByThen()
    {
        var tween = new TweenRectPositionFromValues
        {
            End = new(new(RectRelativeValue.ValueType.Width), 0),
            curve = new(1),
        };
        var keyed = new TweenRectPositionDictionary { values = [new("up", new(0, 30))] };
        var box = engine.Add(SceneObject.CreateRect("Box", tween, keyed)).RectTransform;

        var sliding = tween.SetState(true);
        engine.Advance(0.2);
        // The rect grows while the slide of 1 second is under way, so an end worked out from the
        // width at the start would miss 250.
        box.SizeDelta = new(250, 50);
        engine.Run(sliding);
        Assert.Equal(new(250, 0), box.AnchoredPosition);

        engine.Run(keyed.SetState("up"));
        Assert.Equal(new(0, 30), box.AnchoredPosition);
    }

    [Fact]
    public void CopiesOfALoopRunOutOfStep()
    {
        var copies = Enumerable.Range(0, 4).Select(_ => Kit.Box().Spins(10)).ToList();
        foreach (var copy in copies)
            engine.Add(copy.With(new DoTweenPhaseOffset { tweenAnimation = copy.GetComponent<TweenPlayer>() }));
        engine.Step(3);

        // Two different rotations among the four are enough: some copies may share a phase.
        Assert.True(copies.DistinctBy(copy => copy.Transform.LocalRotation).Count() > 1);
    }

    [Fact]
    public void AMeshTweenStartsFromTheSharedMaterialAndLeavesItAlone()
    {
        var mesh = new MeshRenderer { SharedMaterial = new Material().With(Input, 4) };
        var tween = new TweenMeshShaderFloat
        {
            ValueName = Input,
            End = 8,
            curve = EasingUtils.CurveParams.FromDuration(1),
        };
        engine.Add(new SceneObject("Mesh", mesh, tween));

        tween.SetState(true).Forget();
        engine.Advance(0.5);

        var block = new PropertyBlock();
        mesh.GetPropertyBlock(block);
        // Halfway from 4 to 8 is 6, whereas a tween that started from 0 would only be at 4 by now.
        Assert.Equal(6, block.GetFloat(Input), 0.1f);
        Assert.Equal(4, mesh.SharedMaterial.GetFloat(Input));
    }

    [Fact]
    public void AnArrowFinishesItsTurnWhateverTheToggleDoesMeanwhile()
    {
        var (toggle, arrow) = (new Toggle { IsOn = true }, new SceneObject("Arrow"));
        engine.Add(
            SceneObject.CreateRect("Toggle", toggle, new ToggleSceneObjects { arrowObject = arrow }).WithChildren(arrow)
        );
        engine.Step();
        Assert.Equal(180, Turn(), 0.5f);

        toggle.IsOn = false;
        engine.Advance(0.25);
        Assert.InRange(Turn(), 60, 120);

        // Switches back at about mid-turn. The arrow must still come to rest at 0, the angle for
        // off, although the toggle is on again.
        toggle.IsOn = true;
        engine.Advance(1);
        Assert.Equal(0, Turn(), 0.5f);

        float Turn() => Quaternion.Angle(Quaternion.Identity, arrow.Transform.Rotation);
    }

    [Fact]
    public void AResponsiveFitterWaitsForItsShapeOfScreen()
    {
        var box = SceneObject.CreateRect(
            "Box",
            new LayoutElement { PreferredWidth = 333 },
            new ResponsiveContentFitter { restrictTo = ScreenType.Landscape, HorizontalFit = FitMode.PreferredSize }
        );
        engine.Add(SceneObject.CreateRect("Canvas", new Canvas()).WithChildren(box));
        // The engine's initial screen does not count as landscape, so the fitter must leave the
        // width alone until the size becomes 960 by 540.
        engine.Step(2);
        Assert.NotEqual(333, box.RectTransform.Rect.Width);

        engine.Platform.Size = new(960, 540);
        engine.Step(2);
        Assert.Equal(333, box.RectTransform.Rect.Width);
    }
}
