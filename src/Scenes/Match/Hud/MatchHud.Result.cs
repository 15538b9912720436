using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The end of a match, in the hall of the Prince's seat: its lamps are lit for a victory, and go out for a defeat.</summary>
public static partial class MatchHud
{
    /// <summary>How long the hall takes to open onto the board.</summary>
    const float OpeningSeconds = 0.7f;

    /// <summary>How long the final score can be read before the result covers it.</summary>
    const float LastScoreSeconds = 1;

    const float ResultEnds = LastScoreSeconds + 2.4f;

    /// <summary>When the first lamps go out after a defeat, and when it is said: the last ones are going out by then.</summary>
    const float DarkTime = LastScoreSeconds + 0.35f;
    const float LostTime = LastScoreSeconds + 0.9f;

    /// <summary>
    /// How long before the word the match's music begins to die away. The place is silent only while the word sounds.
    /// </summary>
    const float Breath = 0.9f;

    /// <summary>When the winner leaves the board, and when it is in its place.</summary>
    const float RisingTime = LastScoreSeconds + 0.1f;
    const float SeatedTime = LastScoreSeconds + 0.6f;

    /// <summary>
    /// When the winner's clan answers the fanfare, which has come to its last chord. For a player in person, the place's does.
    /// </summary>
    const float AnswerTime = LastScoreSeconds + 1.6f;

    const float SeatedWidth = 384;
    const float BoardCardWidth = CardTemplates.WorldWidth * Tabletop.CardScale * Tabletop.PixelsPerUnit;

    /// <summary>How high up the Prince's seat is seen on the board, and how large a card on it beside the one in the hall.</summary>
    static float SeatOnBoard => Tabletop.SeatHeight * Closeness;
    static float SizeOnBoard => BoardCardWidth / SeatedWidth * Closeness;
    static float Closeness => WideTable.IsLaid ? WideTable.Closeness : 1;

    /// <summary>From the seat on the board, at 0, to the one in the hall, at 1, in whatever window there is by then.</summary>
    static readonly AnimatedProperty<float> Ascent = Animate.Property<RectTransform, float>(
        seated => Maths.InverseLerp(SeatOnBoard, HallView.HonourHeight, seated.AnchoredPosition.Y),
        (seated, share) => seated.AnchoredPosition = new(0, Maths.Lerp(SeatOnBoard, HallView.HonourHeight, share))
    );

    /// <summary>From the size on the board, at 0, to that in the hall, at 1.</summary>
    static readonly AnimatedProperty<float> Growth = Animate.Property<RectTransform, float>(
        seated => (seated.LocalScale.X - SizeOnBoard) / (1 - SizeOnBoard),
        (seated, share) => seated.LocalScale = new(Maths.LerpUnclamped(SizeOnBoard, 1, share))
    );

