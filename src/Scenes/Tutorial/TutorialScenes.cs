using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Playables;
using QuillmoorGames.Velk.Game.Playables.Analytics;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The tutorial's cut-scenes. The server names them by their ids, and holds their words.</summary>
public static partial class TutorialScenes
{
    const string Guide = "guide";
    const string Rival = "rival";
    const float RingRadius = 350;

    /// <summary>The empty seat, and the six clans that close in on it.</summary>
    public static FrontendTimelineSequence Intro()
    {
        var crown = Box(
                Glow(Palette.Lamp.WithAlpha(0.5f), 780).Glimmers(0.7f),
                Medallion(Icon(Icons.Crown, 192).Tint(Palette.Lamp), 324).At(Anchor.Centre)
            )
            .Size(324)
            .At(Anchor.Centre);
        var clans = ClanLook
            .All.Select(clan => Medallion(Icon(clan.Icon, 108).Tint(clan.Colour), 186).At(Anchor.Centre))
            .ToList();
        var speech = CutScenes.Speech.Build();
        speech.With(
            new DownloadedSpeakers(speech, new() { [Guide] = "DEFAULT_AVATAR", [Rival] = "AVATAR_DUCHESS_OF_MIRRORS" })
        );

        Timeline timeline =
        [
            Animate.Alpha.Of(crown).From(0).To(1, 1),
            Animate.Scale.Of(crown).From(0.7f).To(1, 1.2f, Ease.OutCubic),
            .. speech.Say(1.2, Line(1, Guide)),
            .. clans.SelectMany(ClosingIn),
            Cue.Sound(1.3, Sounds.RoundBegin),
            .. speech.Say(2.8, Line(2, Guide)),
            Cue.Sound(3, Sounds.ConflictStart),
            .. speech.Say(3.1, Line(3, Rival)),
            .. speech.Say(3.4, Line(4, Guide)),
            Animate.Alpha.Of(speech).From(1).HoldUntil(3.5f).To(0, 0.3f),
            new SendFirstBootEventMarker { Time = 0, stepName = "intro_shown" },
            Milestone(1.3f, "clans_met"),
            Milestone(3.1f, "rival_met"),
            new NextSkipMarker { Time = 4 },
        ];
        var stage = Portrait(Box([.. clans, crown]).Size(0).At(Anchor.Centre, y: 260));
        return CutScenes
            .Sequence("intro", timeline, Backdrop(), stage, speech)
            .Also(intro => intro.playImmediately = false);
    }

    static SendAnalyticsEventMarker Milestone(float time, string name) =>
        new()
        {
            Time = time,
            majorStepName = "ftue_intro",
            stepName = name,
        };

    static FrontendCharacterSpeechModel Line(int number, string speaker) =>
        new()
        {
            SpeechLocString = $"TUTORIAL_INTRO_{number}",
            SpeakerId = speaker,
            RightSideSpeaker = speaker == Rival,
        };

    static Channel[] ClosingIn(SceneObject clan, int index)
    {
        var (x, y) = MathF.SinCos(MathF.Tau * (index + 0.5f) / ClanLook.All.Count);
        var (place, start) = (new Vector2(x, y) * RingRadius, 1.3f + 0.15f * index);
        return
        [
            Animate.Alpha.Of(clan).From(0).HoldUntil(start).To(1, 0.4f),
            Animate.AnchoredPosition.Of(clan).From(2 * place).HoldUntil(start).To(place, 0.6f, Ease.OutCubic),
        ];
    }
}
