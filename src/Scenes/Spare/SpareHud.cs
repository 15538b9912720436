/*
 * Builds match controls for rounds, scores, turns, retreat and rows of icons, each as a template
 * that fills a view model's fields with the pieces it needs. Some templates rest on others:
 * PhaseButton builds a TurnCoin inside itself, IconPlates passes on IconPlate, and RoundPoints
 * passes on FlyingPoint for its view model to use. Gauge and Shades make the parts that several
 * fields need in the same form.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Controls that no scene uses, for matches that score or take turns differently.</summary>
public static class SpareHud
{
    /// <summary>
    /// The two counters fill the same box, so only one should be visible at a time. The red one
    /// starts hidden.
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

    /// <summary>
    /// Both gauges fill the same box from the bottom up. The potential one is faint and comes
    /// first, so the taken one covers it up to its own value and the rest shows as what may still
    /// be won.
    /// </summary>
    public static Template<ScoringWidgetSliderViewModel> ScoreGauge { get; } =
        new(view =>
        {
            (view.isPlayer, view.playerColour) = (true, Palette.Player);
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
            // The coin is 216 wide and PhaseButton's face 252, which leaves a rim of 18 all round.
            var coin = Medallion(view.buttonText = Figure(size: TypeSize.Body), 216);
            view.textFadeCurve = new(Pace.Quick);
            // Narrowing to zero width and back looks like a coin turning over. Each half takes
            // Pace.Quick, so the coin is edge on, with its text out of sight, at the midpoint.
            view.flipAnimClip = new("Flip", Animate.ScaleX.From(1).To(0, Pace.Quick).To(1, Pace.Quick));
            return view.animComponent = coin.As(new ClipPlayer());
        });

    public static Template<ButtonPhaseViewModel> PhaseButton { get; } =
        new(view =>
        {
            (view.buttonDisabledColours, view.buttonConfirmColours) = (Shades(Palette.Faint), Shades(Palette.Brass));
            (view.buttonPlayerColours, view.buttonOpponentColours) = (Shades(Palette.Player), Shades(Palette.Opponent));
            (view.readyString, view.battleString, view.opponentsTurnString) = (
                Strings.CoinReady,
                Strings.CoinBattle,
                Strings.CoinOpponentsTurn
            );
            (view.confirmString, view.opponentConfirmString) = (Strings.CoinConfirm, Strings.CoinOpponentConfirms);
            return Box(
                    view.buttonFace = Shape(Shapes.Circle, Palette.Faint),
                    view.turnCoin = TurnCoin.Build().At(Anchor.Centre)
                )
                .Size(252);
        });

    /// <summary>The figure rises from the top of its box and lands on the drop at the bottom.</summary>
    public static Template<IncrementScoreViewModel> BloodGain { get; } =
        new(view =>
            Box(
                    view.startingPosition = Box().Size(Sizes.Touch).At(Anchor.Top).Transform,
                    view.bloodPosition = Icon(Emblems.Blood, Sizes.Touch).At(Anchor.Bottom).Transform,
                    view.bloodObject = Title().Outlined().Size(Sizes.Touch).At(Anchor.Top).Hidden().Counter()
                )
                .Size(Sizes.Touch, 360)
        );

    public static Template<ScoringWidgetViewModel> RoundPoints { get; } =
        new(view =>
        {
            // These empty boxes only mark places, the rival's at the top and the player's at the
            // bottom. They are made before the configs, which need their transforms.
            var (theirs, ours) = (Box().Size(Sizes.Icon).At(Anchor.Top), Box().Size(Sizes.Icon).At(Anchor.Bottom));
            view.scoringRewardConfigs =
            [
                new(IsPlayer: true, Emblems.Influence, ours.Transform),
                new(IsPlayer: false, Emblems.Influence, theirs.Transform),
            ];
            // The same box is the container for the flying points and the object that carries
            // their view model. It comes last in the returned box, so the points pass over the
            // medallion.
            var flights = Box();
            view.basicRewardsViewModel = flights.As(
                new BasicRewardsViewModel { container = flights.Transform, template = FlyingPoint }
            );
            view.root = Medallion(view.roundNumberViewModel = Title().Counter()).At(Anchor.Centre);
            return Box(theirs, ours, view.root, flights).Size(144, 480);
        });

    public static Template<SurrenderPopupViewModel> SurrenderPopup { get; } =
        new(view =>
        {
            var close = CloseButton();
            // Closing is wired up here, whereas the surrender button is only handed to the view
            // model.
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
            // Each type has two pictures, such as a filled heart and an outlined one for Health.
            // The image itself starts with none, so a plate is blank until its view model picks
            // one.
            view.iconTypeImage =
            [
                new(IconPlateType.Mana, Emblems.Blood, Icons.Drop),
                new(IconPlateType.Health, Icons.HeartFilled, Icons.Heart),
                new(IconPlateType.Cards, Icons.Cards, Icons.Card),
            ];
            return view.iconImage = Icon(null);
        });

    public static Template<IconPlateContainerViewModel> IconPlates { get; } =
        new(view => (view.container = Row().Spaced(Space.Tiny).Transform).Also(_ => view.template = IconPlate));

    /// <summary>
    /// The picture starts empty here too, and is filled from the config of the side that scored.
    /// </summary>
    static Template<BasicRewardViewModel> FlyingPoint =>
        new(view => view.rectTransform = (view.image = Icon(null)).RectTransform);

    /// <summary>
    /// The colour itself, then one lighter and one darker by 0.3, in the order that
    /// ButtonColourSetting takes them.
    /// </summary>
    static ButtonColourSetting Shades(Colour colour) => new(colour, colour.Lighter(0.3f), colour.Darker(0.3f));

    /// <summary>
    /// The fill is both the slider's moving part and its child, so each call must make its own; two
    /// sliders with one fill would move together.
    /// </summary>
    static Slider Gauge()
    {
        var fill = Shape(Shapes.Rounded, Palette.Text);
        return Part(new Slider { fill = fill.RectTransform, Direction = TrackDirection.BottomToTop }, fill).Fill();
    }
}
