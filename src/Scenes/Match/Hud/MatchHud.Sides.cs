/*
 * Builds the lasting parts of the match display: a plate for each player, each side's blood, and
 * the two scores with the target between them. Controls are laid out and stored in the fields of
 * view models in the same expressions, so a view has its references once its part is built. The
 * two sides share Plate, Score and BloodFigure, and differ by the colours, details and glows
 * passed in. No state of the match is read here; the parts are only wired up for the view models
 * that drive them.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

public static partial class MatchHud
{
    /// <summary>
    /// Holds two scores, each BarHeight wide, with no gaps. The target between them grows into the
    /// rest, 408 less twice BarHeight, so a larger BarHeight squeezes the target first.
    /// </summary>
    const float ScoresWidth = 408;
    /// <summary>
    /// Serves both plates, but in the wide layout AtPlayersPlate gives the player's own plate
    /// WideTable.ColumnWidth instead.
    /// </summary>
    const float PlateWidth = 300;
    const float AvatarSize = 108;

    static Template<BloodIndicatorViewModel> PlayerBlood =>
        new(view =>
        {
            view.gainedAudio = Sounds.BloodGained;
            var drop = Box(
                Picture(Emblems.Blood),
                view.bloodNumber = BloodFigure(Figure(size: 72).Span(0, 0, 1, 0.8f))
            );
            // BloodFigure leaves the pulse's transform unset. Pointing it at the box makes the
            // drop swell together with its number, and it can only be done now, because the box is
            // built around the number.
            view.bloodNumber.pulseTransform = drop.Transform;
            return Box(
                    view.manaHighlight = Glow(Palette.Blood.Lighter(0.2f), 300)
                        .At(Anchor.Centre)
                        .Glimmers()
                        .Hidden()
                        .SceneObject,
                    view.ftueHighlight = TutorialGlow(),
                    drop
                )
                .Size(BarHeight)
                .Named("Blood")
                .KnownAs("blood")
                .Fades();
        });

    /// <summary>
    /// Sized for the detail line of the opponent's plate, which is as high as the icon, 42. Unlike
    /// PlayerBlood it leaves the sound of a gain, the highlight and the pulse's transform unset, so
    /// code that uses those fields has to allow for that.
    /// </summary>
    static Template<BloodIndicatorViewModel> OpponentBlood =>
        new(view =>
            Row(
                    Icon(Emblems.Blood, 42),
                    view.bloodNumber = BloodFigure(Figure("0", TypeSize.Body)),
                    view.ftueHighlight = TutorialGlow()
                )
                .Spaced(Space.Tiny)
        );

    static Template<ScoringViewModel> Scores =>
        new(view =>
        {
            view.audioOnFinishIncreasePlayerGeneric = Sounds.ScoreRests;
            view.audioOnFinishIncreasePlayerPrince = Sounds.PrinceScoreRests;
            // Kept in a variable because this one label is the counter's text, carries the
            // localised wording, and is also placed in the middle of the row.
            var target = Figure(size: TypeSize.Caption)
                .Tint(Palette.BrassLight)
                .Also(label => label.LineSpacing = -0.2f);
            view.targetScore = target.Grow().Counter();
            (view.targetScore.locText, view.targetScore.locString) = (target.Localised(), Strings.HudTarget);
            // The assignments inside the arguments run as the row is built, so each glow, flare
            // and crown is stored in the view and handed to Score to be placed, as one and the
            // same object.
            return Row(
                    view.opponentSideScoringWidget = Score(
                            Strings.HudRival,
                            Palette.Opponent,
                            view.opponentScoreFtueHighlight = TutorialGlow(),
                            view.opponentFlare = Flare(Palette.Opponent),
                            view.opponentCrown = Crown()
                        )
                        .KnownAs("opponent_score"),
                    target.Outlined(),
                    view.playerSideScoringWidget = Score(
                            Strings.HudYou,
                            Palette.Player,
                            view.playerScoreFtueHighlight = TutorialGlow(),
                            view.playerFlare = Flare(Palette.Player),
                            view.playerCrown = Crown()
                        )
                        .KnownAs("player_score")
                )
                .Spaced(0)
                .Size(ScoresWidth, BarHeight);
        });

    static PlayerStatusViewModel PlayerPlate(MatchScreenViewModel screen) =>
        Plate(screen, Palette.Player, Icon(Icons.Chat, 42).Tint(Palette.Muted))
            .AtPlayersPlate()
            .Named("Player")
            .KnownAs("player_avatar");

    /// <summary>
    /// Generic so that a chain of calls keeps the part's own type: PlayerPlate still has a
    /// PlayerStatusViewModel afterwards.
    /// </summary>
    static T AtPlayersPlate<T>(this T part)
        where T : ISceneNode =>
        part.Stands(
            tall: self => self.Size(PlateWidth, BarHeight).At(Anchor.BottomLeft, Edge, BottomInset),
            wide: self => self.Size(WideTable.ColumnWidth, BarHeight).BesideTable(Anchor.BottomLeft)
        );

    /// <summary>
    /// Also builds the opponent's blood and stores it in the screen, before Plate runs. A second
    /// call would leave the screen with the blood of the second plate only.
    /// </summary>
    static PlayerStatusViewModel OpponentPlate(MatchScreenViewModel screen) =>
        Plate(screen, Palette.Opponent, screen.opponentBlood = OpponentBlood.Build().EndsWithMatch(screen))
            .Stands(tall: new(Anchor.TopLeft, Edge, Edge), beside: new(Anchor.TopLeft))
            .Named("Opponent")
            .KnownAs("opponent_avatar");

    /// <summary>
    /// The detail goes on the middle line, between the name and the mark of who is first.
    /// </summary>
    static PlayerStatusViewModel Plate(MatchScreenViewModel screen, Colour side, ISceneNode detail)
    {
        // InPerson fills the same kind of view model with a player's title as well; a plate has no
        // line for one, so that field stays unset.
        var nameplate = new NameplateViewModel
        {
            profileImage = Picture().Downloaded(),
            displayName = Figure(size: TypeSize.Body).Plain(),
        };
        var view = new PlayerStatusViewModel { nameplate = nameplate };
        view.disconnectedMarker = Stack(Figure(Strings.HudDisconnected, TypeSize.Caption).Tint(Palette.Bad))
            .On(Shapes.Rounded, Palette.Scrim)
            .Fill()
            .Hidden();
        // The column starts from a width of 0 and grows, so a long name does not push the plate
        // wider. On a plate 300 wide, the avatar's 108 leaves it at most 192, less padding and
        // gaps.
        view.button = Row(
                Widgets.Avatar(nameplate.profileImage, side).WithChildren(view.disconnectedMarker).Size(AvatarSize),
                Column(
                        nameplate.displayName.AlignText(TextAlignment.Left),
                        Row(detail).Height(42),
                        view.initiativeIndicator = Figure(Strings.HudFirst, TypeSize.Caption)
                            .AlignText(TextAlignment.Left)
                            .Tint(Palette.BrassLight)
                            .EndsWithMatch(screen)
                            .SceneObject
                    )
                    .Spaced(0)
                    .Align(Anchor.Left)
                    .Width(0)
                    .Grow(),
                view.playerMaskFtueHighlight = TutorialGlow()
            )
            .Spaced(Space.Small)
            .Pad(Space.Small, 0)
            .On(Surfaces.Panel)
            .Size(PlateWidth, BarHeight)
            .Clickable();
        // Both view models end up on the button's own object, and the last call returns the status
        // view, which callers go on to place and name.
        return view.button.With(nameplate).As(view);
    }

    static NumberChangeViewModel Score(
        LocalisedString whose,
        Colour side,
        SceneObject tutorialGlow,
        SceneObject flare,
        SceneObject crown
    )
    {
        var counter = new NumberChangeViewModel
        {
            text = Figure("0", 84).Span(0, 0.2f, 1, 1),
            shine = Highlight(side).Hidden().SceneObject,
            pulseInCurve = new(0.06f),
            pulseOutCurve = new(0.1f),
            maxAnimTime = 0.6f,
        };
        // The number spans the upper four fifths of the box, from 0.2 to 1, which leaves the foot
        // to the caption. The crown comes last, as it overlaps the corner.
        return Box(
                flare,
                counter.shine,
                tutorialGlow,
                counter.text,
                Figure(whose, TypeSize.Caption).Dock(Anchor.Bottom, 36, inset: Space.Small),
                crown
            )
            .On(Surfaces.Tinted(side.Darker(0.45f)))
            .Size(BarHeight)
            .As(counter);
    }

    /// <summary>On the corner of the winner's score.</summary>
    static SceneObject Crown() =>
        Box(Picture(ThroneHall.Crown)).Size(66).At(Anchor.TopRight, -Space.Medium, -Space.Medium).Pops().Hidden();

    /// <summary>Around the score that wins, until the result covers it.</summary>
    static SceneObject Flare(Colour side)
    {
        // Lasts as long as the score can be read before the result appears, plus the quick fade
        // in. The fade out starts slowly: half way through its second the flare still has 1 - 0.5
        // * 0.5 = 0.75 of its opacity, while it has already grown to about 1.26.
        Timeline flare =
        [
            Animate.Alpha.From(0).To(1, Pace.Quick).To(0, LastScoreSeconds, Ease.InQuad),
            Animate.Scale.From(1).To(1.3f, LastScoreSeconds, Ease.OutCubic),
        ];
        // Plays whenever it is enabled, so showing the hidden flare is all that is needed to start
        // it.
        return Box(Glow(side.Lighter(0.3f), 3 * BarHeight), Highlight(side.Lighter(0.6f)))
            .With(new TimelinePlayer(flare) { PlayOnEnable = true })
            .Hidden();
    }

    /// <summary>
    /// Returns the view model with the label as its text. One pulse takes 0.08 + 0.12 = 0.2
    /// seconds; a caller who wants more than the label to swell sets the pulse's transform
    /// afterwards.
    /// </summary>
    static DoTweenNumberChangeViewModel BloodFigure(Label label) =>
        label
            .Outlined()
            .As(
                new DoTweenNumberChangeViewModel
                {
                    text = label,
                    clampToZero = true,
                    pulseTargetScale = new(1.25f),
                    pulseInDuration = 0.08f,
                    pulseOutDuration = 0.12f,
                    pulseSpeedCurve = Curve.Constant(0),
                }
            );
}
