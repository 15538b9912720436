using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Match.Screens;

namespace QuillmoorGames.Velk.Scenes;

public static partial class MatchHud
{
    const float ResultSeconds = 2.2f;

    /// <summary>How long the final score can be read before the result covers it.</summary>
    const float LastScoreSeconds = 0.4f;

    static Template<MatchEndScreenViewModel> Result =>
        new(view =>
        {
            view.terminatedLocString = Strings.HudTerminated;
            view.opponentConcededLocString = Strings.HudOpponentConceded;
            view.opponentFailedToJoinLocString = Strings.HudOpponentFailedToJoin;
            var night = Fade(0, 1);
            night.curve = new(LastScoreSeconds + Pace.Quick, direction: Curves.Direction.In);
            view.backgroundTween = night;
            view.skipButton = Scrim().With(view.backgroundTween).Named("Skip result").As(new Button()).LeadsBack();
            view.subtitleLocText = Figure().Outlined().Localised();
            view.subtitleContainer = Across(Sizes.Touch, view.subtitleLocText)
                .At(Anchor.Centre, y: -Sizes.Touch)
                .Fades();
            return Box(
                view.root = Box(
                        view.skipButton,
                        view.winDirector = Verdict(Strings.HudVictory, Icons.Crown, Palette.Lamp, triumphant: true)
                            .Scored(AudioSection.Win),
                        view.loseDirector = Verdict(Strings.HudDefeat, Icons.Skull, Palette.Opponent)
                            .Scored(AudioSection.Lose),
                        view.tieDirector = Verdict(Strings.HudDraw, Icons.Scales, Palette.Ash)
                            .With(new AudioEventOnEnable { audioEvent = Sounds.Banner }),
                        view.retreatDirector = Verdict(Strings.HudRetreat, Icons.Flag, Palette.Muted)
                            .With(new AudioEventOnEnable { audioEvent = Sounds.Retreat }),
                        view.subtitleContainer
                    )
                    .With(new AudioEventOnEnable { audioEvent = Sounds.StopMatchMusic })
                    .Hidden()
            );
        });

    static TimelinePlayer Verdict(LocalisedString word, Sprite sign, Colour colour, bool triumphant = false)
    {
        var medal = Medallion(Icon(sign, 168).Tint(colour), 288, colour).At(Anchor.Centre, y: 288);
        var title = Figure(word, 156).Tint(colour.Lighter(0.45f)).Fill();
        var ribbon = Ribbon(colour, title);
        var light = triumphant ? Sunburst(colour.WithAlpha(0.5f), 1200) : Glow(colour.WithAlpha(0.35f), 900);
        var verdict = Across(240, Box(light.At(Anchor.Centre, y: 288), ribbon, medal));
        Timeline timeline =
        [
            Animate
                .Alpha.Of(verdict)
                .From(0)
                .HoldUntil(LastScoreSeconds)
                .To(1, Pace.Quick)
                .Hold(ResultSeconds)
                .To(0, Pace.Normal),
            Animate.ScaleY.Of(ribbon).From(0).HoldUntil(LastScoreSeconds).To(1, Pace.Normal, Ease.OutCubic),
            Animate
                .Scale.Of(title)
                .From(1.6f)
                .HoldUntil(LastScoreSeconds)
                .To(1, 0.4f, Ease.OutCubic)
                .To(1.06f, ResultSeconds - 0.4f, Ease.Linear),
            Animate.Scale.Of(medal).From(0).HoldUntil(LastScoreSeconds + 0.15f).To(1, 0.45f, Ease.OutBack),
        ];
        return verdict.Hidden().As(new TimelinePlayer(timeline));
    }
}
