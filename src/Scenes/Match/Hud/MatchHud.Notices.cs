/*
 * Builds the notices of a match: the round banner, the strips for empty hands and lost time, the
 * refusals of a move, the goal and the pulse of a low clock. Each template gives its view model
 * the strings, sounds, labels and timelines to use, and leaves it to that model when to show them.
 * NoticesAbove and Notices build them into different fields of the same MatchScreenViewModel, so a
 * screen needs both calls to have its full set. Ribbon, Across, Flash and Fade are the shared
 * pieces of their look and movement.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

public static partial class MatchHud
{
    const float NoticeInset = 288;
    const float RoundBannerHeight = 216;

    static Template<NextTurnBannerViewModel> RoundBanner =>
        new(view =>
        {
            (view.nextRoundLocString, view.finalRoundLocString, view.extraRoundLocString) = (
                Strings.HudNextRound,
                Strings.HudFinalRound,
                Strings.HudExtraRound
            );
            (view.beforeLastRoundAudio, view.lastRoundAudio, view.extraRoundAudio) = (
                Sounds.RoundBegin,
                Sounds.LastRound,
                Sounds.ExtraRound
            );
            // The view takes arrays of labels, so each of these is handed over below as an array
            // of one.
            var (title, number, rounds) = (Display(), Display().Tint(Palette.BrassLight), Title().Tint(Palette.Muted));
            (view.titleLocText, view.roundNumber, view.maxRounds) = ([title.Localised()], [number], [rounds]);
            // Groups the number, the word between and the total in one object, so the view can
            // treat them apart from the title.
            view.roundNumbersObject = Row(number, Title(Strings.HudRoundOf).Tint(Palette.Muted), rounds).Hug();

            var words = Box(Row(title, view.roundNumbersObject).Align(Anchor.Centre));
            var banner = Ribbon(Palette.Brass, words);
            // Two tracks run side by side. The words rush in for 0.2 seconds, drift just 24 units,
            // from 12 to -12, for 0.4, then rush out for 0.2: 0.8 in all. The drift is as long as
            // the banner's hold, so change the two together.
            view.roundPlayableDirector = new TimelinePlayer([
                // The match waits until it has passed.
                Flash(banner, 0.4f),
                Animate
                    .X.Of(words)
                    .From(240)
                    .To(12, 0.2f, Ease.OutCubic)
                    .To(-12, 0.4f, Ease.Linear)
                    .To(-240, 0.2f, Ease.InCubic),
            ]);
            return Across(RoundBannerHeight, banner.With(view.roundPlayableDirector).Hidden());
        });

    static Template<OutOfCardsViewModel> OutOfCards =>
        new(view =>
        {
            (view.locString, view.fullHandLocString) = (Strings.HudOutOfCards, Strings.HudFullHand);
            view.fullHandDrop = Space.Medium;
            // The outer box has a fixed size and is what Notices places. The panel inside hugs its
            // text around the centre, so a longer or shorter message does not shift the strip.
            return Box(
                    view.panel = Stack(view.locText = Figure(size: TypeSize.Caption).Localised())
                        .Pad(Space.Large, Space.Tiny)
                        .OnStrip()
                        .Hug()
                        .At(Anchor.Centre)
                        .Fades()
                        .Hidden()
                )
                .Size(Sizes.ContentWidth, StripHeight)
                .Ghost();
        });

    static Template<OutOfTimeViewModel> OutOfTime =>
        new(view =>
        {
            view.locString = Strings.HudOutOfTime;
            // Passed to the ribbon as content and to the banner as its background, so a colour
            // from bannerColours lands on this band and leaves the ribbon's own lines as they are.
            var tint = Shape(Shapes.Band, Palette.Blood);
            var (fadeIn, fadeOut) = (Fade(0, 1), Fade(1, 0));
            // The two fades work on the CanvasGroup that Ribbon adds. The sound hangs on the
            // root's being enabled and not on a timeline, so whatever enables the root also plays
            // it.
            var root = Ribbon(Palette.Blood, tint, view.locText = Title().Outlined().Localised())
                .With(fadeIn, fadeOut, new AudioEventOnEnable { audioEvent = Sounds.TimeUp })
                .Hidden();
            view.banner = new()
            {
                root = root,
                bannerBackground = tint,
                showTweens = [fadeIn],
                hideTweens = [fadeOut],
                waitTime = 1,
                bannerColours = new()
                {
                    PlayerColour = Palette.Player,
                    OpponentColour = Palette.Opponent,
                    PlayerActionColour = Palette.Player.Darker(0.3f),
                    OpponentActionColour = Palette.Opponent.Darker(0.3f),
                    NeutralColour = Palette.Slate,
                    WarningColour = Palette.Blood,
                    NotificationColour = Palette.Brass,
                },
            };
            return Across(Sizes.Button, root).With(view.banner);
        });

    static Template<InvalidInputBannerViewModel> InvalidInput =>
        new(view =>
        {
            GiveReasons(view);
            // Two labels share the same space: one for the strings set by GiveReasons, one for
            // text that comes from the server. The banner is made transparent, not hidden, because
            // its timeline moves nothing but its opacity.
            var banner = Ribbon(
                    Palette.Bad,
                    view.locText = Figure(size: 52).Fill(new Padding(Space.Medium, 0)).Localised(),
                    view.serverLocaliseText = Figure()
                        .Wrapping()
                        .Shrinking()
                        .Fill(new Padding(Space.Huge, Space.Small))
                        .FromServer()
                )
                .Opacity(0);
            view.playableDirector = new TimelinePlayer([Flash(banner, 2.2f), Cue.Sound(0, Sounds.Refused)]);

            // Over the scores, or above a wide table, where it hides no slot that the player is aiming at.
            return Box(banner)
                .Stands(
                    tall: part => part.Size(Sizes.ScreenWidth, BarHeight).At(Anchor.Top, y: Edge),
                    wide: part => part.Size(Sizes.ScreenWidth, WideTable.Top - Space.Small).At(Anchor.Top)
                )
                .With(view.playableDirector);
        });

    /// <summary>Covers what the guide has been saying, and gives it back.</summary>
    static Template<InvalidInputBannerViewModel> InvalidInputInLesson =>
        new(view =>
        {
            GiveReasons(view);
            var answer = TutorialOverlays
                .GuideSayingAbove(view.locText = Body().Localised(), view.serverLocaliseText = Body().FromServer())
                .Opacity(0);
            // Appears at once, stays for 2.4 seconds and goes in no time, unlike Flash: during a
            // fade the answer and the guide's words beneath it would be seen through each other.
            view.playableDirector = new TimelinePlayer([
                Animate.Alpha.Of(answer).From(1).Hold(2.4f).To(0, 0),
                Cue.Sound(0, Sounds.Refused),
            ]);
            return Box(answer).With(view.playableDirector);
        });

    static Template<MatchGoalViewModel> Goal =>
        new(view =>
        {
            view.waitTime = 1;
            (view.princeAudio, view.knightAudio, view.mostPointsAudio) = (
                Sounds.PrinceGoal,
                Sounds.SeatGoal,
                Sounds.PointsGoal
            );
            // The keys are goal names in lower case. "knight" gives the shield; a name without an
            // entry of its own falls back to the trophy.
            view.goalImageMapping = new()
            {
                FallbackData = Icons.Trophy,
                ["prince"] = Icons.Crown,
                ["knight"] = Icons.Shield,
            };
            // Made without a picture, which the view has to set from the mapping above.
            view.goalImage = Icon(null).Tint(Palette.BrassLight);
            view.goalImageContainer = view.goalImage.SceneObject;

            // In the margin of the board, where no slot is.
            var tick = Icon(Icons.Tick).Tint(Palette.Good).Pops(2).Hidden();
            view.button = Column(
                    Row(view.goalImage, tick).Align(Anchor.Centre),
                    view.serverLocText = Figure(size: TypeSize.Caption).Wrapping().FromServer()
                )
                .Pad(Space.Small)
                .On(Surfaces.Featured)
                .Stands(
                    tall: part =>
                        part.Width(162).At(Anchor.TopRight, Space.Small, SecondRow + StripHeight + Space.Large),
                    wide: part => part.Width(WideTable.ColumnWidth).BesideTable(Anchor.TopRight, y: 2 * BarHeight)
                )
                .Solid()
                .As(new Button())
                .Pops()
                .Hidden();
            // No DoTweenSetActive is made here by name: the helpers in the chains above have to
            // have put one on the button and one on the tick. Look them up only after both chains,
            // and check these two lines when changing a chain.
            view.rootDoTweenObject = view.button.GetComponent<DoTweenSetActive>();
            view.isCompletedDoTweenSetActive = tick.GetComponent<DoTweenSetActive>();
            return Box(view.button);
        });

    /// <summary>
    /// Announces a round, and says why a move was refused. It belongs at the root of the scene, to lie above the tutorial's
    /// own overlays.
    /// </summary>
    public static Canvas NoticesAbove(MatchScreenViewModel screen)
    {
        // Both forms of refusal are built for every match, the plain one and the one in the
        // guide's voice, and the screen holds each in its own field.
        var refusals = Box(
                screen.invalidInputBanner = InvalidInput.Build(),
                screen.lessonInvalidInputBanner = InvalidInputInLesson.Build()
            )
            .Fill()
            // A retreat, for one, can be confirmed just after the player was told that it has not been.
            .EndsWithMatch(screen);
        // The refusals come after the round banner, so they lie over it when both are up.
        return TutorialOverlays.Above(Portrait(screen.nextTurnBanner = RoundBanner.Build(), refusals));
    }

    /// <summary>
    /// Shared by both forms of the refusal, so that the same mistake is explained in the same words
    /// in a lesson and in a match. Each template has to call it for its own view.
    /// </summary>
    static void GiveReasons(InvalidInputBannerViewModel view)
    {
        (view.notEnoughManaString, view.defaultInputErrorString) = (Strings.HudNotEnoughBlood, Strings.HudInvalidInput);
        (view.alreadyStakedString, view.stakingUnavailableString) = (
            Strings.HudAlreadyStaked,
            Strings.HudStakingUnavailable
        );
        (view.stakeLostString, view.tooLateString) = (Strings.HudStakeLost, Strings.HudTooLate);
    }

    /// <summary>
    /// The strip for empty cards is built twice, since each side needs its own view and place and
    /// both can be up together. In a wide window the player's stands Space.Medium further in than a
    /// small gap, the same distance that OutOfCards sets as fullHandDrop.
    /// </summary>
    static SceneObject Notices(MatchScreenViewModel screen) =>
        Box(
            screen.matchGoal = Goal.Build(),
            // They stay until somebody moves, so they lie where no slot and no card is.
            screen.playerOutOfCards = OutOfCards
                .Build()
                .Stands(
                    tall: part => part.At(Anchor.Bottom, y: HandTop),
                    wide: part => part.At(Anchor.Bottom, y: Space.Small + Space.Medium)
                ),
            screen.opponentOutOfCards = OutOfCards
                .Build()
                .Stands(
                    tall: part => part.At(Anchor.Top, y: SecondRow + StripHeight),
                    wide: part => part.At(Anchor.Top, y: Space.Medium)
                ),
            screen.playerOutOfTime = OutOfTime.Build()
        );

    /// <summary>
    /// Takes the timer as it is, null included, and passes it on to the view model. The vignette
    /// starts hidden, and the view gets its object to switch on and off.
    /// </summary>
    static LowTimeScreenPulseViewModel LowTimePulse(TimeRemainingViewModel? timer)
    {
        var throb = Shape(Shapes.Vignette, Palette.Blood.WithAlpha(0.55f)).Glimmers(0.2f).Hidden();
        return Part(new LowTimeScreenPulseViewModel { timer = timer, animationContainer = throb.SceneObject }, throb)
            .Fill();
    }

    /// <summary>A strip over the middle of the board.</summary>
    static SceneObject Across(float height, ISceneNode content) =>
        Box(content).Size(Sizes.ScreenWidth, height).At(Anchor.Centre, y: Sizes.Button);

    /// <summary>A dark band between two coloured lines, fading out to both sides.</summary>
    internal static SceneObject Ribbon(Colour colour, params IEnumerable<ISceneNode> content) =>
        Box([
                Shape(Shapes.Band, Palette.Deep.WithAlpha(0.92f)).Fill(new Padding(-Sizes.ScreenWidth / 4, 0)),
                Shape(Shapes.Band, colour.WithAlpha(0.16f)),
                Shape(Shapes.Band, colour).Dock(Anchor.Top, 4),
                Shape(Shapes.Band, colour).Dock(Anchor.Bottom, 4),
                .. content,
            ])
            .With(new CanvasGroup());

    /// <summary>
    /// Starts and ends at 0, so a node at rest is transparent and the timeline can be played again.
    /// With a hold of 2.2 the node is seen for Pace.Quick + 2.2 + Pace.Normal.
    /// </summary>
    static Channel Flash(ISceneNode node, float holdSeconds) =>
        Animate.Alpha.Of(node).From(0).To(1, Pace.Quick).Hold(holdSeconds).To(0, Pace.Normal);

    /// <summary>
    /// One direction of a fade, as a component and not as a channel of a timeline. OutOfTime needs
    /// a pair, 0 to 1 and 1 to 0, because its banner takes separate lists for showing and hiding.
    /// </summary>
    static TweenCanvasAlpha Fade(float from, float to) =>
        new()
        {
            Start = from,
            End = to,
            curve = new(Pace.Normal),
        };
}
