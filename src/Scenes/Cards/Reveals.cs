/*
 * Builds the stages that show a single card, with its turn, lights and labels, and other rewards,
 * alone or together. The templates only lay out parts, hand them to their view models and supply
 * timelines; most parts start hidden. A card is enabled face down, and the timeline from Introduce
 * then restarts its turn, lights its clan's effect and brings in labels and sounds. FlipTime ties
 * these together with the herald, and Rise is the height from which CardPlace measures.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Gacha.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The stages on which rewards are revealed. Each fills the portrait column, and leaves the pointer to its screen.</summary>
public static partial class Reveals
{
    /// <summary>
    /// About the time at which the turning card shows its face, not the length of the turn, which
    /// lasts 1.15 seconds. Sounds, labels and the herald are timed by it, and TurnOver needs it to
    /// be above 0.2.
    /// </summary>
    const float FlipTime = 0.7f;
    const float Rise = CardUpgrades.CardRise;

    /// <summary>A card comes from above the window, and leaves for the middle of the stage, where the last one stays.</summary>
    const float Above = 1640;
    /// <summary>
    /// Measured from the centre of the stage, unlike Above, which is measured from Rise; hence the
    /// subtraction of Rise where it is handed to CardPlace.
    /// </summary>
    const float Middle = 80;
    const float PromptHeight = 96;

    /// <summary>A card in the light of its rarity, as large as fits its rect.</summary>
    public static Template<GachaCardViewModel> GachaCard { get; } =
        new(view =>
        {
            (view.commonColour, view.rareColour, view.epicColour, view.legendaryColour) = (
                Palette.Common,
                Palette.Rare,
                Palette.Epic,
                Palette.Legendary
            );
            // The glow and the outline take their colour from the view model's overlay input,
            // through the material that Light makes.
            view.rarityRenderers = [Light(Shapes.Glow, Mesh.Rectangle(900, 1100))];
            view.highlight = Light(CardPictures.Outline, CardTemplates.SheetMesh);
            return ScaleToFit(
                CardPictures.Width,
                CardPictures.Height,
                Box(view.rarityRenderers[0], view.highlight, view.fullCard = CardTemplates.Full.Build())
            );
        });

    /// <summary>
    /// The functions passed to SeenWhile and Introduce read fields of the view that are set further
    /// down, such as presentationTransform and cardGlow. They have to stay functions, read only
    /// once the whole stage is built.
    /// </summary>
    public static Template<GachaCardRewardViewModel> Card { get; } =
        new(view =>
        {
            (view.cardUnlockStartAudio, view.cardMoveInAudio) = (Sounds.CardFlip, Sounds.PackNext);
            (view.showRewardCurve, view.removeRewardCurve) = (
                new(0.35f),
                new(Pace.Normal, direction: Curves.Direction.In)
            );
            view.timelineTemplateMapping = ClanTables.Templates(clan => Flourishes.OfClan(clan, FlipTime));

            // While another reward waits, the card vanishes as soon as it sinks from its place;
            // the last one stays visible on its way to the end place.
            var card = view.rewardGachaCard = CardPlace(GachaCard.Build()).SeenWhile(() => !MakesRoom(view)).Hidden();
            // The box in GachaCard that holds the glow, the highlight and the full card. Its
            // children are moved into flip below, so that they all turn as one.
            var face = card.fullCard!.Transform.Parent!;
            var flip = Box();
            var turn = TurnOver();
            // Two nested boxes keep two animations apart: the herald scales and shakes lift, while
            // the turn sets angles and scale on flip. On a single box they would overwrite each
            // other.
            var (lift, rim) = (Box(), CardTemplates.Around(CardPictures.Outline, Colour.White).Opacity(0));
            // The rim joins the card's parts inside flip, so it turns with them.
            flip.WithChildren([.. face.Children, rim]).With(FaceDown(), turn);
            face.WithChildren(lift.WithChildren(flip));
            // Holds the clan's effect. Herald places it among its own lights, so it is hidden
            // along with them, and Introduce sets its size and opacity.
            var clanLight = CardPlace(Box());
            view.timelineObjectRoot = clanLight.Transform;
            var labels = Box(
                view.rarityTextViewModel = CardLabels
                    .Rarity.Build()
                    .At(Anchor.Centre, y: Rise + FullscreenCards.CardHeight / 2 + 8)
                    .Hidden(),
                view.cardDetails = CardLabels
                    .Details.Build()
                    .Width(888)
                    .At(Anchor.Centre, y: Rise - FullscreenCards.CardHeight / 2 - 60)
                    .Hidden()
            );
            // Hangs the details from their upper edge, 60 units under the card, so that longer
            // text grows downwards and not over the card.
            view.cardDetails.RectTransform.Pivot = new(0.5f, 1);
            // The herald's lights follow the glow, and are seen only while that is active.
            var lights = Herald(view, lift, rim, clanLight).SeenWhile(() => view.cardGlow!.ActiveSelf);
            view.genericElementsTimeline = labels.As(
                new TimelinePlayer(Introduce(turn, labels, clanLight, () => view.Model))
            );
            // The first three boxes are empty and only mark places: where the card starts, where
            // it is presented and where it ends.
            return Box(
                    view.startTransform = CardPlace(Box(), y: Above).Transform,
                    view.presentationTransform = CardPlace(Box()).Transform,
                    view.endTransform = CardPlace(Box(), y: Middle - Rise).Transform,
                    lights,
                    view.cardGlow = CardPlace(Box(Glow(Palette.Lamp.WithAlpha(0.25f), 1200)))
                        .With(new PlayAudioOnEnable { onDisableAudio = Sounds.NothingNears })
                        .Fades()
                        .Hidden(),
                    card,
                    labels,
                    view.nextButton = Box(Icon(Icons.Forward, 84).Tint(Palette.BrassLight).Pulses(1.2f))
                        .Size(84)
                        .At(Anchor.Bottom, y: PromptHeight)
                        .Pops()
                        .Hidden(),
                    view.tapToGoNextIndicator = Stack(Caption(Strings.RevealTap).Centred().Glimmers())
                        .Dock(Anchor.Bottom, Space.Margin, Space.Margin)
                        .Fades()
                        .Hidden()
                )
                .Ghost();
        });

    /// <summary>
    /// Holds two layouts, one reward in the middle or several as tiles, both hidden until the view
    /// picks one.
    /// </summary>
    public static Template<AssetRevealViewModel> Asset { get; } =
        new(view =>
        {
            var tiles = view.rewardVisualContainerViewModel = new();
            var together = Box(
                    Title(Strings.RewardsTogether).Tint(Palette.BrassLight).Dock(Anchor.Top, Sizes.Touch, inset: 120),
                    Box(Widgets.Spoils(tiles))
                        .At(Anchor.Centre)
                        .ByColumns((spoils, columns) => spoils.Size(WidthOf(columns), 1080))
                )
                .With(tiles)
                .Hidden();
            // The amount and the name stand at the same place, so only one of them can be shown at
            // a time; the name starts hidden.
            view.singleRewardContainer = Box(
                    view.assetViewModel = Widgets.RewardPicture.Build().Size(540).At(Anchor.Centre, y: Rise),
                    view.rewardVisualAmountViewModel = Widgets
                        .RewardAmount(Display().Outlined())
                        .Size(Sizes.ContentWidth, 132)
                        .At(Anchor.Centre, y: Rise - 390),
                    view.nameContainer = Column(
                            view.nameText = Display().Outlined(),
                            view.kindText = Figure(size: TypeSize.Body)
                        )
                        .Spaced(0)
                        .Width(Sizes.ContentWidth)
                        .At(Anchor.Centre, y: Rise - 390)
                        .Hidden()
                )
                .Hidden();

            var rewards = Box(view.singleRewardContainer, together);
            // Starts empty, as what plays depends on the type of the reward, by the mapping below.
            view.genericElementsTimeline = rewards.As(new TimelinePlayer());
            // Types without a row take the fallback, and the two mappings do not list the same
            // types: SeasonPassXp has its own light below but the fallback sound here, and
            // Currency the reverse.
            view.rewardTypeToTimelineMapping = new()
            {
                FallbackData = PopUp(Sounds.PackReveal),
                [RewardType.Currency] = PopUp(Sounds.ManyCoins),
                [RewardType.CardXp] = PopUp(Sounds.CardXp),
                [RewardType.Cosmetic] = PopUp(Sounds.PackRevealEpic),
            };
            view.rewardTypeToTemplateMapping = new()
            {
                FallbackData = Fanfare(Palette.Lamp),
                [RewardType.CardXp] = Fanfare(Palette.Experience),
                [RewardType.SeasonPassXp] = Fanfare(Palette.Experience),
                [RewardType.Cosmetic] = Fanfare(Palette.Epic),
            };
            return Box(
                    view.rewardTypeElementsContainer = CardPlace(Box()).Transform,
                    rewards,
                    view.nextButton = Prompt(Strings.RevealNextReward, Icons.Forward)
                )
                .Ghost();
        });

    /// <summary>The city at night, dark enough for the light of rewards.</summary>
    public static RawImage Ground() => Backdrop().Tint(Colour.Lerp(Palette.Deep, Colour.White, 0.75f));

    /// <summary>The light in which several rewards are shown together.</summary>
    public static SceneObject Celebration() =>
        Portrait(Fanfare(Palette.Lamp).Build().SceneObject.At(Anchor.Centre)).Ghost();

    /// <summary>Whether the card is on its way out, and another is to come.</summary>
    static bool MakesRoom(GachaCardRewardViewModel view) =>
        view.Model is { HasNextReward: true }
        && view.rewardGachaCard.Transform.Position.Y < view.presentationTransform.Position.Y - 1;

    static ITemplate<Component> Fanfare(Colour light) =>
        Flourishes.Fanfare(light, light.Lighter(0.4f), Shapes.Sparkle, burstAt: 0.15f);

    /// <summary>
    /// Sets the pose in which each showing begins. It has to match the first values of TurnOver, or
    /// the card would jump when the turn starts.
    /// </summary>
    static TweenPlayer FaceDown() =>
        TweenPlayer.OnEnable(Animate.Angles.From(new(0, 180, 0)), Animate.Scale.From(0.85f));

    /// <summary>
    /// Leans back from 180 to 198 degrees for 0.5 seconds, swings round to -12 in 0.35 and settles
    /// at 0 in 0.3. It passes 90 degrees, edge on, after about 0.68 seconds, which is why the face
    /// counts as shown at FlipTime. The scale has the same three steps, so both end together.
    /// </summary>
    static TweenPlayer TurnOver() =>
        new(
            Animate
                .Angles.From(new(0, 180, 0))
                .To(new(0, 198, 0), FlipTime - 0.2f, Ease.InOutSine)
                .To(new(0, -12, 0), 0.35f, Ease.InOutQuad)
                .To(Vector3.Zero, 0.3f, Ease.InOutSine),
            Animate
                .Scale.From(0.85f)
                .To(0.8f, FlipTime - 0.2f)
                .To(1.12f, 0.35f, Ease.OutQuad)
                .To(1, 0.3f, Ease.InOutSine)
        );

    /// <summary>
    /// It is rewound when the card has been seen, and the last card is not to turn its back then. The rarer the card, the
    /// larger and stronger is its clan's light.
    /// </summary>
    static Timeline Introduce(TweenPlayer turn, SceneObject labels, SceneObject light, Func<GachaCardRewardModel?> card)
    {
        // The turn plays on its own player and is only started here, so the timeline is told the
        // turn's length, 0.5 + 0.35 + 0.3 = 1.15 seconds. The card is asked for when a cue fires,
        // since the model is not yet known when the stage is built.
        return
        [
            Cue.Call(0, turn.Restart),
            Cue.Call(0, Shine),
            Animate.Alpha.Of(labels).From(0).HoldUntil(FlipTime + 0.15f).To(1, Pace.Normal),
            Cue.Call(FlipTime - 0.1, Sound),
            Cue.End(turn.Duration),
        ];

        void Shine()
        {
            // Runs up to 1 for a legendary card, which gives scale 1.2 and full opacity; a share
            // of 0 gives 0.6 and 0.2. The cast to float keeps the division from dropping the
            // fraction.
            var share = (int)Rarity() / (float)CardRarity.Legendary;
            light.Scaled(0.6f + 0.6f * share).Opacity(0.2f + 0.8f * share);
        }

        // Without a card, this is the enum's zero value, so the light falls back to its weakest.
        CardRarity Rarity() => card()?.GachaCard?.CardModel?.Rarity ?? default;

        void Sound()
        {
            // Raised by the card's encore, or by 0 without one. A rarity that has no sound stays
            // silent.
            Sounds.PackReveals.GetDataForId(Rarity())?.PostRaised(card()?.Encore ?? 0, turn);
            if (card()?.GachaCard?.CardModel?.VariantId is not (null or VariantData.None))
                Sounds.PackEdition.Post(turn);
        }
    }

    /// <summary>
    /// Names no part to move, unlike Introduce, so the same steps serve for each type of reward and
    /// only the sound differs.
    /// </summary>
    static Timeline PopUp(SoundEvent sound) =>
        [
            Animate.Scale.From(0.2f).To(1, 0.45f, Ease.OutBack),
            Animate.Alpha.From(0).To(1, Pace.Quick),
            Cue.Sound(0.1, sound),
        ];

    /// <summary>
    /// Both offsets count from the card's usual place, Rise above the centre. With y as Middle -
    /// Rise, the part lands at 80.
    /// </summary>
    static T CardPlace<T>(T part, float x = 0, float y = 0)
        where T : ISceneNode =>
        part.Size(FullscreenCards.CardWidth, FullscreenCards.CardHeight).At(Anchor.Centre, x, Rise + y);

    static SceneObject Prompt(Words words, Sprite? icon = null) =>
        Row(Figure(words).Tint(Palette.BrassLight), icon is null ? null : Icon(icon, 44).Tint(Palette.BrassLight))
            .Spaced(Space.Small)
            .At(Anchor.Bottom, y: PromptHeight)
            .Pops()
            .Hidden();

    /// <summary>Like the card's face, it is not seen from behind, so the rarity stays a surprise.</summary>
    static MeshRenderer Light(Sprite shape, Mesh mesh) =>
        CardTemplates.Pane(
            mesh,
            new Material
            {
                MainTexture = shape.Texture,
                Tinting = static look => look.ColourFor(GachaCardViewModel.OverlayColourInput).WithAlpha(1),
            }
        );
}
