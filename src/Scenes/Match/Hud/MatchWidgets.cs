/*
 * Holds templates for round counters, scores, a turn coin, a surrender pop-up and icon plates.
 * Each property makes its template once and keeps it, and the parts come into being when the
 * template is built. While building, a template stores the nodes in its view model, which changes
 * them later.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Match controls that the standard layout does without, for modes that score or take turns differently.</summary>
public static class MatchWidgets
{
    /// <summary>
    /// Both numbers fill the same medallion, so only one of them should be visible at a time; the
    /// countdown starts hidden.
    /// </summary>
    public static Template<RoundNumberViewModel> RoundCounter { get; } =
        new(view =>
            Medallion(
                Box(
                        view.roundNumber = Title().Fill().Counter(),
                        view.countDownRound = Title().Tint(Palette.Bad).Fill().Counter().Hidden()
                    )
                    .Fill()
            )
        );

    public static Template<PlayerScoreViewModel> ScoreOverTarget { get; } =
        new(view => Stack(view.number = Title().Counter()));

    public static Template<ScoringWidgetSliderViewModel> ScoreGauge { get; } =
        new(view =>
        {
            (view.isPlayer, view.playerColour) = (true, Palette.Player);
            // The two gauges cover the same area. With the taken score at half and the potential
            // one at three quarters, the faint gauge shows alone in the quarter between them.
            return Box(
                    view.potentialSlider = Gauge().Opacity(0.35f),
                    view.takenSlider = Gauge(),
                    view.scoreNumber = Figure().Outlined().Fill().Counter()
                )
                .On(Shapes.Rounded, Palette.Deep)
                .Size(72, 480);
        });

    public static Template<TurnCoinViewModel> TurnCoin { get; } =
        new(view =>
        {
            var coin = Medallion(view.buttonText = Figure(size: TypeSize.Body), 216);
            view.textFadeCurve = new(Pace.Quick);
            // The coin narrows to nothing and widens again, each in Pace.Quick, so a flip takes
            // twice as long as the text's fade.
            view.flipAnimClip = new("Flip", Animate.ScaleX.From(1).To(0, Pace.Quick).To(1, Pace.Quick));
            return view.animComponent = coin.As(new ClipPlayer());
        });

    public static Template<SurrenderPopupViewModel> SurrenderPopup { get; } =
        new(view =>
        {
            var close = CloseButton();
            close.Clicked.Subscribe(_ => view.Close());
            return Box(
                view.panel = DialogPanel(
                    Header(Strings.HudRetreat, right: close),
                    view.surrenderButton = DangerButton(Strings.HudRetreat, Icons.Flag)
                )
            );
        });

    public static Template<IconPlateViewModel> IconPlate { get; } =
        new(view =>
        {
            // Each row gives a plate type its two images. The icon itself starts without one, so a
            // plate stays blank until its type is set.
            view.iconTypeImage =
            [
                new(IconPlateType.Mana, Emblems.Blood, Icons.Drop),
                new(IconPlateType.Health, Icons.HeartFilled, Icons.Heart),
                new(IconPlateType.Cards, Icons.Cards, Icons.Card),
            ];
            return view.iconImage = Icon(null);
        });

    /// <summary>
    /// Passes on the template and not a finished plate, so the container can build as many as it
    /// needs.
    /// </summary>
    public static Template<IconPlateContainerViewModel> IconPlates { get; } =
        new(view => (view.container = Row().Spaced(Space.Tiny).Transform).Also(_ => view.template = IconPlate));

    /// <summary>
    /// The same shape is the slider's fill and its child: the slider needs the reference to resize
    /// it, and the part needs the child to show it.
    /// </summary>
    static Slider Gauge()
    {
        var fill = Shape(Shapes.Rounded, Palette.Text);
        return Part(new Slider { fill = fill.RectTransform, Direction = TrackDirection.BottomToTop }, fill).Fill();
    }
}
