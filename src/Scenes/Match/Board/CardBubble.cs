using QuillmoorGames.Velk.Game.DialogueSystem;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The bubble in which a card speaks. It is flat, and its tail dips into the card, to leave in sight what is above.</summary>
static class CardBubble
{
    const float Width = 520;
    const float TailHeight = 30;

    /// <summary>A bubble so many world units wide, whose tail ends so far above the card's middle.</summary>
    public static MatchSpeechViewModel Build(float width, float rise)
    {
        var view = new MatchSpeechViewModel { speechAudioConfig = Speeches.Audio };
        var tail = Shape(Shapes.Wedge, Palette.Brass).Size(1.4f * TailHeight, TailHeight).At(Anchor.Top);
        view.container = Column(
                Panel(view.text = Paragraph()).Pad(Space.Medium, Space.Small).On(Surfaces.Frame),
                Box(tail).Height(TailHeight)
            )
            .Spaced(0)
            .Width(Width)
            .FitContent(Axis.Vertical)
            .At(Anchor.Bottom)
            .Ghost()
            .Pops()
            .Hidden();
        var canvas = WorldCanvas(Width, 0, width, view.container);
        view.container.With(new StaysOnScreen(canvas.Transform, tail.RectTransform, width / 2));
        return Tabletop.Node(view, canvas).Placed(Vector3.Up * rise).InStratum(Strata.Speech);
    }

    /// <summary>Slides the bubble in from the screen's edge, and leaves its tail over the card.</summary>
    sealed class StaysOnScreen(Transform canvas, RectTransform tail, float halfWidth) : Component
    {
        const float Margin = 0.02f;

        protected override void OnLateUpdate()
        {
            if (Camera.Main is not { } camera)
                return;

            var (left, right) = (Across(camera, -halfWidth), Across(camera, halfWidth));
            if (right <= left)
                return;

            var share = (MathF.Max(Margin - left, 0) - MathF.Max(right - 1 + Margin, 0)) / (right - left);
            canvas.LocalPosition = new(share * 2 * halfWidth, 0, 0);
            tail.AnchoredPosition = tail.AnchoredPosition with { X = -Math.Clamp(share, -0.4f, 0.4f) * Width };
        }

        float Across(Camera camera, float x) =>
            camera.WorldToViewportPoint(Vector3.Transform(new(x, 0, 0), canvas.Parent!.LocalToWorld)).X;
    }
}
