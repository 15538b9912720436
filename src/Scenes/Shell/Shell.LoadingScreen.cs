using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Shell
{
    /// <summary>Seconds in which the old picture gives way to the new.</summary>
    const float LoadingFade = 0.1f;

    /// <summary>Seconds that a player waits before there is anything to say about it.</summary>
    internal const float UnnoticedWait = 2;

    /// <summary>Seconds in which night falls over the old picture.</summary>
    internal const float Nightfall = 1.6f;

    /// <summary>Holds the old screen, which sinks into the night. A lantern and a tip are lit only if the next takes long.</summary>
    public static Template<LoadingScreenViewModel> LoadingScreen { get; } =
        new(view =>
        {
            view.defaultLoadingString = Strings.LoadingDefault;
            view.defaultBackground = OldScreen(Ease.InQuad).Hidden();
            var foreground = Portrait(
                Column(
                        view.loadingText = Title().Centred().Shrinking().Localised(),
                        Ornament(),
                        // Its place is kept, or the tip would jump as soon as there is something to measure.
                        Box(
                                view.progressBarContainer = Stack(
                                        view.progressBarScrollbar = ProgressBar(
                                            Palette.Brass,
                                            view.progressBarText = BarText()
                                        )
                                    )
                                    .Fades()
                                    .Hidden()
                            )
                            .Height(36),
                        view.tipsLocText = Paragraph().Centred().Tint(Palette.Muted).Localised(),
                        view.cancelPanel = Footer(view.cancelButton = SecondaryButton(Strings.LoadingCancel)).Hidden()
                    )
                    .Spaced(Space.Large)
                    .Align(Anchor.Top)
                    .Span(0, 0, 1, 0.46f, new Padding(2 * Space.Margin, 0))
                    .ComesAfter(UnnoticedWait)
            );

            // The words go with the background, so that nobody waits for them.
            var fade = foreground
                .With(new CanvasGroup { Alpha = 0 })
                .As(new TweenCanvasAlpha { End = 1, curve = new(LoadingFade) });
            view.foregroundTween = foreground.As(new UnawaitedTween(fade));
            return Layer(Layers.Loading, Box(view.defaultBackground), foreground).OverEverything();
        });

    static LocalisedString[] LoadingTips =>
        [
            Strings.LoadingTipPrince,
            Strings.LoadingTipSupport,
            Strings.LoadingTipBusy,
            Strings.LoadingTipHand,
            Strings.LoadingTipReveal,
            Strings.LoadingTipBlood,
            Strings.LoadingTipGoal,
            Strings.LoadingTipInspect,
            Strings.LoadingTipThreats,
            Strings.LoadingTipPadlock,
            Strings.LoadingTipReplace,
            Strings.LoadingTipAdjacent,
            Strings.LoadingTipGuard,
            Strings.LoadingTipUpgrade,
            Strings.LoadingTipTasks,
        ];

    /// <param name="nightfall">Eased in, it is not seen in a short wait.</param>
    internal static SceneObject OldScreen(Ease nightfall)
    {
        var picture = Part(new ScreenPhoto());
        picture.With(TweenPlayer.OnEnable(Animate.Tint.From(Colour.White).To(Palette.Ground, Nightfall, nightfall)));
        return Holding(picture, picture, City());
    }

    /// <summary>Holds the hall or the board, over which no night falls, until the place of the match comes out.</summary>
    internal static SceneObject WayToOutcome()
    {
        var picture = Part(new ScreenPhoto());
        return Holding(picture, fade: 0.5f, picture, City());
    }

    /// <summary>Holds the map until the painting of the place, where the match will be, comes out over it.</summary>
    internal static SceneObject WayToMatch()
    {
        const float descent = 0.7f;
        var picture = Part(new ScreenPhoto());
        var place = Photo().With(TweenPlayer.OnEnable(Animate.Alpha.From(0).To(1, descent, Ease.InOutSine))).Hidden();
        return Holding(picture, picture, Waterfront(place).With(new PlaceAhead(place)));
    }

    static SceneObject City() =>
        Box(Backdrop(), Shape(null, Palette.Ground.WithAlpha(0.55f)).Fill()).ComesAfter(UnnoticedWait);

    static SceneObject Holding(RawImage picture, params IEnumerable<ISceneNode> view) =>
        Holding(picture, LoadingFade, view);

    /// <param name="fade">Seconds in which the view gives way to the next screen.</param>
    static SceneObject Holding(RawImage picture, float fade, params IEnumerable<ISceneNode> view)
    {
        var player = new TimelinePlayer();
        var window = Clip(view);
        return Box(window, Lantern().ComesAfter(UnnoticedWait))
            .With(
                new HeldPicture(picture, window.RectTransform),
                player,
                new LoadingScreenTimelines
                {
                    loadingScreenDirector = player,
                    showTimeline = [Animate.Alpha.From(1).Hold(0)],
                    hideTimeline = [Animate.Alpha.From(1).To(0, fade, Ease.InOutSine)],
                }
            );
    }

    static SceneObject Lantern() =>
        Box(
                Glow(Palette.Lamp.WithAlpha(0.5f), 780).At(Anchor.Centre).Glimmers(),
                Shape(Shapes.Comet, Palette.BrassLight).Size(372).At(Anchor.Centre).Spins(1.6f),
                Medallion(Icon(Icons.Lantern, 168).Tint(Palette.Lamp), 288).At(Anchor.Centre)
            )
            .Size(372)
            .At(Anchor.Centre, y: 240);

    static SceneObject ComesAfter(this SceneObject node, float seconds) =>
        node.ComesAndGoes([Animate.Alpha.From(0).Hold(seconds).To(1, Pace.Normal, Ease.OutQuad)], []);
}
