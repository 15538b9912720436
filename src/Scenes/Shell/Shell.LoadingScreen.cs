using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Shell
{
    /// <summary>Seconds each way: the two together make one change of screen.</summary>
    const float LoadingFade = 0.1f;

    public static Template<LoadingScreenViewModel> LoadingScreen { get; } =
        new(view =>
        {
            view.defaultLoadingString = Strings.LoadingDefault;
            view.defaultBackground = LoadingBackground().Hidden();
            var foreground = Portrait(
                Column(
                        view.loadingText = Title().Centred().Shrinking().Localised(),
                        Ornament(),
                        view.progressBarContainer = Stack(
                                view.progressBarScrollbar = ProgressBar(Palette.Brass, view.progressBarText = BarText())
                            )
                            .Hidden(),
                        view.tipsLocText = Paragraph().Centred().Tint(Palette.Muted).Localised(),
                        view.cancelPanel = Footer(view.cancelButton = SecondaryButton(Strings.LoadingCancel)).Hidden()
                    )
                    .Spaced(Space.Large)
                    .Align(Anchor.Top)
                    .Span(0, 0, 1, 0.46f, new Padding(2 * Space.Margin, 0))
            );

            // The words fade while the scene loads and with the background, so that nobody waits for them.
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
            Strings.LoadingTipBlood,
            Strings.LoadingTipInspect,
            Strings.LoadingTipUpgrade,
            Strings.LoadingTipTasks,
        ];

    /// <summary>A lantern over the city at night. Any background can come and go like it, with <see cref="FadingBackground"/>.</summary>
    public static SceneObject LoadingBackground() =>
        FadingBackground(
            Backdrop(),
            Shape(null, Palette.Ground.WithAlpha(0.55f)).Fill(),
            Box(
                    Glow(Palette.Lamp.WithAlpha(0.5f), 780).At(Anchor.Centre).Glimmers(),
                    Shape(Shapes.Comet, Palette.BrassLight).Size(372).At(Anchor.Centre).Spins(1.6f),
                    Medallion(Icon(Icons.Lantern, 168).Tint(Palette.Lamp), 288).At(Anchor.Centre)
                )
                .Size(372)
                .At(Anchor.Centre, y: 240)
        );

    /// <summary>A background for the loading screen, which fades in over the old scene and out over the new.</summary>
    public static SceneObject FadingBackground(params IEnumerable<ISceneNode?> children)
    {
        var player = new TimelinePlayer();
        return Box(children)
            .With(
                player,
                new LoadingScreenTimelines
                {
                    loadingScreenDirector = player,
                    showTimeline = [Animate.Alpha.From(0).To(1, LoadingFade, Ease.OutQuad)],
                    hideTimeline = [Animate.Alpha.From(1).To(0, LoadingFade, Ease.InQuad)],
                }
            );
    }
}
