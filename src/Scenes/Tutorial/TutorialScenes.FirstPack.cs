using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes;

public static partial class TutorialScenes
{
    const int DeckSize = 15;
    const float DealtWidth = 222;

    /// <summary>When the last card has been dealt.</summary>
    const float DealtAt = 5.2f;

    /// <summary>How long the whole deck is there to be looked at.</summary>
    const float Rest = 4;

    /// <summary>How long it takes until the last card is out of sight.</summary>
    const float Sweep = 2.1f;

    /// <summary>Where the guide holds things, from the middle of the screen.</summary>
    static readonly Vector2 GuideHand = new(-410, -370);

    static Template<FancyGachaCardViewModel> PackCard { get; } =
        new(view =>
            Box(view.fullCard = CardTemplates.Full.Build())
                .Size(DealtWidth, DealtWidth / CardTemplates.Aspect)
                .At(Anchor.Centre)
        );

    /// <summary>The guide himself, in place of his card's body. It is made, and its pictures are fetched, when he is due.</summary>
    static Template<CardBase> GuideOnTheQuay { get; } =
        new(_ =>
        {
            var pictures = new DownloadedPictures();
            var figure = pictures.Show(new AssetPath(TutorialGuide.Merry), AssetType.Character).Alive(pictures);
            var guide = CutScenes.Speaker(figure, Anchor.BottomLeft);
            CutScenes.Name(guide, TutorialGuide.Id, $"{TutorialGuide.CardId}_name");
            return Box(
                    View(pictures, "smugglers_quay"),
                    Shape(Shapes.FadeUp, Palette.Deep.WithAlpha(0.8f)).Dock(Anchor.Bottom, 600),
                    Portrait(guide)
                )
                .With(pictures);
        });

    /// <summary>The guide comes to speak, and hands over a pack with the player's first deck.</summary>
    /// <param name="result">Tells of the victory before, during which the guide's place is fetched.</param>
    public static FancyFtueGachaPackSequenceController FirstPack(MatchEndScreenViewModel result)
    {
        var view = new FancyFtueGachaPackSequenceController { id = "first_pack" };
        view.preparingNextMatchIndicator = Column(Spinner(), Title(Strings.TutorialPreparing))
            .Align(Anchor.Centre)
            .ComesAndGoes([Transitions.FadeIn], [Transitions.FadeOut])
            .Hidden();
        var dialogue = new MatchDialogueSystem { speechTimingConfig = Speeches.Unhurried };

        var ahead = new DownloadedPictures(() => result.Model is { SceneFollows: true });
        ahead.Fetch(new AssetPath("smugglers_quay/view"), AssetType.Background, _ => { });
        ahead.Fetch(new AssetPath(TutorialGuide.Merry), AssetType.Character, _ => { });
        result.root!.With(ahead);

        // The deck is dealt where the match was, and where its result will be told.
        var pictures = new DownloadedPictures();
        var quay = pictures.Show(new BackgroundTexturePath("smugglers_quay", "backdrop"), AssetType.BackgroundLayer);
        var stage = Box(Scrim().Tint(Palette.Deep), Waterfront(quay).With(pictures)).Opacity(0);
        view.fullscreenCardScreen = Visit(view.tapToContinueAfterFullscreen = CutScenes.ContinueHint().Hidden(), stage);

        // The match is left as the first card goes, and its result comes from behind the others, which are still going.
        var player = new TimelinePlayer();
        var deck = Box(stage, view.fancyFtueGachaPackScreen = Pack(quay, stage))
            .With(
                player,
                new LoadingScreenTimelines
                {
                    loadingScreenDirector = player,
                    showTimeline = [],
                    hideTimeline =
                    [
                        Animate.Alpha.Of(stage).From(1).To(0, 0.8f, Ease.InCubic).HoldUntil(Sweep),
                        Cue.Call(0.8, () => player.Ghost()),
                    ],
                }
            )
            .Scored(AudioSection.GachaReward);
        return Layer(Layers.Drawer, deck, view.preparingNextMatchIndicator, view.fullscreenCardScreen)
            .OnLayer(Layers.Drawer, order: 1)
            .With(dialogue)
            .Fades()
            .Hidden()
            .As(view);
    }

