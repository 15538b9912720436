using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Scenes.CardPictures;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Cards, for the match's world and for canvases. None of them takes the pointer: that is for what holds it.</summary>
public static partial class CardTemplates
{
    /// <summary>Width over height.</summary>
    public const float Aspect = Width / Height;
    public const float WorldWidth = 4;
    public const float WorldHeight = WorldWidth / Aspect;

    /// <summary>A whole card among 3D objects, facing -z, which sorts as the one canvas on its root.</summary>
    public static Template<FullCardViewModel> InWorld { get; } =
        new(view =>
            Part(
                    new Canvas { Mode = RenderMode.World },
                    BothSides(view).Size(Width, Height).At(Anchor.Centre).Scaled(WorldWidth / Width)
                )
                .Size(WorldWidth, WorldHeight)
                .With(view.ftueDarkenShowAbove = new FtueDarkenShowAboveCanvas())
        );

    /// <summary>A whole card on a canvas, as large as fits its rect. It can be turned over.</summary>
    public static Template<FullCardViewModel> Full { get; } =
        new(view => ScaleToFit(Width, Height, BothSides(view)).With(new CanvasGroup { FadesAsOne = true }));

    /// <summary>The face alone with one small picture, as large as fits its rect: for lists and tiles.</summary>
    public static Template<CardBaseControllerViewModel> Thumbnail { get; } = FaceAlone(() => ThumbnailBodies);

    /// <summary>A thumbnail for the smallest places, with larger lettering.</summary>
    public static Template<CardBaseControllerViewModel> Miniature { get; } = FaceAlone(() => MiniatureBodies);

    /// <summary>Any layered picture without a frame, stretched over its rect.</summary>
    public static Template<ImageLayerContainerViewModel> Art { get; } =
        new(view => (view.container = Box().Transform).Also(_ => view.template = ArtLayer));

    public static Template<ImageLayerViewModel> ArtLayer { get; } =
        new(view => Photo().Also(_ => view.materialMapping = CardMaterials.ArtLayers));

    static CardLevelToTemplateMapping LayeredBodies => field ??= Bodies(CardMaterials.ArtLayers);
    static CardLevelToTemplateMapping ThumbnailBodies => field ??= Bodies(layers: null);
    static CardLevelToTemplateMapping MiniatureBodies =>
        field ??= ByLevel(look => Template.From(() => MiniatureBody(look)));

    static CardLocationTypeToVectorMapping FigureScales =>
        field ??= new()
        {
            FallbackData = new Vector3(0.85f),
            [CardLocationType.Hand] = new Vector3(1.15f),
            [CardLocationType.Collection] = Vector3.One,
        };

    public static CardTriggerToSpriteMapping TriggerIcons =>
        field ??= new()
        {
            [CardTrigger.WhileInPlay] = Icons.Refresh,
            [CardTrigger.Reveal] = Icons.Eye,
            [CardTrigger.EndOfRound] = Icons.Hourglass,
            [CardTrigger.OnDeath] = Icons.Skull,
            [CardTrigger.OnStatChange] = Icons.Upgrade,
            [CardTrigger.Avenge] = Icons.Dagger,
            [CardTrigger.ForNextReveal] = Icons.Skip,
            [CardTrigger.OnConflict] = Icons.Swords,
            [CardTrigger.OnConflictEnd] = Icons.Flag,
            [CardTrigger.WhileInConflict] = Icons.Shield,
        };

    /// <summary>One of the card-shaped <see cref="CardPictures"/> in a colour, around a rect that has a card's shape.</summary>
    public static Image Around(Sprite sheet, Colour colour) =>
        Shape(sheet, colour).Span(-Bleed / Width, -Bleed / Height, 1 + Bleed / Width, 1 + Bleed / Height);

    static Template<CardBaseControllerViewModel> FaceAlone(Func<CardLevelToTemplateMapping> bodies) =>
        new(view =>
        {
            view.cardLevelToTemplateMapping = bodies();
            return ScaleToFit(Width, Height, view.container = Box().Transform);
        });

    static SceneObject BothSides(FullCardViewModel view)
    {
        view.cardLevelToMaterialMapping = CardMaterials.Auras;
        view.cardTriggerToSpriteMapping = TriggerIcons;
        view.cardLocationTypeToVectorMapping = FigureScales;
        var body = view.cardBaseController = Part(
            new CardBaseControllerViewModel { cardLevelToTemplateMapping = LayeredBodies }
        );
        body.container = body.Transform;

        var front = Box(
            view.cardGradient = Around(Halo, Palette.Deep).Hidden().SceneObject,
            view.cardFrame = Pane(SheetMesh, null),
            view.ftueHighlight = Around(Outline, Palette.BrassLight).Glimmers().Hidden().SceneObject,
            body,
            view.triggerIcon = Picture().Size(64).At(Anchor.BottomRight, 40, 160),
            view.obscuredOverlay = Around(Veil, Colour.White)
                .As(
                    new TweenImageColour
                    {
                        Start = Colour.White,
                        End = Colour.White.WithAlpha(0),
                        curve = new(Pace.Normal),
                    }
                )
                .Hidden()
        );
        var back = Box(
            Pane(SheetMesh, StockMaterial),
            view.cardBack = Pane(ArtMesh, new Material { MainTexture = CardMaterials.NoPicture })
                .As<DownloadedTexture>(),
            Pane(SheetMesh, Frames[LevelLook.Of(1)].FallbackData)
        );
        back.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        return Box(back.Named("Back"), OneSided(front).Named("Front"));
    }
}
