using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Match.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The end of a match, in the hall of the Prince's seat: its lamps are lit for a victory, and go out for a defeat.</summary>
public static partial class MatchHud
{
    const float ResultSeconds = 2.2f;

    /// <summary>How long the final score can be read before the result covers it.</summary>
    const float LastScoreSeconds = 0.4f;

    /// <summary>When the winner leaves the board, and when it is in its place.</summary>
    const float RisingTime = LastScoreSeconds + 0.1f;
    const float SeatedTime = LastScoreSeconds + 0.6f;

    const float SeatedWidth = 384;
    const float BoardCardWidth = CardTemplates.WorldWidth * Tabletop.CardScale * Tabletop.PixelsPerUnit;

    /// <summary>How far above the screen's middle the Prince's seat is, on the board and in the hall.</summary>
    const float SeatHeight = Sizes.ScreenHeight / 2 - Tabletop.CentreFromTop;

    /// <summary>How far above the seat's middle the winner is lifted.</summary>
    const float Lift = 60;

    /// <summary>Where the word stands: on the dark floor before the lamps.</summary>
    const float WordHeight = -576;

    static readonly Colour Darkness = Colour.Hex("#43508F");

    enum Lamps
    {
        Burning,
        Lit,
        PutOut,
    }

    static Template<MatchEndScreenViewModel> Result =>
        new(view =>
        {
            view.terminatedLocString = Strings.HudTerminated;
            view.opponentConcededLocString = Strings.HudOpponentConceded;
            view.opponentFailedToJoinLocString = Strings.HudOpponentFailedToJoin;
            view.backgroundTween = Fade(0, 1);
            view.skipButton = Scrim()
                .Tint(Palette.Deep.WithAlpha(0.3f))
                .With(view.backgroundTween)
                .Named("Skip result")
                .As(new Button())
                .LeadsBack();
            var darkness = Scrim()
                .Tint(Palette.Deep)
                .Ghost()
                .With(new TutorialCover())
                .ComesAndGoes(
                    [Animate.Alpha.From(0).HoldUntil(LastScoreSeconds).To(1, Pace.Quick)],
                    [Animate.Alpha.To(0, 0.45f, Ease.InCubic)]
                )
                .Hidden();
            view.subtitleLocText = Figure().Outlined().Localised();
            view.subtitleContainer = Box(view.subtitleLocText)
                .Size(Sizes.ContentWidth, Sizes.Touch)
                .At(Anchor.Centre, y: WordHeight - 180)
                .Fades();
            var winner = Box(
                view.winnersCard = CardTemplates.Full.Build(),
                view.crown = Picture(ThroneHall.Crown).SceneObject
            );
            return Box(
                darkness,
                view.root = Box(
                        view.skipButton,
                        view.winDirector = Verdict(
                            Strings.HudVictory,
                            new AudioSectionController { audioSection = AudioSection.Win },
                            Metal.Gold,
                            Lamps.Lit,
                            winner
                        ),
                        view.loseDirector = Verdict(
                            Strings.HudDefeat,
                            new AudioSectionController { audioSection = AudioSection.Lose },
                            Metal.Ember,
                            Lamps.PutOut
                        ),
                        view.tieDirector = Verdict(
                            Strings.HudDraw,
                            new AudioEventOnEnable { audioEvent = Sounds.Draw },
                            Metal.Silver,
                            Lamps.Burning,
                            Sign(Icons.Scales)
                        ),
                        view.retreatDirector = Verdict(
                            Strings.HudRetreat,
                            new AudioEventOnEnable { audioEvent = Sounds.Retreat },
                            Metal.Silver,
                            Lamps.PutOut,
                            Sign(Icons.Flag)
                        ),
                        view.subtitleContainer
                    )
                    .With(
                        new Night(darkness.SceneObject),
                        new AudioEventOnEnable { audioEvent = Sounds.StopMatchMusic }
                    )
                    .Hidden()
            );
        });

    /// <param name="sound">Is heard with the word.</param>
    static TimelinePlayer Verdict(
        LocalisedString word,
        Component sound,
        Metal metal,
        Lamps lamps,
        SceneObject? seated = null
    )
    {
        Timeline timeline = [];
        var title = Column(CutFrom(metal, word, 180).Outlined(), Ornament(600))
            .Spaced(0)
            .Align(Anchor.Centre)
            .At(Anchor.Centre, y: WordHeight)
            .With(sound)
            .Scored(AudioSection.Home, AudioSectionController.Type.Music)
            .Hidden();
        var verdict = Box(
                Hall(lamps, timeline),
                lamps == Lamps.Lit ? Splendour(timeline) : null,
                seated is null ? null : Seated(seated, timeline),
                Glow(metal.Glow.WithAlpha(0.3f), 800).At(Anchor.Centre, y: WordHeight),
                title
            )
            .Hidden();
        timeline.Add(
            Animate
                .Alpha.Of(verdict)
                .From(0)
                .HoldUntil(LastScoreSeconds)
                .To(1, Pace.Quick)
                .Hold(ResultSeconds)
                .To(0, Pace.Normal)
        );
        timeline.Add(Cue.Show(title, LastScoreSeconds, LastScoreSeconds + Pace.Quick + ResultSeconds + Pace.Normal));
        timeline.Add(
            Animate
                .Scale.Of(title)
                .From(1.7f)
                .HoldUntil(LastScoreSeconds)
                .To(1, 0.4f, Ease.OutCubic)
                .To(1.05f, ResultSeconds - 0.4f, Ease.Linear)
        );
        return verdict.As(new TimelinePlayer(timeline));
    }

