using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>How parts come, go and idle. An entrance plays whenever the part is activated; its exit, when it is hidden with animation.</summary>
public static class Transitions
{
    extension<T>(T node)
        where T : ISceneNode
    {
        public T Fades() => Animated(node, [FadeIn], [FadeOut]);

        public T Pops(float from = 0.85f) =>
            Animated(
                node,
                [FadeIn, Animate.Scale.From(from).To(1, Pace.Normal, Ease.OutBack)],
                [FadeOut, Animate.Scale.From(1).To(from, Pace.Quick, Ease.InQuad)]
            );

        /// <summary>Arrives from an offset. For a part that is not in a layout group, after it has been placed.</summary>
        public T Slides(float x, float y) =>
            Animated(node, [FadeIn, SlideIn(node, new Vector2(x, y))], [FadeOut, SlideOut(node, new Vector2(x, y))]);

        /// <summary>Turns clockwise for as long as it is active.</summary>
        public T Spins(float secondsPerTurn) =>
            node.With(TweenPlayer.Looping(Animate.Spin.From(0).To(-360, secondsPerTurn, Ease.Linear)));

        /// <summary>Swells and settles, to draw the eye.</summary>
        public T Pulses(float scale = 1.06f) =>
            node.With(
                TweenPlayer.Looping(Animate.Scale.From(1).To(scale, 0.6f, Ease.InOutSine).To(1, 0.6f, Ease.InOutSine))
            );

        /// <summary>Dims and brightens, like a lamp.</summary>
        public T Glimmers(float dimmest = 0.45f) =>
            node.With(
                TweenPlayer.Looping(Animate.Alpha.From(1).To(dimmest, 0.9f, Ease.InOutSine).To(1, 0.9f, Ease.InOutSine))
            );

        /// <summary>Stays active, but can be seen and pointed at only while it is wanted.</summary>
        public T SeenWhile(Func<bool> wanted)
        {
            var group = node.GetOrAdd<CanvasGroup>();
            var isSolid = group.BlocksRaycasts;
            return node.With(new Follower(() => wanted() ? 1 : 0, Show));

            void Show(float seen) => (group.Alpha, group.BlocksRaycasts) = (seen, isSolid && seen > 0);
        }

        /// <summary>Gives the part an entrance and an exit of its own.</summary>
        public T ComesAndGoes(Channel[] entrance, Channel[] exit) => Animated(node, entrance, exit);
    }

    internal static Channel FadeIn => Animate.Alpha.From(0).To(1, Pace.Quick, Ease.OutQuad);

    internal static Channel FadeOut => Animate.Alpha.From(1).To(0, Pace.Quick, Ease.InQuad);

    internal static Channel SlideIn(ISceneNode node, Vector2 offset) =>
        Animate.AnchoredPosition.Of(node).From(RestOf(node) + offset).To(RestOf(node), Pace.Normal, Ease.OutCubic);

    internal static Channel SlideOut(ISceneNode node, Vector2 offset) =>
        Animate.AnchoredPosition.Of(node).From(RestOf(node)).To(RestOf(node) + offset, Pace.Quick, Ease.InCubic);

    static Vector2 RestOf(ISceneNode node) => node.SceneObject.RectTransform.AnchoredPosition;

    static T Animated<T>(T node, Channel[] entrance, Channel[] exit)
        where T : ISceneNode =>
        node.With(
            new DoTweenSetActive
            {
                activeTweensTimeline = node.As(new TweenPlayer(entrance)),
                inactiveTweensTimeline = node.As(new TweenPlayer(exit)),
            }
        );
}
