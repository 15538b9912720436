using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Scenes;

public static partial class TutorialScenes
{
    const int DeckSize = 15;
    const float DealtWidth = 222;
    const float BurstAt = 1.3f;

    /// <summary>When all cards lie in their places, to be looked at until the player clicks, and the next screen is there.</summary>
    const float DealtAt = 4.6f;

    static Template<FancyGachaCardViewModel> PackCard { get; } =
        new(view =>
            Box(view.fullCard = CardTemplates.Full.Build())
                .Size(DealtWidth, DealtWidth / CardTemplates.Aspect)
                .At(Anchor.Centre)
        );

    /// <summary>The guide's card speaks, and then a pack bursts into the player's first deck.</summary>
    public static FancyFtueGachaPackSequenceController FirstPack()
    {
        var view = new FancyFtueGachaPackSequenceController { id = "first_pack" };
        view.fullscreenCardScreen = FullscreenCards.Control(
            Speeches.Fixed(Guide, width: 888, TutorialGuide.Name()).At(Anchor.Bottom, y: 120),
            view.tapToContinueAfterFullscreen = ContinueHint().Hidden()
        );
        view.preparingNextMatchIndicator = Column(Spinner(), Title(Strings.TutorialPreparing))
            .Align(Anchor.Centre)
            .ComesAndGoes([Animate.Alpha.From(0).Hold(2).To(1, Pace.Normal)], [Transitions.FadeOut])
            .Hidden();
        var dialogue = new MatchDialogueSystem { speechTimingConfig = Speeches.Unhurried };
        return Layer(
                Layers.Drawer,
                Backdrop(),
                view.fancyFtueGachaPackScreen = Pack(),
                view.preparingNextMatchIndicator,
                view.fullscreenCardScreen
            )
            .OnLayer(Layers.Drawer, order: 1)
            .With(dialogue)
            .Fades()
            .Hidden()
            .As(view);
    }

    static SceneObject ContinueHint() =>
        Box(Caption(Strings.TutorialContinue).Centred().Glimmers())
            .Dock(Anchor.Bottom, Space.Margin, inset: Space.Margin);

    static FancyFtueGachaPackScreenViewModel Pack()
    {
        var slots = Grid(
                4,
                DealtWidth,
                DealtWidth / CardTemplates.Aspect,
                Enumerable.Range(0, DeckSize).Select(_ => Box())
            )
            .Align(Anchor.Centre)
            .Fill();
        var cards = new FancyGachaCardContainerViewModel
        {
            template = PackCard,
            finalPositionContainer = slots.Transform,
            startingTransform = Box().Size(0).At(Anchor.Centre).Transform,
            cascadeAmount = 0.14f,
            pauseSeconds = 0.5f,
        };
        cards.container = Part(cards).Transform;
        var pack = Box(
                Sunburst(Palette.Lamp.WithAlpha(0.5f), 1200),
                Medallion(Icon(Icons.Pack, 264).Tint(Palette.Lamp), 432).At(Anchor.Centre)
            )
            .Size(432)
            .At(Anchor.Centre);
        var title = Column(Title(Strings.TutorialFirstDeck), Ornament())
            .Spaced(0)
            .Align(Anchor.Centre)
            .Dock(Anchor.Top, 150, inset: 96);
        var sparks = Flourishes.Sparks(Palette.Lamp).Hidden();
        var anywhere = Scrim().Tint(Colour.Clear).As(new Button());
        var pause = Box(anywhere, ContinueHint()).Fill().Hidden();

        var view = new FancyFtueGachaPackScreenViewModel { cardContainer = cards };
        view.playableDirector = new([
            Animate
                .Scale.Of(pack)
                .From(0)
                .To(1, 0.4f, Ease.OutBack)
                .HoldUntil(BurstAt - 0.2f)
                .To(1.3f, 0.2f)
                .To(0, 0.15f),
            Animate.Spin.Of(pack).From(0).Hold(0.5f).To(8, 0.1f).To(-8, 0.15f).To(10, 0.15f).To(-10, 0.15f).To(0, 0.1f),
            Animate.Alpha.Of(cards).From(0).HoldUntil(BurstAt).To(1, Pace.Quick),
            Animate.Alpha.Of(title).From(0).HoldUntil(BurstAt).To(1, 0.4f),
            Cue.Sound(0.1, Sounds.CardUpgradeBuildUp),
            Cue.Sound(BurstAt, Sounds.CardUpgrade),
            Cue.Show(sparks, BurstAt, BurstAt + 1.5),
            Cue.Call(DealtAt, () => Hold(true)),
            new ControlTrack().With(
                new ControlClip
                {
                    Source = cards.SceneObject,
                    Start = BurstAt,
                    Duration = DealtAt - BurstAt + 0.1,
                }
            ),
        ])
        {
            WrapMode = WrapMode.Hold,
        };
        anywhere.Clicked.Subscribe(_ => Hold(false));
        return Portrait(slots, cards.startingTransform, title.Opacity(0), cards, pack.Scaled(0), sparks, pause)
            .With(view.playableDirector)
            .As(view);

        void Hold(bool held)
        {
            pause.SetActive(held);
            if (held)
                view.playableDirector?.Pause();
            else
                view.playableDirector?.Resume();
        }
    }
}