    static Template<MatchEndScreenViewModel> Result(MatchScreenViewModel screen) =>
        new(view =>
        {
            view.terminatedLocString = Strings.HudTerminated;
            view.opponentConcededLocString = Strings.HudOpponentConceded;
            view.opponentFailedToJoinLocString = Strings.HudOpponentFailedToJoin;

            var hall = new HallView();

            // Both players may have the same card.
            var (own, rival) = (Edge(Palette.Player), Edge(Palette.Opponent));
            var crown = Picture(ThroneHall.Crown).Size(240, 206).At(Anchor.Top, y: -206);
            var winner = Box(
                view.winnersCard = CardTemplates.Full.Build(),
                view.winner = InPerson.Build(),
                own,
                rival,
                crown
            );
            var scales = Box(Medallion(Icon(Icons.Scales, 168), 288).At(Anchor.Centre));
            var seated = Box(winner.Opacity(0), scales.Opacity(0))
                .Size(SeatedWidth, SeatedWidth / CardTemplates.Aspect)
                .At(Anchor.Centre, y: HallView.HonourHeight);
            Timeline victory =
            [
                .. hall.LightUp(LastScoreSeconds + 0.25f),
                Chosen(winner),
                Chosen(own),
                Cue.Call(AnswerTime, Answer),
            ];
            hall.Scene.WithChildren(Splendour(victory));
            var words = Box();
            var skip = view.skipButton = Scrim().Tint(Colour.Clear).Named("Skip result").As(new Button()).LeadsBack();
            view.winDirector = Verdict(
                skip,
                Strings.HudVictory,
                new AudioSectionController { audioSection = AudioSection.Win },
                Metal.Gold,
                words,
                victory
            );
            view.loseDirector = Verdict(
                skip,
                Strings.HudDefeat,
                new AudioSectionController { audioSection = AudioSection.Lose },
                Metal.Ember,
                words,
                Loss(),
                LostTime
            );
            view.tieDirector = Verdict(
                skip,
                Strings.HudDraw,
                new AudioEventOnEnable { audioEvent = Sounds.Draw },
                Metal.Silver,
                words,
                [Chosen(scales)]
            );
            view.retreatDirector = Verdict(
                skip,
                Strings.HudRetreat,
                new AudioEventOnEnable { audioEvent = Sounds.Retreat },
                Metal.Silver,
                words,
                Loss(),
                LostTime
            );
            view.subtitleLocText = Figure().Outlined().Localised();
            view.subtitleContainer = Box(view.subtitleLocText)
                .Size(Sizes.ContentWidth, Sizes.Touch)
                .At(Anchor.Centre, y: HallView.WordHeight - 152)
                .Fades();
            words.WithChildren(view.subtitleContainer);

            var room = Box(Scrim().Tint(Palette.Deep), hall.Scene, words).Opacity(0).With(new UnseenTable());
            var stage = Box(room, seated)
                .Ghost()
                .ComesAndGoes(
                    [
                        AppearingAt(LastScoreSeconds).Of(room),
                        Animate.Scale.Of(hall.Scene).From(1).To(1, 0),
                        .. Rising(seated),
                    ],
                    [
                        Animate.Alpha.Of(room).To(0, OpeningSeconds, Ease.InOutSine),
                        Animate.Scale.Of(hall.Scene).To(1.5f, OpeningSeconds, Ease.InOutSine),
                        .. Returning(seated),
                    ]
                )
                .Hidden();

            return Box(
                stage,
                view.root = Box(skip, view.winDirector, view.loseDirector, view.tieDirector, view.retreatDirector)
                    .With(new Staging(stage), new TutorialCover())
                    .Hidden()
            );

            void Answer() =>
                Sounds
                    .ClanVictories.GetDataForId(view.Model?.WinnerOnSeat?.Clan ?? screen.Model?.LocationClan)
                    ?.Post(winner);

            Timeline Loss() => [.. hall.GoDark(DarkTime), Chosen(winner), Chosen(rival)];

            static SceneObject Edge(Colour colour) =>
                CardTemplates.Around(CardPictures.Outline, colour.Lighter(0.2f)).Opacity(0).SceneObject;
        });

    /// <param name="skip">Serves once there is a result to skip.</param>
    /// <param name="sound">Is heard with the word.</param>
    /// <param name="words">Takes the word, which goes with the hall.</param>
    /// <param name="timeline">What happens in the hall meanwhile.</param>
    /// <param name="said">When the word comes.</param>
    static TimelinePlayer Verdict(
        Button skip,
        LocalisedString word,
        Component sound,
        Metal metal,
        SceneObject words,
        Timeline timeline,
        float said = LastScoreSeconds
    )
    {
        var title = Column(CutFrom(metal, word, 180).Outlined(), Ornament(600))
            .Spaced(0)
            .Align(Anchor.Centre)
            .At(Anchor.Centre, y: HallView.WordHeight);
        var verdict = Box(Glow(metal.Glow.WithAlpha(0.3f), 800).At(Anchor.Centre, y: HallView.WordHeight), title)
            .Opacity(0);
        words.WithChildren(verdict);
        var heard = Box().With(sound).Scored(AudioSection.Home, AudioSectionController.Type.Music).Hidden();
        timeline.Add(Cue.Call(0, () => skip.Interactable = false));
        timeline.Add(Cue.Call(said, () => skip.Interactable = true));
        timeline.Add(Chosen(verdict));
        timeline.Add(AppearingAt(said).Of(words));
        timeline.Add(Cue.Sound(said - Breath, Sounds.StopMatchMusic));
        timeline.Add(Cue.Show(heard, said, ResultEnds));
        timeline.Add(
            Animate
                .Scale.Of(title)
                .From(1.7f)
                .HoldUntil(said)
                .To(1, 0.4f, Ease.OutCubic)
                .To(1.05f, ResultEnds - said - 0.4f, Ease.Linear)
        );
        return Box(heard).Hidden().As(new TimelinePlayer(timeline));
    }

