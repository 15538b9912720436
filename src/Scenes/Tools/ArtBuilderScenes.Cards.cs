/*
 * Builds the scene in which a designer tunes the relief and shine of a card's picture and
 * photographs the result. CardBench makes two cards from the same template and gives one of them
 * to a DepthTester, whose tracing box lies over that card as its child. The tester's rows of
 * levers and its toggle buttons go on a screen canvas instead. The builder, the tester and the
 * panel hold references to the same card objects, so each part is made once, assigned to its field
 * and then placed in the tree.
 */
using QuillmoorGames.Velk.Game.ArtBuilder;
using QuillmoorGames.Velk.Game.DemoRecorder;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Scenes.CardTemplates;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

public static partial class ArtBuilderScenes
{
    /// <summary>
    /// Height of the editor lines, levers, palette swatches and buttons alike, so that they line up
    /// in one grid.
    /// </summary>
    const float EditorRow = 84;
    const float LayerNameWidth = 190;
    const float ValueWidth = 130;
    /// <summary>
    /// Thickness of a guide line, in the units of the card's picture, because the lines lie inside
    /// the scaled tracing box.
    /// </summary>
    const float GuideLine = 4;

    /// <summary>The picture's shape, in greys from black for the farthest to white for the nearest.</summary>
    static readonly ShaderEffect DepthGreys = new(
        """
        uniform shader _Image;
        uniform shader _DepthMap;
        uniform float4 _DepthLimits;

        half4 main(float2 uv) {
            half grey = 0.5 + 0.5 * mix(_DepthLimits.x, _DepthLimits.y, _DepthMap.eval(uv).r);
            return half4(grey, grey, grey, 1) * _Image.eval(uv).a;
        }
        """
    );

    /// <summary>
    /// The camera sits 0.3 below the origin, so at the card's plane it sees from 9.05 units below
    /// the origin to 8.45 above it.
    /// </summary>
    public static SceneTemplate Cards { get; } =
        new(SceneNames.CardBuilder, scene => scene.Add(Workbench.Eye(height: 17.5f, rise: 0.3f), CardBench()));

    /// <summary>
    /// The material is made inside the factory, so that copies do not share one material and its
    /// depth limits.
    /// </summary>
    static ITemplate<MeshRenderer> DepthCopy =>
        Template.From(() => Pane(Mesh.Rectangle(CardPictures.Width, CardPictures.Height), new Material(DepthGreys)));

    /// <summary>
    /// The levers start at -1 because the grey shader turns a limit of -1 into black and a limit of
    /// 1 into white. With limits of -0.5 and 0.5, a depth sample of 0.25 mixes to -0.25 and gives a
    /// grey of 0.375. One reading of double width serves both levers.
    /// </summary>
    static Template<DepthEditor> DepthRow =>
        new(view =>
            EditorLine(
                view.layerNameText = Reading(LayerNameWidth),
                view.depthLimitSliderX = Lever(min: -1),
                view.depthLimitSliderY = Lever(min: -1),
                view.depthLimitText = Reading(2 * ValueWidth)
            )
        );

    /// <summary>
    /// Shine itself starts at 0, while its depth may go down to -1, like the limits in DepthRow.
    /// Each lever has its own reading to its right.
    /// </summary>
    static Template<ShineEditor> ShineRow =>
        new(view =>
            EditorLine(
                view.layerNameText = Reading(LayerNameWidth),
                view.shineSlider = Lever(min: 0),
                view.shineValueText = Reading(ValueWidth),
                view.shineDepthSlider = Lever(min: -1),
                view.shineDepthText = Reading(ValueWidth)
            )
        );

    /// <summary>
    /// The order matters: the tester needs the card, the tracing box needs the tester's parts, and
    /// the capture needs the tracing box.
    /// </summary>
    static SceneObject CardBench()
    {
        // ReliefCard runs twice, so the reference is a card of its own and can be hidden without
        // touching the one on show.
        var (card, reference) = (ReliefCard(), ReliefCard().Hidden());
        var tester = Tester(card);
        // The box is laid out in picture units and scaled down so that it comes out WorldWidth
        // across, which makes the guides match the card whatever the picture's resolution.
        var tracing = Box([tester.depthTesterParent, tester.guideTemplate, .. tester.guides])
            .Size(CardPictures.Width, CardPictures.Height)
            .At(Anchor.Centre)
            .Scaled(WorldWidth / CardPictures.Width);
        card.WithChildren(tracing);

        var builder = new CardBuilder
        {
            fullCard = card,
            refFullCard = reference,
            depthTester = tester,
            imageLayerMaterialMapping = CardMaterials.ReliefLayers,
        };
        // The tracing box is passed as an object to hide, which keeps guides and depth copies out
        // of the screenshots. At 1600 by 1080, a height of 6.6 units gives a view about 9.8 units
        // wide.
        var panel = new CardBuilderPanel
        {
            builder = builder,
            animator = card.As<DemoRecorderCardAnimator>(),
            capture = Workbench.Capture(new(1600, 1080), height: 6.6f, tracing),
            screenshotBackground = Palette.Ground,
        };
        return Node(builder, card, reference, panel.capture, TesterControls(tester)).With(tester, panel).SceneObject;
    }

