/*
 * Builds the tutorial's two pointing hands, one that taps and one that drags, and puts them under
 * one controller on an overlay. Both start in Hand, which makes the glove, the ring behind it and
 * the pointer that carries them; TapHand and DragHand then add their animations. The glove's pivot
 * is its fingertip, so it shrinks and turns about the point it touches. For the tapping hand,
 * TouchesEdge places glove and ring within the pointer every frame, so its timeline animates only
 * scale and alpha.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Scenes;

public static partial class TutorialOverlays
{
    const float HandSize = 192;
    /// <summary>
    /// The drag's enter timeline ends at this scale and its exit timeline starts from it, so the
    /// glove does not jump between them.
    /// </summary>
    const float Pressing = 0.86f;

    const string HandOutline =
        "M66 112V30A14 14 0 0 1 94 30V72A13 13 0 0 1 119 77A13 13 0 0 1 143 84A12 12 0 0 1 165 92V128Q165 150 151 166V178H83V168"
        + "Q52 146 32 114Q27 102 38 97Q52 93 66 112Z";
    const string Knuckles = "M94 72V98M119 77V101M143 84V105";

    /// <summary>Where in the picture the finger touches.</summary>
    static readonly Vector2 Fingertip = new(80 / HandSize, 1 - 20 / HandSize);

    static Sprite Glove { get; } =
        Sprite.Paint(
            (int)HandSize,
            (int)HandSize,
            canvas =>
            {
                // Painted from back to front: the blurred edge must come first, or it would darken
                // the glove.
                canvas.Path(HandOutline, Brush.Solid(Palette.Deep.WithAlpha(0.7f)).Stroked(12).Blurred(4));
                canvas.Path(HandOutline, Brush.Vertical(16, 178, Palette.Text, Palette.BrassLight));
                canvas.Path(HandOutline + Knuckles, Brush.Solid(Palette.Ink).Stroked(5));
            }
        );

    static FtuePromptController Prompts()
    {
        var controller = new FtuePromptController { dragPrompt = DragHand(), tapPrompt = TapHand() };
        return Overlay(order: 3, controller.dragPrompt, controller.tapPrompt).As(controller);
    }

    static TapPromptController TapHand()
    {
        // It does not glide: it would first point at where an earlier step left it, perhaps rounds ago.
        var prompt = Hand(new TapPromptController { tweenSpeed = 0 }, out var glove, out var ripple);
        prompt.With(new TouchesEdge(prompt, glove, ripple));
        // The glove is smallest at 0.3 + 0.15 = 0.45 s, just when the ring sets out. The ring has
        // faded by 0.95 s, before the loop starts again at 1.2 s.
        prompt.playableDirector = prompt.As(
            new TimelinePlayer([
                Animate.Scale.Of(glove).From(1).Hold(0.3f).To(Pressing, 0.15f).To(1, 0.3f).Hold(0.45f),
                .. Ripple(ripple, at: 0.45f),
            ])
            {
                WrapMode = WrapMode.Loop,
            }
        );
        return prompt;
    }

    static DragPromptController DragHand()
    {
        var prompt = Hand(new DragPromptController(), out var glove, out var ripple);
        // It reaches in from the side, because the card's name is underneath.
        glove.Turned(65);
        prompt.playableDirector = prompt.As(new TimelinePlayer());
        prompt.pointerCanvasGroup = prompt.pointer.As<CanvasGroup>();
        (prompt.startDelay, prompt.moveAudio) = (0.3f, Sounds.PromptMove);
        prompt.movementCurve = new(0.9f, Curves.Type.Sine, Curves.Direction.InOut);
        prompt.lateralMotion = new Vector3(30, 0, 0);
        prompt.lateralMotionCurve = Curve.Smooth((0, 0), (0.5f, 1), (1, 0));
        prompt.enterTimeline =
        [
            Animate.Alpha.Of(prompt.pointer).From(0).To(1, Pace.Quick),
            Animate.Scale.Of(glove).From(1.1f).Hold(0.15f).To(Pressing, 0.2f).Hold(0.1f),
        ];
        // The ring runs from 0.01 to 0.51 s. It lies inside the pointer, whose own fade starts at
        // 0.4 s, so its end is dimmed by both.
        prompt.exitTimeline =
        [
            Animate.Scale.Of(glove).From(Pressing).To(1.1f, 0.2f),
            Animate.Alpha.Of(prompt.pointer).From(1).Hold(0.4f).To(0, 0.2f).Hold(0.2f),
            .. Ripple(ripple, at: 0.01f),
        ];
        return prompt;
    }

    /// <summary>
    /// The ring is invisible until the given time, jumps to full alpha there, and fades over the
    /// same 0.5 s in which it grows.
    /// </summary>
    static Channel[] Ripple(Image ring, float at) =>
        [
            Animate.Scale.Of(ring).From(0.2f).Hold(at).To(1, 0.5f, Ease.OutCubic),
            Animate.Alpha.Of(ring).From(0).SetAt(at, 1).To(0, 0.5f),
        ];

    static T Hand<T>(T prompt, out Image glove, out Image ripple)
        where T : HandPrompt
    {
        ripple = Shape(Shapes.Ring, Palette.BrassLight.WithAlpha(0)).Size(HandSize).At(Anchor.Centre);
        glove = Picture(Glove).Size(HandSize).At(Anchor.Centre).Turned(20);
        glove.RectTransform.Pivot = Fingertip;
        prompt.pointer = Box(ripple, glove).Size(0).At(Anchor.Centre).Hidden().RectTransform;
        (prompt.appearAudio, prompt.actionSuccessAudio) = (Sounds.PromptAppear, Sounds.PromptClick);
        prompt.disappearAudio = Sounds.PromptDisappear;
        return Part(prompt, prompt.pointer).Hidden();
    }

    /// <summary>
    /// Draws the hand at the edge of what it points at, so that the words there can be read: below it, or above where the
    /// screen ends.
    /// </summary>
    sealed class TouchesEdge(TapPromptController prompt, Image glove, Image ripple) : Component
    {
        /// <summary>That of a card in the hand, which has no rect.</summary>
        const float CardHeight = 276;

        protected override void OnLateUpdate()
        {
            var reach = (prompt.Target is RectTransform target ? target.Rect.Height : CardHeight) / 2;
            var bottom = -((RectTransform)prompt.pointer.Parent!).Rect.Height / 2;
            // The hand needs its whole size free beyond the target's lower edge. For a card in a
            // parent 2000 high, it turns over once the pointer is below -1000 + 138 + 192 = -670.
            var isAbove = prompt.pointer.LocalPosition.Y - reach - HandSize < bottom;
            glove.Turned(isAbove ? 200 : 20);
            glove.RectTransform.AnchoredPosition = ripple.RectTransform.AnchoredPosition = new(
                0,
                isAbove ? reach : -reach
            );
        }
    }
}