    /// <summary>The lamps are lit from the seat outwards, and go out towards it, a pair at a time.</summary>
    static SceneObject Hall(Lamps lamps, Timeline timeline)
    {
        var picture = Picture(ThroneHall.Picture).Size(Sizes.ScreenWidth, Sizes.ScreenHeight).At(Anchor.Centre);
        var pairs = ThroneHall.Lamps.Select(lamp => Box(Flame(lamp, -1), Flame(lamp, 1))).ToArray();
        var hall = Box([picture, .. pairs]);
        if (lamps == Lamps.Burning)
            return hall;

        var (before, after) = lamps == Lamps.Lit ? (Darkness, Colour.White) : (Colour.White, Darkness);
        var (start, pause) = lamps == Lamps.Lit ? (LastScoreSeconds + 0.25f, 0.15f) : (LastScoreSeconds + 0.5f, 0.3f);
        var light = Animate.Tint.Of(picture).From(before);
        for (var i = 0; i < pairs.Length; i++)
        {
            var time = start + i * pause;
            var pair = pairs[lamps == Lamps.Lit ? i : pairs.Length - 1 - i];
            light = light.HoldUntil(time).To(Colour.Lerp(before, after, (i + 1f) / pairs.Length), Pace.Quick);
            timeline.Add(
                lamps == Lamps.Lit
                    ? Animate.Alpha.Of(pair).From(0).HoldUntil(time).To(1, 0.08f)
                    : Animate
                        .Alpha.Of(pair)
                        .From(1)
                        .HoldUntil(time - 0.16f)
                        .To(0.3f, 0.06f)
                        .To(0.8f, 0.06f)
                        .To(0, 0.12f)
            );
        }
        timeline.Add(light);
        return hall;
    }

    static SceneObject Flame(ThroneHall.Lamp lamp, int side) =>
        Box(
                Glow(Palette.Lamp.WithAlpha(0.7f), 260 * lamp.Size),
                Shape(Shapes.Glow, Palette.BrassLight.Lighter(0.4f))
                    .Size(54 * lamp.Size, 80 * lamp.Size)
                    .At(Anchor.Centre)
            )
            .Size(0)
            .At(Anchor.Centre, x: side * lamp.Right, y: SeatHeight - lamp.Down);

    /// <summary>Rays behind the winner, and sparks as the last lamps are lit.</summary>
    static SceneObject Splendour(Timeline timeline)
    {
        var rays = Sunburst(Palette.BrassLight.WithAlpha(0.55f), 1500);
        var sparks = Flourishes.Sparks(Palette.Lamp.Lighter(0.4f)).Hidden();
        timeline.Add(Animate.Alpha.Of(rays).From(0).HoldUntil(SeatedTime - 0.1f).To(1, 0.2f));
        timeline.Add(Cue.Show(sparks, SeatedTime, SeatedTime + 1.5));
        return Box(rays, sparks).Size(SeatedWidth).At(Anchor.Centre, y: SeatHeight + Lift);
    }

    /// <summary>It rises from the seat on the board to the one in the hall.</summary>
    static SceneObject Seated(SceneObject winner, Timeline timeline)
    {
        timeline.Add(
            Animate
                .Scale.Of(winner)
                .From(BoardCardWidth / SeatedWidth)
                .HoldUntil(RisingTime)
                .To(1, SeatedTime - RisingTime, Ease.OutBack)
                .To(1.05f, ResultSeconds, Ease.Linear)
        );
        timeline.Add(Animate.Y.Of(winner).From(-Lift).HoldUntil(RisingTime).To(0, SeatedTime - RisingTime).Relative());
        return winner.Size(SeatedWidth, SeatedWidth / CardTemplates.Aspect).At(Anchor.Centre, y: SeatHeight + Lift);
    }

    static SceneObject Sign(Sprite icon) => Box(Medallion(Icon(icon, 168), 288).At(Anchor.Centre));

    /// <summary>
    /// Falls over the board while a result is shown. It outlasts the result, so that what follows at once finds no board in sight.
    /// </summary>
    sealed class Night(SceneObject darkness) : Component
    {
        protected override void OnEnabled() => darkness.DoTweenSetActive(true).Forget();

        protected override void OnDisabled() => darkness.OrNull().DoTweenSetActive(false).Forget();
    }
}
