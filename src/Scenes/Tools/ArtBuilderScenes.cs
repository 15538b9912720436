/*
 * Builds the scenes for the match and shop backgrounds, each around a builder that holds the art,
 * a panel that drives it and a capture that photographs it. Both lay their art on a world canvas
 * of the screen's size, shrunk to StageWidth. The captures use StageHeight, so a picture frames
 * the canvas from top to bottom.
 */
using QuillmoorGames.Velk.Game.ArtBuilder;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Scenes.Screens;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The scenes in which a designer looks at, edits and photographs the game's art.</summary>
public static partial class ArtBuilderScenes
{
    /// <summary>World units across a canvas that is as wide as the screen.</summary>
    const float StageWidth = 9;
    /// <summary>
    /// Follows the screen's proportions: a screen twice as high as it is wide would give 18.
    /// </summary>
    const float StageHeight = StageWidth * Sizes.ScreenHeight / Sizes.ScreenWidth;

    static readonly Vector2Int FullScreen = new((int)Sizes.ScreenWidth, (int)Sizes.ScreenHeight);

    /// <summary>
    /// The camera sees a quarter more than the stage's height, and the negative rise lifts it by
    /// 1.9, so the table lies below the middle of the view.
    /// </summary>
    public static SceneTemplate MatchBackgrounds { get; } =
        new(
            SceneNames.MatchBackgroundBuilder,
            scene => scene.Add(Workbench.Eye(StageHeight * 1.25f, rise: -1.9f), Table())
        );

    public static SceneTemplate ShopBackgrounds { get; } =
        new(SceneNames.ShopBackgroundBuilder, scene => scene.Add(Workbench.Eye(StageHeight), ShopWindow()));

    /// <summary>
    /// The container is made inside the builder and then staged from there, so what the builder
    /// fills is what the camera sees.
    /// </summary>
    static SceneObject ShopWindow()
    {
        var builder = new ShopBackgroundBuilder
        {
            container = Column().Pad(Space.Margin).Align(Anchor.Centre).RectTransform,
            categoryTemplate = ShopTiles.Shelf,
            largeItemTemplate = ShopTiles.Large,
            extraLargeItemTemplate = ShopTiles.ExtraLarge,
            imageLayerMaterialMapping = CardMaterials.ArtLayers,
        };
        var panel = new ShopBackgroundBuilderPanel
        {
            builder = builder,
            capture = Workbench.Capture(FullScreen, StageHeight),
            screenshotBackground = Palette.Ground,
        };
        return Node(builder, Stage(builder.container), panel.capture).With(panel).SceneObject;
    }

    /// <summary>
    /// The view's fields and the stage must share the same objects, so the surfaces are assigned
    /// first and then placed from the view, and the image layers are assigned while they are being
    /// placed.
    /// </summary>
    static SceneObject Table()
    {
        var view = new MatchBackgroundMeshViewModel
        {
            boardBase = [Surface()],
            boardBaseForTransition = Surface().Hidden(),
            vfxOverlay = Surface(),
        };
        var stage = Stage(
                Waterfront(view.imageLayers = CardTemplates.Art.Build()),
                view.boardBase[0],
                view.boardBaseForTransition,
                view.vfxOverlay
            )
            .With(view);
        var builder = new MatchBackgroundBuilder
        {
            matchBackgroundViewModel = view,
            imageLayerMaterialMapping = CardMaterials.ArtLayers,
        };
        var panel = new MatchBackgroundBuilderPanel
        {
            builder = builder,
            capture = Workbench.Capture(FullScreen, StageHeight),
        };
        return Node(builder, stage, panel.capture).With(panel).SceneObject;

        // Each call makes a separate pane, so base, transition and overlay can hold different
        // textures. The height is four thirds of the width, whatever the screen's height: 1440 for
        // a width of 1080. It starts with the material for no picture.
        static DownloadedTexture Surface() =>
            CardTemplates
                .Pane(
                    Mesh.Rectangle(Sizes.ScreenWidth, Sizes.ScreenWidth * 4 / 3),
                    Paint(Colour.White, CardMaterials.NoPicture)
                )
                .As<DownloadedTexture>();
    }

    /// <summary>
    /// Takes sizes in screen units; StageWidth sets the scale that turns them into world units.
    /// </summary>
    static Canvas Stage(params IEnumerable<ISceneNode> parts) =>
        WorldCanvas(Sizes.ScreenWidth, Sizes.ScreenHeight, StageWidth, parts);
}
