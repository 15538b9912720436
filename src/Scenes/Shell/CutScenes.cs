using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Playables.WaitForInput;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The frame and the speech bubble from which the frontend's cut-scenes are made.</summary>
public static class CutScenes
{
    const float PortraitSize = 300;

    /// <summary>Sits at the bottom of its parent. Give it a mapping for its portraits.</summary>
    public static Template<FrontendCharacterSpeechViewModel> Speech { get; } =
        new(view =>
        {
            view.speechTimingConfig = new()
            {
                tweenWordsPerMinute = 600,
                displayWordsPerMinute = 500,
                minimumDurationSeconds = 0.6f,
            };
            view.characterSpeakerMapping = new() { FallbackData = new(Icons.Person) };
            return Box(
                (view.skipButton = Part(new HitArea()).As(new Button())).Hidden(),
                view.speechContainer = Portrait(
                        Column(
                                Box(
                                        view.characterLeftObject = Speaker(view.characterImageLeft = Picture())
                                            .At(Anchor.Left),
                                        view.characterRightObject = Speaker(view.characterImageRight = Picture())
                                            .At(Anchor.Right)
                                    )
                                    .Height(PortraitSize),
                                Panel(view.speechText = Paragraph().FontSized(TypeSize.Heading))
                                    .Pad(Space.Margin)
                                    .Align(Anchor.Centre)
                                    .MinHeight(228)
                                    .Ghost(),
                                Box(
                                        view.tapToContinue = Box(Caption(Strings.CutSceneContinue).Centred())
                                            .Glimmers()
                                            .Hidden()
                                    )
                                    .Height(Space.Margin)
                            )
                            .Align(Anchor.Bottom)
                            .Pad(Space.Margin)
                    )
                    .Fades()
                    .Hidden()
            );
        });

    /// <summary>A skippable cut-scene that plays when the tutorial asks for its id.</summary>
    public static FrontendTimelineSequence Sequence(
        string id,
        Timeline timeline,
        params IEnumerable<ISceneNode?> stage
    ) =>
        new Template<FrontendTimelineSequence>(view =>
        {
            view.id = id;
            var controls = Portrait(
                (view.skipButton = SecondaryButton(Strings.CutSceneSkip, Icons.Skip).LeadsBack().Small()).At(
                    Anchor.TopRight,
                    Space.Margin,
                    Space.Margin
                ),
                view.pressAgainToSkip = Chip(Strings.CutScenePressAgain)
                    .At(Anchor.TopRight, Space.Margin, Sizes.Button + Space.Margin)
                    .Fades()
            );
            return Layer(Layers.Fullscreen, [.. stage, controls])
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

    static SceneObject Speaker(Image portrait) => Widgets.Avatar(portrait).Size(PortraitSize);
}
