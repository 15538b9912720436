/*
 * Builds the front of a card, from its blank stock up to the figures for cost and power. Bodies
 * and ByLevel make a mapping from level to template, and a template runs Body for the card it
 * builds, which fills the view's fields while it puts the parts together. Meshes, materials and
 * frames are static and shared between cards, so a card should be given another material rather
 * than have a shared one changed. PaintAhead prepares part of these pictures before a card needs
 * them. MiniatureBody takes the usual body and rearranges it by the number of columns.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.NumberChange;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Scenes.CardPictures;

namespace QuillmoorGames.Velk.Scenes;

public static partial class CardTemplates
{
    /// <summary>
    /// Less than the rim's width of 20, so the art runs 4 units under the frame and leaves no gap
    /// beside it.
    /// </summary>
    const float ArtInset = 16;

    /// <summary>How far inwards the figures are from the card's upper corners.</summary>
    static readonly Vector2 StatPlace = new(-22, -24);

    /// <summary>
    /// A mesh is as large as the picture it shows, so that a unit of the painting stays a unit of
    /// the card: 596 by 796 here, with the bleed.
    /// </summary>
    internal static readonly Mesh SheetMesh = Mesh.Rectangle(Width + 2 * Bleed, Height + 2 * Bleed);
    static readonly Mesh ArtMesh = Mesh.Rectangle(Width - 2 * ArtInset, Height - 2 * ArtInset);
    static readonly Mesh BannerMesh = Mesh.Rectangle(Width, BannerHeight);
    static readonly Mesh GemMesh = Mesh.Rectangle(GemSize, GemSize);
    /// <summary>
    /// A copy made by "with", so the outline doesn't reach other lettering in the shared style.
    /// </summary>
    static readonly FontStyle Engraved = Lettering.Shadowed with { Outline = Palette.Deep, OutlineWidth = 0.05f };
    static readonly Material StockMaterial = CardMaterials.Plain(Stock);
    static readonly Material CostMaterial = CardMaterials.Plain(CostGem);
    static readonly Material PowerMaterial = CardMaterials.Plain(PowerGem);
    /// <summary>
    /// The look itself is the key, so a look that isn't in LevelLook.All would throw on lookup.
    /// That goes for LevelLook.Of(1) too, which serves as the fallback.
    /// </summary>
    static readonly Dictionary<LevelLook, IdToMaterialMapping> Frames = LevelLook.All.ToDictionary(
        look => look,
        CardMaterials.Frames
    );

    static readonly CardRarityToSpriteMapping RarityMarks = new()
    {
        Rows = Enum.GetValues<CardRarity>()
            .Where(rarity => rarity != CardRarity.Invalid)
            .Select(rarity => (rarity, RarityMark(rarity))),
    };

    /// <summary>Paints what frames a card on another core, or the frame in which the first hand is dealt would have to.</summary>
    public static async Task PaintAhead()
    {
        // Of the frames only the plain one of level 1 is here, without those of editions and other
        // levels. A picture newly added to Body has to be listed here as well to be painted ahead.
        Texture?[] pictures =
        [
            Frames[LevelLook.Of(1)].FallbackData?.MainTexture,
            Stock.Texture,
            CostGem.Texture,
            PowerGem.Texture,
            .. RarityMarks.Data.Select(row => row.Data?.Texture),
            Veil.Texture,
            CardMaterials.ClanBanners.FallbackData?.MainTexture,
            .. CardMaterials.ClanBanners.Data.Select(row => row.Data?.MainTexture),
        ];
        // OfType drops the nulls of mappings that have no picture. The pictures are prepared one
        // after another, not all at once.
        foreach (var picture in pictures.OfType<Texture>())
            await picture.Prepare();
    }

    static Template<ImageLayerViewModel> MeshLayer(IdToMaterialMapping materials) =>
        new(view => Pane(ArtMesh, null).Also(_ => view.materialMapping = materials));

    /// <summary>Without materials for the layers, each shows one small picture.</summary>
    internal static CardLevelToTemplateMapping Bodies(IdToMaterialMapping? layers) =>
        ByLevel(look => Body(look, layers));

    /// <summary>
    /// The fallback is the body of level 1, for a level that has no row of its own.
    /// </summary>
    static CardLevelToTemplateMapping ByLevel(Func<LevelLook, ITemplate<Component>> body) =>
        new() { FallbackData = body(LevelLook.Of(1)), Rows = LevelLook.All.Select(look => (look.Level, body(look))) };

    /// <summary>
    /// With null for the layers, the view gets a thumbnail and its imageLayerContainerViewModel is
    /// not set here; with layers it is the other way round.
    /// </summary>
    static ITemplate<CardBase> Body(LevelLook look, IdToMaterialMapping? layers) =>
        new Template<CardBase>(view =>
        {
            (view.clanMaterialMapping, view.rarityMarkMapping) = (CardMaterials.ClanBanners, RarityMarks);
            // The pane below starts with this level's plain frame. The mapping also holds the
            // frames of the editions at the same level.
            view.rimMaterialMapping = Frames[look];
            var frame = view.rim = Pane(SheetMesh, Frames[look].FallbackData);
            // The order of the children is the order of drawing: the frame covers the edges of art
            // and ribbon, and name, mark and gems lie over the frame. The ribbon's centre is (240
            // - 700) / 2 = -230 from the card's centre, which puts its foot on the card's foot.
            var body = Box(
                Pane(SheetMesh, StockMaterial),
                layers is not null
                    ? view.imageLayerContainerViewModel = Stacked(MeshLayer(layers))
                    : view.thumbnail = Photo().Fill(ArtInset).Downloaded(),
                view.frameObject = Pane(BannerMesh, null)
                    .Size(Width, BannerHeight)
                    .At(Anchor.Centre, y: (BannerHeight - Height) / 2)
                    .SceneObject,
                frame,
                view.nameText = Figure(size: 68)
                    .Shrinking(44)
                    .Also(Engrave)
                    .Size(Width - 72, 96)
                    .At(Anchor.Bottom, y: 52)
                    .FromServer(),
                view.rarityMark = Picture().Size(Width, 96).At(Anchor.Bottom, y: -26),
                view.bloodStat = Stat(CostMaterial, figureDrop: 11, Anchor.TopLeft),
                view.powerStat = Stat(PowerMaterial, figureDrop: 3, Anchor.TopRight)
            );
            // A higher cost is worse for the player, so the colours for boosted and nerfed change
            // places here.
            view.bloodStat.invertColours = true;
            (view.costTransform, view.powerTransform) = (view.bloodStat.Transform, view.powerStat.Transform);
            // Only the power gets these states; the cost has no animator.
            view.powerIconAnimator = view.powerStat.As(PowerOnTheBoard());
            // OneSided reaches only the graphics that exist when it is called, so it comes after
            // the whole body is put together.
            return OneSided(body).With(new CardGleam(frame, view.imageLayerContainerViewModel), new CardCloseUp(view));
        });

    /// <summary>
    /// A body that is drawn at a fifth of its size, with figures large enough to read there and no name. In a wide window it
    /// is drawn larger, and is like any other.
    /// </summary>
    static CardBase MiniatureBody(LevelLook look)
    {
        // Build runs Body at once, so the fields that Arrange reads with "!" are already set.
        return Body(look, layers: null).Build().ByColumns(Arrange);

        // Sets each value in both cases, so that it also undoes the small arrangement when the
        // columns change.
        static void Arrange(CardBase body, int columns)
        {
            var isSmall = columns == 1;
            // Places count inwards from the corner, so negative ones push the gems outwards: 32
            // both ways when small, otherwise 22 sideways and 24 up.
            var (scale, place) = isSmall ? (1.3f, new Vector2(-32)) : (1, StatPlace);
            body.nameText!.Opacity(isSmall ? 0 : 1);
            body.rarityMark!.SetActive(!isSmall);
            body.bloodStat!.Scaled(scale).At(Anchor.TopLeft, place.X, place.Y);
            body.powerStat!.Scaled(scale).At(Anchor.TopRight, place.X, place.Y);
        }
    }

    /// <summary>
    /// The figure is lowered by figureDrop to sit in the gem's visible middle: 11 in the drop,
    /// which narrows to a point at the top, but 3 in the shield.
    /// </summary>
    static CardStatViewModel Stat(Material gem, float figureDrop, Anchor corner)
    {
        var view = new CardStatViewModel
        {
            boostedStatColour = Colour.Hex("#8CFF9E"),
            nerfedStatColour = Colour.Hex("#FF8E7E"),
        };
        var visuals = view.visualsContainer = Box(
            view.highlight = Glow(Palette.Lamp, GemSize * 1.7f).Hidden().SceneObject,
            view.ftueHighlight = Shape(Shapes.ThickRing, Palette.BrassLight)
                .Fill(-Space.Medium)
                .Pulses(1.15f)
                .Hidden()
                .SceneObject,
            Pane(GemMesh, gem),
            view.statText = Figure(size: 104)
                .Shrinking(64)
                .Also(Engrave)
                .Size(GemSize - 48, GemSize)
                .At(Anchor.Centre, y: -figureDrop)
        );
        // The corner also decides the text: the upper left is the cost, any other the power. The
        // chip stays outside the visuals, so it doesn't swell with the number.
        view.cardStatsTooltipText = Chip(corner == Anchor.TopLeft ? Strings.CardCost : Strings.CardPower, Palette.Brass)
            .At(Anchor.Bottom, y: -56)
            .Hidden();
        // The inner box is what swells. Arrange scales the stat's root around it, so the two
        // scales multiply and neither overwrites the other.
        view.scaleTransform = visuals.Transform;
        // A rise swells the figure to 1.55 and a fall shrinks it to 0.65; both come back to 1.
        view.increasePlayable = NumberChange(view.statText, visuals, swell: 1.55f);
        view.decreasePlayable = NumberChange(view.statText, visuals, swell: 0.65f);
        view.playableDirector = Part(view, visuals, view.cardStatsTooltipText).As(new TimelinePlayer());
        return view.Size(GemSize).At(corner, StatPlace.X, StatPlace.Y);
    }

    static void Engrave(Label label) => label.Style = Engraved;

    /// <summary>All of it ends at once: the next change counts on from where this one has arrived.</summary>
    static Timeline NumberChange(Label number, SceneObject figure, float swell)
    {
        // Has to stay above 0.06, the time of the swelling, because the way back takes the rest:
        // 0.13 - 0.06 = 0.07.
        const float Counted = 0.13f;
        // The blocking ends at 0.06, at the height of the swelling, while the model is updated at
        // 0.13, when the counting is done and the scale is 1 again.
        return
        [
            new NumberChangeTrack { Binding = number }.With(
                new NumberChangePlayableAsset { Duration = Counted, EaseIn = Counted }
            ),
            Animate.Scale.Of(figure).From(1).To(swell, 0.06f, Ease.OutQuad).To(1, Counted - 0.06f, Ease.InOutQuad),
            Cue.Sound(0, Sounds.FigureChange),
            new FinishBlockingMarker { Time = 0.06 },
            new UpdateModelMarker { Time = Counted },
        ];
    }

    /// <summary>A card on the board is small, and its power is what matters there.</summary>
    static Animator PowerOnTheBoard()
    {
        // Starts disabled, so the power keeps its own scale until something enables the animator.
        // The clips start from 1.5, the scale of Idle, so Idle itself holds still.
        var animator = new Animator { Enabled = false };
        foreach (
            var (state, scale) in new[]
            {
                ("On", 1.6f),
                ("InConflict", 1.7f),
                ("IsSharing", 1.45f),
                ("Off", 1.4f),
                ("Idle", 1.5f),
            }
        )
            animator.WithState(state, new AnimationClip(state, Animate.Scale.From(1.5f).To(scale, Pace.Quick)));
        // The name has to match a state above, as the states are known by their strings.
        animator.SetBool("Idle", true);
        return animator;
    }

    /// <summary>
    /// The container is the view's own transform, which is set only once Part has put the view on
    /// an object.
    /// </summary>
    static ImageLayerContainerViewModel Stacked(ITemplate<ImageLayerViewModel> layer) =>
        Part(new ImageLayerContainerViewModel { template = layer }).Also(view => view.container = view.Transform);

    /// <summary>A flat mesh that takes its turn among the graphics around it, and is not seen from behind.</summary>
    internal static MeshRenderer Pane(Mesh mesh, Material? material) =>
        Part(
            new MeshRenderer
            {
                Mesh = mesh,
                SharedMaterial = material,
                DrawnByCanvas = true,
            }
        );

    static SceneObject OneSided(SceneObject side)
    {
        // Inactive graphics count too: the glow, the ring and the chip start hidden, and would
        // show through from behind if they were missed here and turned on later.
        foreach (var graphic in side.GetComponentsInChildren<Graphic>(includeInactive: true))
            graphic.HideBackFace = true;
        return side;
    }
}