    /// <summary>
    /// The relief materials replace the mapping that the template came with. The builder gets the
    /// same set, and the two must agree on their layers. The card's base controller has to exist
    /// once Build returns.
    /// </summary>
    static FullCardViewModel ReliefCard() =>
        InWorld
            .Build()
            .Also(card => card.cardBaseController!.cardLevelToTemplateMapping = Bodies(CardMaterials.ReliefLayers));

    /// <summary>
    /// Makes the tester's parts without placing them: CardBench puts the copies and guides over the
    /// card, and TesterControls puts the rest on the screen. The depth rows are the only editor
    /// that starts visible, and there is one hidden guide for each entry in LevelLook.All.
    /// </summary>
    static DepthTester Tester(FullCardViewModel card) =>
        new()
        {
            fullCard = card,
            depthTestBase = DepthCopy,
            depthEditorBase = DepthRow,
            shineEditorBase = ShineRow,
            depthTesterParent = Box().Hidden(),
            depthEditorParent = Column().Spaced(0),
            shineEditorParent = Column().Spaced(0).Hidden(),
            guideTemplate = Thirds().Hidden(),
            paletteParent = Row(
                    ClanLook.All.Select(clan => Shape(Shapes.Rounded, clan.Colour).Height(EditorRow).Grow())
                )
                .Hidden(),
            guides = [.. LevelLook.All.Select(look => SafeArea(look).Hidden())],
            levelText = Reading(LayerNameWidth),
        };

    /// <summary>
    /// Has to get the same tester as CardBench, since it places that tester's own columns and binds
    /// the buttons to its toggle methods.
    /// </summary>
    static Canvas TesterControls(DepthTester tester) =>
        Layer(
                Layers.Screen,
                PageColumn(
                    Spacer(),
                    tester.paletteParent,
                    tester.depthEditorParent,
                    tester.shineEditorParent,
                    Row(
                            tester.levelText,
                            Flipper("Guide", tester.ToggleGuide),
                            Flipper("Thirds", tester.ToggleGuideTemplate),
                            Flipper("Relief", tester.ToggleDepthTester),
                            Flipper("Depth", tester.ToggleDepthEditor),
                            Flipper("Shine", tester.ToggleShineEditor),
                            Flipper("Palette", tester.TogglePalette)
                        )
                        .Spaced(Space.Small)
                )
            )
            .OverEverything();

    /// <summary>
    /// The button keeps no on or off state. It only calls the action on each click, and the caption
    /// stays the same.
    /// </summary>
    static Button Flipper(string name, Action flip) =>
        Stack(Caption(name).Centred().OneLine().Tint(Palette.Text))
            .On(Shapes.Rounded, Palette.Ground)
            .Height(EditorRow)
            .Grow()
            .Clickable()
            .Also(button => button.Clicked.Subscribe(_ => flip()));

    static SceneObject EditorLine(params IEnumerable<ISceneNode> parts) =>
        Row(parts).Pad(Space.Small, 0).Spaced(Space.Small).Height(EditorRow).On(null, Colour.Clear);

    /// <summary>
    /// The width is fixed so that the levers beside it do not shift when the text changes.
    /// </summary>
    static Label Reading(float width) => Caption().Plain().OneLine().Width(width);

    /// <summary>
    /// Only the lower end is set here; the upper end stays as SliderBar leaves it.
    /// </summary>
    static Slider Lever(float min) => SliderBar().Also(slider => slider.MinValue = min).Height(EditorRow).Grow();

    /// <summary>The part of the picture that a level's frame, figures and name leave free, in that level's metal.</summary>
    static SceneObject SafeArea(LevelLook look) =>
        Shape(Shapes.Rounded, look.Metal.WithAlpha(0.35f)).Span(0.08f, 0.22f, 0.92f, 0.8f).SceneObject;

    /// <summary>
    /// Draws one upright and one level line at each third, four in all. A span from a point to
    /// itself has no thickness, so a negative padding of half of GuideLine on both sides widens it
    /// to 4 units, centred on the third.
    /// </summary>
    static SceneObject Thirds() =>
        Box(
            new[] { 1 / 3f, 2 / 3f }.SelectMany(at =>
                new[]
                {
                    Shape(null, Palette.Text).Span(at, 0, at, 1, new Padding(-GuideLine / 2, 0)),
                    Shape(null, Palette.Text).Span(0, at, 1, at, new Padding(0, -GuideLine / 2)),
                }
            )
        );
}