    static Channel<float> AppearingAt(float time) => Animate.Alpha.From(0).HoldUntil(time).To(1, Pace.Quick);

    /// <summary>Rays behind the winner, and sparks as the last lamps are lit.</summary>
    static SceneObject Splendour(Timeline timeline)
    {
        var rays = Sunburst(Palette.BrassLight.WithAlpha(0.55f), 1500).Opacity(0);
        var sparks = Flourishes.Sparks(Palette.Lamp.Lighter(0.4f)).Hidden();
        timeline.Add(Animate.Alpha.Of(rays).From(0).HoldUntil(SeatedTime - 0.1f).To(1, 0.2f));
        timeline.Add(Cue.Show(sparks, SeatedTime, SeatedTime + 1.5));
        timeline.Add(Cue.Sound(SeatedTime, Sounds.WinnerSeated));
        return Box(rays, sparks).Size(SeatedWidth).At(Anchor.Centre, y: HallView.HonourHeight);
    }

    /// <summary>Chooses who or what takes the seat, and what is said of it.</summary>
    static Channel Chosen(SceneObject one) => Animate.Alpha.Of(one).From(1).Hold(0);

    /// <summary>What takes the seat in the hall rises from the one on the board.</summary>
    static IEnumerable<Channel> Rising(SceneObject seated) =>
        [
            AppearingAt(LastScoreSeconds).Of(seated),
            Growth
                .Of(seated)
                .From(0)
                .HoldUntil(RisingTime)
                .To(1, SeatedTime - RisingTime, Ease.OutBack)
                .To(1.08f, ResultEnds - SeatedTime, Ease.Linear),
            Ascent.Of(seated).From(0).HoldUntil(RisingTime).To(1, SeatedTime - RisingTime),
        ];

    /// <summary>As the hall gives way to the board, it goes back to the seat there, from wherever it has got to.</summary>
    static IEnumerable<Channel> Returning(SceneObject seated)
    {
        const float seconds = 0.75f * OpeningSeconds;
        return
        [
            Growth.Of(seated).To(0, seconds, Ease.InOutCubic),
            Ascent.Of(seated).To(0, seconds, Ease.InOutCubic),
            Animate.Alpha.Of(seated).HoldUntil(seconds).To(0, Pace.Quick),
        ];
    }

    /// <summary>A player as large as a card.</summary>
    static Template<NameplateViewModel> InPerson =>
        new(view =>
        {
            const float rim = 14;
            const float face = SeatedWidth - 2 * rim;
            return Box(
                CardTemplates.Around(CardPictures.Silhouette, Palette.Panel),
                Widgets.Avatar(view.profileImage = Picture().Downloaded()).Size(face).At(Anchor.Top, y: rim),
                Column(
                        view.displayName = Title().Plain(),
                        view.playerTitleLocText = Caption().Centred().OneLine().FromServer()
                    )
                    .Spaced(0)
                    .Align(Anchor.Centre)
                    .Span(0.05f, 0, 0.95f, 1 - (face + rim) * CardTemplates.Aspect / SeatedWidth)
            );
        });

    /// <summary>Spares the camera the table for as long as the hall hides it.</summary>
    sealed class UnseenTable : Component
    {
        Camera? camera;
        int layers;

        protected override void OnEnabled() => layers = (camera = Camera.Main)?.CullingMask ?? 0;

        protected override void OnLateUpdate() => camera?.CullingMask = CanvasGroup.AlphaOf(Transform) < 1 ? layers : 0;

        protected override void OnDisabled() => camera?.CullingMask = layers;
    }

    /// <summary>Has a result told in the hall, which then opens onto the board.</summary>
    sealed class Staging(SceneObject stage) : Component
    {
        protected override void OnEnabled()
        {
            ThroneHall.Prepare().Forget();
            stage.DoTweenSetActive(true).Forget();
        }

        protected override void OnDisabled()
        {
            // Whoever leaves the match meanwhile does not see the hall open.
            if (stage.ActiveInHierarchy)
                Sounds.HallOpens.Post(stage);
            stage.OrNull().DoTweenSetActive(false).Forget();
        }
    }
}
