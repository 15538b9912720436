/*
 * Builds the tutorial's opening cut-scene as a stack of layers and one timeline that reveals them.
 * Three views lie one over another, with the clans' leaders and the speech in front, and all their
 * pictures come through one DownloadedPictures, which is attached to the speech. Times in the
 * timeline are absolute, and several belong together: a line of speech, the fade after it and the
 * change of view have to be moved as a group. The clans' part of that timeline comes from
 * ClosingIn, while PlaceOf decides where each of them stands.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Playables;
using QuillmoorGames.Velk.Game.Playables.Analytics;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The tutorial's cut-scenes. The server names them by their ids, and holds their words.</summary>
public static partial class TutorialScenes
{
    /// <summary>
    /// Serves both as the key of the rival's picture in CastSpeakers and as the test in Line that
    /// puts a speaker on the right.
    /// </summary>
    const string Rival = "rival";
    const string RivalCard = "Card_00040";

    /// <summary>When the guide has said all, and goes ahead.</summary>
    const float Departure = 3.45f;

    const float ClaimantWidth = 324;
    const float ClaimantHeight = 342;
    const float ClaimantGap = 21;

    /// <summary>Who wants the Prince's seat for each clan.</summary>
    static readonly Dictionary<string, string> Leaders = new()
    {
        ["ember"] = "Card_00008",
        ["gilt"] = "Card_00016",
        ["thorn"] = "Card_00024",
        ["ash"] = "Card_00032",
        ["veil"] = RivalCard,
        ["tide"] = "Card_00048",
    };

    /// <summary>The empty seat in the Old Palace, the six clans that want it, the rival, and the way to the first match.</summary>
    public static FrontendTimelineSequence Intro()
    {
        var pictures = new DownloadedPictures();
        var palace = View(pictures, "old_palace");
        var speech = CutScenes.Speech.Build();
        CastSpeakers(speech, pictures);
        // The list must be made here, because the clans are gone through twice, for the timeline
        // and for the layout. A lazy query would build them anew, and the timeline would move
        // boxes that are not in the scene.
        var clans = ClanLook.All.Select(clan => Claimant(pictures, clan)).ToList();
        var theatre = View(pictures, "masque_theatre");
        var quay = View(pictures, "smugglers_quay");

        // The second, third and fourth lines start at 2.4, 2.9 and 3.4, each 0.05 before the
        // speech begins to fade. The clans start to fade at 2.45 as well, in ClosingIn, so a
        // change to that time is needed in both places.
        Timeline timeline =
        [
            new SendFirstBootEventMarker { Time = 0, stepName = "intro_shown" },
            Animate.Alpha.From(0).To(1, Pace.Normal),
            Appear(palace, at: Pace.Normal),
            Cue.Sound(Pace.Normal, Sounds.IntroBegins),
            .. speech.Say(1, Line(1, TutorialGuide.Grave)),
            new SignalMarker(player => player.GetComponent<FrontendTimelineSequence>()?.PreloadScene()) { Time = 0.9 },
            .. clans.SelectMany(ClosingIn),
            Cue.Sound(1.1, Sounds.ClansGather),
            Milestone(1.1f, "clans_met"),
            .. speech.Say(2.4, Line(2, TutorialGuide.Calm)),
            Appear(theatre, at: 2.5f),
            Cue.Sound(2.6, Sounds.RivalAppears),
            Milestone(2.9f, "rival_met"),
            .. speech.Say(2.9, Line(3, Rival)),
            Appear(quay, at: 3),
            .. speech.Say(3.4, Line(4, TutorialGuide.Merry)),
            // The place changes while nobody stands there.
            Animate
                .Alpha.Of(speech)
                .From(1)
                .HoldUntil(2.45f)
                .To(0, Pace.Quick)
                .SetAt(2.9f, 1)
                .HoldUntil(2.95f)
                .To(0, Pace.Quick)
                .SetAt(3.4f, 1)
                .HoldUntil(Departure)
                .To(0, Pace.Quick),
            // The guide leads the way while the match is made.
            Cue.Sound(Departure, Sounds.IntroDoor),
            new FinishBlockingMarker { Time = Departure },
            new NextSkipMarker { Time = Departure + Pace.Quick },
        ];
        // The middle between the two rows is 180 + 342 + 10.5 = 532.5 from the top. The upper
        // row's centre is 181.5 higher, at 351, which leaves its upper edge at 180.
        var claimants = Box(clans.Select(PlaceOf)).Size(0).At(Anchor.Top, y: 180 + ClaimantHeight + ClaimantGap / 2);
        var intro = CutScenes.Sequence(
            "intro",
            timeline,
            // The start screen would be seen through the palace.
            Shape(null, Palette.Ground).Fill(),
            palace,
            theatre,
            quay,
            Shape(Shapes.FadeUp, Palette.Deep.WithAlpha(0.8f)).Dock(Anchor.Bottom, 600),
            Portrait(claimants),
            speech.With(pictures),
            // It stays loaded for the first popup of the match.
            TutorialGuide.Face(0).Opacity(0)
        );
        intro.playImmediately = false;
        return intro;
    }

    /// <summary>
    /// Pictures arrive one by one and in no fixed order, so each arrival assigns a new mapping of
    /// all that have come so far.
    /// </summary>
    static void CastSpeakers(FrontendCharacterSpeechViewModel speech, DownloadedPictures pictures)
    {
        Dictionary<string, CharacterSpeakerEntry> cast = [];
        // A look's path is also its speaker id, so a line chooses the guide's expression by naming
        // the look. One that is not in this list would have no picture.
        foreach (var look in TutorialGuide.Looks)
            Cast(look, new AssetPath(look), AssetType.Character);
        Cast(Rival, FigureOf(RivalCard), AssetType.CardTexture);
        speech.characterImageLeft?.Alive(pictures);
        CutScenes.Name(speech.characterLeftObject, TutorialGuide.Id, $"{TutorialGuide.CardId}_name");
        CutScenes.Name(speech.characterRightObject, "TUTORIAL_RIVAL", $"{RivalCard}_name");

        void Cast(string speaker, IAssetPath path, AssetType type) =>
            pictures.Fetch(
                path,
                type,
                figure =>
                {
                    cast[speaker] = new(figure);
                    speech.characterSpeakerMapping = new() { Rows = cast.Select(row => (row.Key, row.Value)) };
                }
            );
    }

    static CardTexturePath FigureOf(string cardId) => new(cardId, "Variant_None", "name_main");

    /// <summary>A place across the water, which slowly comes nearer.</summary>
    static SceneObject View(DownloadedPictures pictures, string place) =>
        Cover(
            pictures
                .Show(new AssetPath($"{place}/view"), AssetType.Background)
                .With(TweenPlayer.OnEnable(Animate.Scale.From(1).To(1.1f, 16, Ease.OutSine))),
            widthOverHeight: 22 / 9f
        );

    /// <summary>The leader of a clan before its seat.</summary>
    static SceneObject Claimant(DownloadedPictures pictures, ClanLook clan)
    {
        var seat = pictures.Show(new AssetPath(clan.Seat), AssetType.MapPinBackground).Fill(3);
        // Every clan in ClanLook.All needs an entry in Leaders, or this lookup throws.
        var figure = pictures.Show(FigureOf(Leaders[clan.Id]), AssetType.CardTexture);
        (seat.PreserveAspect, seat.CornerRadius) = (false, Sizes.Corner);
        // Later children cover earlier ones. The figure is 324 * 1.4 = 453.6 high, more than the
        // box, so it is clipped, and the name bar lies over its lower part.
        return Box(
                Shape(Shapes.Rounded, Palette.Deep),
                seat,
                Clip(figure.Size(ClaimantWidth, ClaimantWidth * 1.4f).At(Anchor.Top, y: -18)).Fill(3),
                Row(Icon(clan.Icon, 42).Tint(clan.Colour), Figure().Reading(clan.Id))
                    .Spaced(Space.Small)
                    .Align(Anchor.Centre)
                    .On(Shapes.Rounded, Palette.Deep.WithAlpha(0.9f))
                    .Dock(Anchor.Bottom, 72),
                Shape(Shapes.RoundedOutline, clan.Colour)
            )
            .Size(ClaimantWidth, ClaimantHeight)
            .At(Anchor.Centre);
    }

    static SendAnalyticsEventMarker Milestone(float time, string name) =>
        new()
        {
            Time = time,
            majorStepName = "ftue_intro",
            stepName = name,
        };

    /// <summary>
    /// The number becomes part of the text's key: Line(3, Rival) asks for TUTORIAL_INTRO_3, on the
    /// right.
    /// </summary>
    static FrontendCharacterSpeechModel Line(int number, string speaker) =>
        new()
        {
            SpeechLocString = $"TUTORIAL_INTRO_{number}",
            SpeakerId = speaker,
            RightSideSpeaker = speaker == Rival,
        };

    /// <summary>In two rows, or in a column on either side of the palace where the window has room for that.</summary>
    static SceneObject PlaceOf(SceneObject clan, int index) =>
        Box(clan)
            .Size(0)
            .ByRoom(
                (place, room) =>
                {
                    const float BesidePalace = 800;
                    // Clan 5 stands at x = 800 in row 2 beside the palace, or at x = 345 in row 1
                    // when the window is narrower. This suits indexes 0 to 5 only: in the wide
                    // layout a seventh would land at x = 2400.
                    var (x, row) =
                        Sizes.ScreenWidth / 2 + room >= BesidePalace + ClaimantWidth
                            ? (BesidePalace * (index / 3 * 2 - 1), index % 3)
                            : ((index % 3 - 1) * (ClaimantWidth + ClaimantGap), index / 3);
                    place.At(Anchor.Centre, x, (0.5f - row) * (ClaimantHeight + ClaimantGap));
                }
            );

    /// <summary>Brings one clan after another to its place, and takes them all off for the rival.</summary>
    static Channel[] ClosingIn(SceneObject clan, int index)
    {
        // The offsets are relative to the box from PlaceOf, so zero is the clan's own place in
        // either layout. Clan 5 starts 240 to the right and 300 below, sets out at 1.7 and arrives
        // at 2.2, before the fade at 2.45.
        var (column, row) = (index % 3 - 1, index / 3);
        var start = 1.1f + 0.12f * index;
        return
        [
            Animate.Alpha.Of(clan).From(0).HoldUntil(start).To(1, 0.3f).HoldUntil(2.45f).To(0, 0.3f),
            Animate
                .AnchoredPosition.Of(clan)
                .From(new(column * 240, 300 - row * 600))
                .HoldUntil(start)
                .To(Vector2.Zero, 0.5f, Ease.OutBack),
        ];
    }

    /// <summary>
    /// Nothing fades a view out again: the next one simply covers it, so the order of the views in
    /// the sequence has to follow their times.
    /// </summary>
    static Channel Appear(SceneObject view, float at) => Animate.Alpha.Of(view).From(0).HoldUntil(at).To(1, 0.4f);
}
