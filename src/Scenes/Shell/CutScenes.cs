using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Playables.WaitForInput;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The frame and the speech bubble from which the frontend's cut-scenes are made.</summary>
public static class CutScenes
{
    const float BubbleHeight = 276;
    const float BubbleFoot = 84;

    /// <summary>How far the bubble covers what stands behind it.</summary>
    const float Overlap = Space.Large;

    /// <summary>How far a speaker steps in from the side.</summary>
    const float Arrival = 120;

    /// <summary>The speakers stand behind the bubble, as tall as the figures of cards are cut.</summary>
    public static readonly Vector2 SpeakerSize = new(620, 868);

    /// <summary>Sits at the bottom of its parent. Give it a mapping for its speakers, who stand behind it.</summary>
    public static Template<FrontendCharacterSpeechViewModel> Speech { get; } =
        new(view =>
        {
            view.speechTimingConfig = new()
            {
                tweenWordsPerMinute = 600,
                displayWordsPerMinute = 500,
                minimumDurationSeconds = 0.6f,
            };
            view.continueAudio = Sounds.LineTurns;
            view.characterSpeakerMapping = new() { FallbackData = new(Icons.Person) };
            return Box(
                (view.skipButton = Part(new HitArea()).As(new Button()).Sounding(Sounds.LineTurns)).Hidden(),
                view.speechContainer = Portrait(
                        view.characterLeftObject = Speaker(view.characterImageLeft = Picture(), Anchor.BottomLeft),
                        view.characterRightObject = Speaker(view.characterImageRight = Picture(), Anchor.BottomRight),
                        Bubble(view.speechText = Paragraph().FontSized(TypeSize.Heading)),
                        view.tapToContinue = ContinueHint().Hidden()
                    )
                    .Fades()
                    .Hidden()
            );
        });

    public static SceneObject Bubble(Label text) =>
        Column(text)
            .Align(Anchor.Centre)
            .Pad(Space.Margin, Space.Large)
            .On(Surfaces.Frame)
            .Ghost()
            .MinHeight(BubbleHeight)
            .Dock(Anchor.Bottom, inset: BubbleFoot, margin: Space.Margin);

    /// <summary>Stands below the bubble.</summary>
    public static SceneObject ContinueHint() =>
        Box(Caption(Strings.CutSceneContinue).Centred().Tint(Palette.Text)).Dock(Anchor.Bottom, BubbleFoot).Glimmers();

    /// <summary>Places a figure behind the bubble.</summary>
    public static SceneObject Speaker(ISceneNode figure, Anchor corner) =>
        Box(figure)
            .Size(SpeakerSize.X, SpeakerSize.Y)
            .At(corner, y: BubbleFoot + BubbleHeight - Overlap)
            .Slides(corner == Anchor.BottomLeft ? -Arrival : Arrival, 0);

    /// <summary>A skippable cut-scene that plays when the tutorial asks for its id.</summary>
    public static FrontendTimelineSequence Sequence(
        string id,
        Timeline timeline,
        params IEnumerable<ISceneNode?> stage
    ) =>
        new Template<FrontendTimelineSequence>(view =>
        {
            view.id = id;
            var controls = Box(
                (view.skipButton = SkipButton().LeadsBack()).Fades(),
                view.pressAgainToSkip = Chip(Strings.CutScenePressAgain)
                    .At(Anchor.TopRight, Space.Margin, Sizes.Button + Space.Margin)
                    .Fades()
            );
            view.dusk = Box(Shape(null, Palette.Ground).Fill())
                .ComesAndGoes([Animate.Alpha.From(0).To(1, Shell.Nightfall, Ease.OutSine)], [])
                .Hidden();
            view.loadingScreenAfterPlayTemplate = Template.From(() => Shell.OldScreen(Ease.OutSine));
            return Layer(Layers.Fullscreen, [.. stage, controls, view.dusk])
                .With(view.playableDirector = new(timeline) { WrapMode = WrapMode.Hold });
        }).Build();

    /// <summary>Has the bubble say a line at a time, and holds the cut-scene until the player has read it.</summary>
    public static Marker[] Say(
        this FrontendCharacterSpeechViewModel speech,
        double time,
        FrontendCharacterSpeechModel line
    ) =>
        [
            new SignalMarker(_ => speech.TransitionToModel(line).Forget()) { Time = time },
            new WaitForInputMarker
            {
                Time = time,
                type = WaitForInputMarker.Type.CharacterSpeech,
                CharacterSpeech = speech,
            },
        ];

    /// <summary>Sets a name over the bubble, on the side where its speaker stands.</summary>
    public static void Name(SceneObject? speaker, string nameKey, string callingKey) =>
        speaker?.WithChildren(
            Column(
                    Figure().Tint(Palette.BrassLight).Reading(nameKey),
                    Caption().Centred().OneLine().Tint(Palette.Text).Reading(callingKey)
                )
                .Spaced(0)
                .Pad(Space.Large, Space.Small, Space.Large, Space.Small + Overlap)
                .On(Surfaces.Panel)
                .At(speaker.RectTransform.Pivot.X == 0 ? Anchor.BottomLeft : Anchor.BottomRight, x: 2 * Space.Margin)
        );
}