    /// <summary>Covers the way to the outcome. After a match that ends with the first deck, what is left of that goes meanwhile.</summary>
    public static SceneObject WayToOutcome(FancyFtueGachaPackSequenceController firstPack)
    {
        if (!firstPack.SceneObject.ActiveInHierarchy)
            return Shell.WayToOutcome();

        var deck = firstPack.fancyFtueGachaPackScreen!.Transform.Parent!;
        deck.SetParent(null, keepWorldPose: false);
        return deck.SceneObject;
    }

    /// <param name="stage">Is set behind the guide, once he covers it.</param>
    static FullscreenControlViewModel Visit(SceneObject continueHint, SceneObject stage)
    {
        var body = new CardBaseControllerViewModel
        {
            cardLevelToTemplateMapping = new() { FallbackData = GuideOnTheQuay },
        };
        var view = new FullscreenControlViewModel
        {
            disableGenericCardTweens = true,
            fullCard = Part(new FullCardViewModel { cardBaseController = Part(body) }, body),
            closeButton = Scrim().Tint(Colour.Clear).As(new Button()),
        };
        body.container = body.Transform;
        var words = Paragraph().FontSized(TypeSize.Heading);
        view.root = Layer(
                Layers.Fullscreen,
                view.fullCard,
                Portrait(CutScenes.Bubble(words).Says(words, TutorialGuide.Id, words.SceneObject), continueHint),
                view.closeButton
            )
            .Hidden()
            .SceneObject;
        view.enterTimeline = view.root.As(
            new TweenPlayer(Animate.Alpha.Of(stage).From(0).HoldUntil(Pace.Normal).To(1, Pace.Quick))
        );
        view.enterTween =
        [
            view.root.As(
                new TweenCanvasAlpha
                {
                    Start = 0,
                    End = 1,
                    curve = new(Pace.Normal),
                }
            ),
        ];
        return Part(view, view.root).Named(nameof(Visit));
    }

