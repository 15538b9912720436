using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Widgets
{
    const float TileSize = 240;
    const float CardShape = 5f / 7;

    /// <summary>The picture of a reward alone, in a square of any size.</summary>
    public static Template<AssetViewModel> RewardPicture { get; } =
        new(view =>
            ScaleToFit(
                TileSize,
                TileSize,
                Box(
                    view.backgroundImage = Glow(Palette.Lamp.WithAlpha(0.45f), TileSize * 1.3f),
                    view.cardContainer = Box(view.card = CardTemplates.Thumbnail.Build()).Hidden(),
                    view.specificCardXpContainer = Box(
                            view.specificCardXpCard = CardTemplates
                                .Thumbnail.Build()
                                .Fill(Space.Small)
                                .Turned(6)
                                .Also(card => card.UpdateComponentVisibility(new() { ShowName = false })),
                            (view.cardXpOverlaySprite = Picture().Downloaded())
                                .Size(TileSize * 0.45f)
                                .At(Anchor.Right, y: -Space.Small)
                        )
                        .Hidden(),
                    view.iconContainer = Box(view.iconDownloadedSprite = Picture().Downloaded()).Hidden(),
                    view.avatarContainer = Avatar(view.avatarDownloadedSprite = Picture().Downloaded())
                        .Fill(Space.Medium)
                        .Hidden(),
                    view.cardBackContainer = Box(view.cardBackDownloadedTexture = Photo().Downloaded())
                        .Size(TileSize * CardShape, TileSize)
                        .At(Anchor.Centre)
                        .Hidden(),
                    view.textContainer = Box(
                            Picture(Scroll.Picture),
                            Column(
                                    Caption(Strings.RewardTitle).Centred().Tint(Palette.BrassDark),
                                    view.textLocText = Figure(size: TypeSize.Body)
                                        .Wrapping()
                                        .Tint(Palette.Ink)
                                        .Also(text => text.Style = null)
                                        .Height(0)
                                        .Grow()
                                        .FromServer()
                                )
                                .Spaced(0)
                                .Span(0.12f, 0.35f, 0.88f, 0.8f)
                        )
                        .Hidden()
                )
            )
        );

    /// <summary>A reward's picture with its amount, in a square of any size; 180 unless it is given another.</summary>
    public static Template<RewardVisualViewModel> RewardTile { get; } = new(view => DressRewardTile(view));

    /// <summary>The same, for where there is room under the picture, of which the amount then hides nothing.</summary>
    public static Template<RewardVisualViewModel> RoomyRewardTile { get; } =
        new(view => DressRewardTile(view, overlap: 18));

    /// <summary>A reward tile of this size, whose amount stays readable however small the picture is.</summary>
    internal static RewardVisualViewModel SmallRewardTile(float size)
    {
        var tile = new Template<RewardVisualViewModel>(view =>
            DressRewardTile(view, TypeSize.Body * TileSize / size)
        ).Build();
        // A title's own lettering is too small to read here.
        tile.rewardVisualAmount!.rewardLocStrings.Add(new(AssetType.Title, Strings.RewardTitle));
        return tile.Size(size);
    }

    /// <summary>The amount reaches over the picture's foot by the overlap, and hangs under it with the rest.</summary>
    internal static Button DressRewardTile(
        RewardVisualViewModel view,
        float amountSize = 54,
        float overlap = TypeSize.Heading
    )
    {
        var amount = view.rewardVisualAmount = new RewardVisualAmountViewModel { rewardLocStrings = AmountWordings() };
        amount.amountContainer = Stack(amount.amountText = Figure(size: amountSize).OneLine().Outlined())
            .Dock(Anchor.Bottom, amountSize * 1.2f, inset: overlap - amountSize)
            .Hidden();
        amount.multiplierContainer = Chip(Palette.Brass, amount.multiplierText = ChipText().FontSized(TypeSize.Heading))
            .At(Anchor.TopRight)
            .Hidden();
        var face = Box(view.assetViewModel = RewardPicture.Build(), amount.amountContainer, amount.multiplierContainer)
            .With(amount);
        return view.button = ScaleToFit(TileSize, TileSize, face)
            .Size(180)
            .Named(nameof(RewardTile))
            .With(new PassiveUnlessInteractable())
            .As(new Button());
    }

    /// <summary>Reward tiles side by side.</summary>
    public static Template<RewardVisualContainerViewModel> RewardRow { get; } =
        new(view => (view.container = Row().Align(Anchor.Centre).Transform).Also(_ => view.template = RewardTile));

    /// <summary>A bundle's first reward, with up to two more beside it.</summary>
    public static Template<MultilineRewardVisualViewModel> RewardCluster { get; } =
        new(view =>
            Row(
                    view.mainRewardVisual = RoomyRewardTile.Build(),
                    view.miniRewardsContainer = Column(
                            view.secondaryRewardVisual = SmallRewardTile(120),
                            view.tertiaryRewardVisual = SmallRewardTile(120)
                        )
                        .Spaced(0)
                        .Align(Anchor.Centre)
                        .Hug()
                        .Hidden()
                )
                .Spaced(Space.Small)
                .Align(Anchor.Centre)
        );

    /// <summary>One step of a progress bar. Steps share the width of their row.</summary>
    public static Template<MilestoneProgressChunkViewModel> ProgressChunk { get; } =
        new(view =>
        {
            (view.initialDelay, view.delayMultiplier, view.animateInAudio) = (0.4f, 0.3f, Sounds.ProgressPip);
            var popIn = new TweenPlayer(Animate.Scale.From(1.8f).To(1, Pace.Normal, Ease.OutBack));
            return Box(view.chunk = BarFill().With(popIn).SceneObject).On(Shapes.Pill, Palette.Slate).Height(24).Grow();
        });

    public static Template<MilestoneProgressChunkContainerViewModel> ProgressChunks { get; } =
        new(view => (view.container = Row().Spaced(Space.Tiny).Transform).Also(_ => view.template = ProgressChunk));

    /// <summary>
    /// A reward's amount on its own, hidden when there is none to tell, with how often it is given. Where there is room,
    /// it names the currency.
    /// </summary>
    public static RewardVisualAmountViewModel RewardAmount(Label label, bool hasRoom = true)
    {
        var times = ChipText();
        var view = new RewardVisualAmountViewModel
        {
            rewardLocStrings = hasRoom ? [.. NamedAmounts, .. AmountWordings()] : AmountWordings(),
            amountText = label,
            amountContainer = label.SceneObject,
            multiplierText = times,
            multiplierContainer = Chip(Palette.Brass, times).At(Anchor.Right).Hidden(),
        };
        return Stack(label, view.multiplierContainer).As(view);
    }

    static AssetTypeLocalization[] NamedAmounts =>
        [
            new(AssetType.Currency, Strings.RewardCoins, "COINS"),
            new(AssetType.Currency, Strings.RewardGems, "GEMS"),
            new(AssetType.Currency, Strings.RewardTokens, "TOKENS"),
            new(AssetType.Currency, Strings.RewardBells, "PRESTIGE_1"),
            new(AssetType.SeasonPassExperience, Strings.RewardSeasonExperience),
        ];

    internal static List<AssetTypeLocalization> AmountWordings() =>
        [
            new(AssetType.Currency, Strings.SeasonPassTrack, "SEASON_PASS_1"),
            new(AssetType.Pack, Strings.RewardOneOfThese, "DAILY_PACK"),
            new(AssetType.Pack, Strings.RewardOneCard, "CARD_PACK"),
            new(AssetType.Pack, Strings.RewardOneCard, "FESTIVAL_PACK"),
            new(AssetType.Pack, Strings.RewardThreeCards, "GRAND_PACK"),
            new(AssetType.Pack, Strings.RewardThreeCards, "WELCOME_PACK"),
            .. from type in Enum.GetValues<AssetType>()
            let wording = WordingOf(type)
            where wording is not null
            select new AssetTypeLocalization(type, wording),
        ];

    /// <summary>What stands under a reward's picture.</summary>
    static LocalisedString? WordingOf(AssetType type) =>
        type switch
        {
            AssetType.Currency or AssetType.ChallengeEventPoints or AssetType.SeasonPassExperience =>
                Strings.RewardAmount,
            AssetType.GenericCardExperience or AssetType.SpecificCardExperience => Strings.RewardExperience,
            AssetType.CardTable => Strings.RewardCards,
            // These have no amount, and their pictures alone would not say what they are.
            AssetType.Avatar => Strings.RewardAvatar,
            AssetType.CardBack => Strings.RewardCardBack,
            AssetType.Pack => Strings.RewardPack,
            // These say it themselves.
            AssetType.Character or AssetType.QuickUpgrade or AssetType.Title => null,
            AssetType.CharacterDepthMap
            or AssetType.Icon
            or AssetType.DataFile
            or AssetType.MapPinFeaturedImage
            or AssetType.Background
            or AssetType.MapPinBackground
            or AssetType.CardTexture
            or AssetType.BackgroundLayer
            or AssetType.CardThumbnail
            or AssetType.LocationNameplate
            or AssetType.ShopBackground
            or AssetType.LocationStoryImage => null,
        };

    /// <summary>A tile with nothing to do on a click lets the pointer through to the button that it lies on.</summary>
    sealed class PassiveUnlessInteractable : Component
    {
        HitArea area = null!;

        protected override void OnCreated() => area = SceneObject.Add<HitArea>();

        protected override void OnLateUpdate() =>
            area.RaycastTarget = this.GetComponent<Button>()?.Interactable == true;
    }
}