    /// <param name="place">Lies in the dark until the cards have gone.</param>
    /// <param name="stage">Holds the place. It is not there yet if the guide has not come.</param>
    static FancyFtueGachaPackScreenViewModel Pack(Image place, SceneObject stage)
    {
        var slots = Box(Enumerable.Range(0, DeckSize).Select(_ => Box().Size(0)));
        var cards = new FancyGachaCardContainerViewModel
        {
            template = PackCard,
            finalPositionContainer = slots.Transform,
            startingTransform = Reveals.PackPlace(Box()).Transform,
            exitTransform = Box().Size(0).At(Anchor.Bottom, y: -Sizes.ScreenHeight / 4).Transform,
            cascadeAmount = 0.28f,
        };
        cards.container = Part(cards).Transform;
        cards.startingTransform.LocalEulerAngles = new(0, 180, 0);
        var pack = Reveals.Pack.Build();
        pack.ComesAndGoes(
                [
                    Transitions.FadeIn,
                    Transitions.SlideIn(pack, GuideHand),
                    Animate.Scale.From(0).To(1, Pace.Normal, Ease.OutCubic),
                    Animate.Alpha.Of(stage).To(1, Pace.Normal),
                ],
                [Transitions.FadeOut]
            )
            .Hidden();
        var dark = Colour.Lerp(Palette.Deep, Colour.White, 0.3f);
        var title = Column(Title(Strings.TutorialFirstDeck), Ornament())
            .Spaced(0)
            .Align(Anchor.Centre)
            .Dock(Anchor.Top, 150, inset: 96);

        var light = Glory(Sunburst(Palette.Lamp.WithAlpha(0.45f), 1900));
        var sparks = Flourishes.Sparks(Palette.Lamp.Lighter(0.4f), count: 64).Hidden();
        var dealt = cards.cascadeAmount * (DeckSize - 1) + 1;
        var dealing = Box().As(new Dealing(cards));
        var view = new FancyFtueGachaPackScreenViewModel
        {
            cardContainer = cards,
            packOpening = pack,
            packId = "CARD_PACK",
        };
        view.playableDirector = new([
            Animate.Alpha.Of(cards).From(0).To(1, 0.05f),
            Animate.Tint.Of(place.Tint(dark)).From(dark).HoldUntil(DealtAt + Rest).To(Colour.White, Sweep),
            Animate.Alpha.Of(title).From(0).To(1, 0.4f).HoldUntil(DealtAt + Rest).To(0, 0.4f),
            Cue.Sound(0, Sounds.FirstDeck),
            slots.Transform.Children.SelectMany((slot, index) => CardSounds(cards, slot, index)),
            Cue.Sound(dealt, Sounds.FirstDeckDealt),
            Animate.Alpha.Of(light).From(0).HoldUntil(dealt).To(1, 0.2f).HoldUntil(DealtAt + Rest).To(0, 0.4f),
            Animate.Scale.Of(light.Transform.Children[0]).From(0.6f).HoldUntil(dealt).To(1, 0.6f, Ease.OutCubic),
            Cue.Show(sparks, dealt, dealt + 1.4),
            new FinishBlockingMarker { Time = DealtAt + Rest + 0.1 },
            new ControlTrack().With(
                new ControlClip { Source = dealing.SceneObject, Duration = DealtAt + Rest + Sweep }
            ),
        ])
        {
            WrapMode = WrapMode.Hold,
        };
        slots.ByRoom(
            (_, room) =>
            {
                Arrange(cards, room);
                view.playableDirector.Evaluate();
            }
        );
        return Portrait(
                light.Opacity(0),
                slots,
                cards.startingTransform,
                cards.exitTransform,
                title.Opacity(0),
                cards.Opacity(0),
                sparks,
                dealing,
                pack
            )
            .With(view.playableDirector)
            .As(view);
    }

    /// <summary>Each card leaves the pack, is turned over, and is swept away at last.</summary>
    static IEnumerable<Marker> CardSounds(FancyGachaCardContainerViewModel cards, Transform slot, int index) =>
        [
            Cue.Sound(cards.cascadeAmount * index, Sounds.FirstDeckCardDealt, slot),
            Cue.Sound(cards.cascadeAmount * index + 0.75, Sounds.FirstDeckCardTurned, slot),
            Cue.Sound(cards.cascadeAmount * index + 0.85, Sounds.FirstDeckCard, slot),
            Cue.Sound(DealtAt + Rest + cards.exitCascadeAmount * (index + 1), Sounds.FirstDeckSwept, slot),
        ];

    /// <summary>In rows of four and a shorter one, or in three rows of larger cards where the window has room for that.</summary>
    static void Arrange(FancyGachaCardContainerViewModel cards, float room)
    {
        var (columns, size) = room > 300 ? (5, 1.35f) : (4, 1);
        var step = size * (new Vector2(DealtWidth, DealtWidth / CardTemplates.Aspect) + new Vector2(Space.Medium));
        var rows = cards.finalPositionContainer.Children.Chunk(columns).ToArray();
        foreach (var (down, row) in rows.Index())
        foreach (var (right, slot) in row.Index())
            slot.At(Anchor.Centre, (right - (row.Length - 1) / 2f) * step.X, ((rows.Length - 1) / 2f - down) * step.Y);
        cards.Transform.LocalScale = new(size);
        cards.Model = cards.Model;
    }

    /// <summary>Deals the cards, lets them rest, and has them swept away.</summary>
    sealed class Dealing(FancyGachaCardContainerViewModel cards) : Component, ITimeControl
    {
        public void SetTime(double time) => cards.SetTime(Math.Max(Math.Min(time, DealtAt), time - Rest));
    }
}
