/*
 * Builds the tiles from which a deck is chosen. Picture sets up a camera and a box on a stage of
 * their own, with an image for the result, and lays the cover over that image as a flat window.
 * Make puts the picture, the deck's name, a warning and an empty slot into one tile, and Menu adds
 * the pop-up with its buttons if asked to. The mesh and the leathers are made once, when the class
 * is initialised, and the boxes share them.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Tooltips;
using SkiaSharp;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Decks, as leather boxes with their cover on the front.</summary>
public static class DeckBoxes
{
    public const float Width = 312;
    public const float Height = 384;
    /// <summary>
    /// Three tiles take 3 * 312 = 936 units, and the two gaps between them come on top.
    /// </summary>
    public const int PerRow = 3;

    // The box's front, and the slant of its depth, in fractions of its picture from the middle.
    static readonly Rect Front = new(-0.43f, -0.47f, 0.72f, 0.82f);
    /// <summary>
    /// Front reaches from -0.43 to 0.29 across and from -0.47 to 0.35 up. Adding the depth brings
    /// the far corner to 0.43 and 0.47, so the box as a whole is centred.
    /// </summary>
    static readonly Vector3 Depth = new(0.14f, 0.12f, 0.3f);

    /// <summary>
    /// Static fields are initialised from top to bottom, so this must stay below Front and Depth.
    /// Above them it would be built from zeros and have no area.
    /// </summary>
    static readonly Mesh Shell = MakeShell();
    /// <summary>
    /// The order counts, since a box starts with the first. Picture hands out this very list, so a
    /// change to a material shows on all boxes that wear it.
    /// </summary>
    static readonly List<Material> Leathers =
    [
        .. new[] { Palette.Player, Palette.Blood, Palette.Thorn, Palette.Veil, Palette.Tide, Palette.Ember }.Select(
            Leather
        ),
    ];

    /// <summary>A tile for a list. Holding it opens a menu to edit, copy or share the deck.</summary>
    public static Template<DeckSelectionViewModel> Tile { get; } = Make(withMenu: true);

    /// <summary>The same tile, for a deck that can only be chosen.</summary>
    public static Template<DeckSelectionViewModel> PlainTile { get; } = Make(withMenu: false);

    /// <summary>Tiles, in rows.</summary>
    public static Template<DeckSelectionContainerViewModel> List { get; } =
        new(view =>
            (view.container = Grid(PerRow, Width, Height).Spaced(Space.Medium).Transform).Also(_ =>
                view.template = Tile
            )
        );

    /// <summary>The box alone, in a square of any size, with a picture or an icon on its front.</summary>
    public static DeckBoxHelper Picture(ISceneNode? cover = null)
    {
        // A view height of 1 makes one unit of the mesh as long as the picture is high, which is
        // why Front and Depth can be given as fractions.
        var camera = CardTemplates.StudioCamera(viewHeight: 1);
        var box = new SceneObject("Box").Add(new MeshRenderer { Mesh = Shell, SharedMaterial = Leathers[0] });
        var stage = new SceneObject("Deck box stage").WithChildren(camera, box).Hidden();
        stage.Transform.LocalPosition = -CardTemplates.Offstage;
        var view = new DeckBoxHelper(stage, camera, box) { materials = Leathers, rtImage = Photo() };

        // Front counts from the picture's middle and Span from its lower left corner, hence the
        // 0.5. The window starts 0.135 from the left and 0.09 from below and is 0.59 long each
        // way. That leaves 0.065 of the front free on either side, 0.06 below and 0.17 above,
        // where the leather has its dark line and its jewel.
        var (left, bottom, side) = (0.5f + Front.X + 0.065f, 0.5f + Front.Y + 0.06f, Front.Width - 0.13f);
        var window = Box(
                cover,
                Shape(Shapes.RoundedOutline, Palette.Brass).Also(rim => rim.BorderScale = 0.5f).Fill(-3)
            )
            .Span(left, bottom, left + side, bottom + side);
        return Part(view, view.rtImage, window);
    }

    /// <summary>
    /// The lambda runs for each tile, while withMenu is fixed for the template. Without the menu,
    /// deckCloneMenu and the edit, copy and share buttons are not set here, so code that uses them
    /// must allow for that.
    /// </summary>
    static Template<DeckSelectionViewModel> Make(bool withMenu) =>
        new(view =>
        {
            view.backupDeckNameLocString = Strings.DeckBoxDefaultName;
            var face = Box(
                    view.normalSlotContainer = Box(
                        view.deckBoxHelper = Picture(view.cardArt = Photo().Downloaded())
                            .Size(252)
                            .At(Anchor.Top, y: Space.Small + Space.Tiny),
                        view.deckNameText = Figure()
                            .Plain()
                            .Wrapping()
                            .Also(name => name.LineSpacing = -0.2f)
                            .Dock(Anchor.Bottom, 114, Space.Tiny, Space.Small),
                        view.invalidImage = Box(
                                Icon(Icons.Warning, 44).Tint(Palette.BrassLight).At(Anchor.Centre, y: 2)
                            )
                            .Size(72)
                            .At(Anchor.TopRight, Space.Small, Space.Small)
                            .As(
                                new Image
                                {
                                    Sprite = Shapes.Circle,
                                    Colour = Palette.Panel,
                                    RaycastTarget = false,
                                }
                            )
                    ),
                    view.emptySlotContainer = Column(
                            Medallion(Icon(Icons.Plus, 72).Tint(Palette.BrassLight)),
                            Figure(Strings.DeckBoxNew, TypeSize.Body)
                        )
                        .Align(Anchor.Centre)
                        .Hidden()
                )
                .On(Surfaces.Panel);
            view.buttonVisual = face.Choosable();

            // It takes the selection, by whose next move a menu knows that the player has touched something else.
            face.With(new Selectable());
            view.inputHandler = face.As(new UIInputHandler { holdDelay = 0.4f });
            // Set after inputHandler, which it takes as its alternative; the other way round it
            // would receive a field that is not yet set.
            view.ftueButton = face.As(new FtueButton { alternativeInputHandler = view.inputHandler });
            view.entryTweenTimeline = face.As(
                new TweenPlayer(Transitions.FadeIn, Animate.Scale.From(0.8f).To(1, Pace.Normal, Ease.OutBack))
            );
            // The menu is a sibling of the face, so it lies above it and takes no part in the
            // face's entry animation.
            return Box(face, withMenu ? Menu(view) : null).Size(Width, Height).Named("Deck");
        });

    static TooltipOpener Menu(DeckSelectionViewModel view)
    {
        var menu = Column(
                view.editDeckButton = SecondaryButton(Strings.DeckBoxEdit, Icons.Edit)
                    .Small()
                    .Size(Width - Space.Large, Sizes.Touch),
                view.cloneDeckButton = SecondaryButton(Strings.DeckBoxCopy, Icons.Copy)
                    .Small()
                    .Size(Width - Space.Large, Sizes.Touch),
                view.shareDeckButton = SecondaryButton(Strings.DeckBoxShare, Icons.Share)
                    .Small()
                    .Size(Width - Space.Large, Sizes.Touch)
            )
            .Spaced(Space.Small)
            .Pad(Space.Small + Space.Tiny)
            .On(Surfaces.Frame)
            .Pops();
        // Each choice also closes the menu. The field is read at the click, not now, as only the
        // return below sets it. Forget means that nothing waits for the closing to end.
        foreach (var button in menu.GetComponentsInChildren<Button>())
            button.Clicked.Subscribe(_ => view.deckCloneMenu?.Close().Forget());
        return view.deckCloneMenu = menu.Hidden().As(OpenerOf(menu));
    }

    /// <summary>
    /// Makes only the faces that the slant lets one see: top, right side and front. AddQuad takes a
    /// centre and two edges. With middle at (-0.07, -0.06, 0), the top is centred on (0, 0.41,
    /// 0.15) and the side on (0.36, 0, 0.15). The greys serve as fixed shading, lightest on top and
    /// darkest at the side.
    /// </summary>
    static Mesh MakeShell()
    {
        var (across, up) = (Vector3.UnitX * Front.Width, Vector3.UnitY * Front.Height);
        var middle = new Vector3(Front.X, Front.Y, 0) + (across + up) / 2;
        return new MeshBuilder()
            .AddQuad(middle + (up + Depth) / 2, across, Depth, Colour.White)
            .AddQuad(middle + (across + Depth) / 2, Depth, up, new Colour(0.5f, 0.5f, 0.58f, 1))
            .AddQuad(middle, across, up, new Colour(0.88f, 0.88f, 0.9f, 1))
            .Build();
    }

    static Material Leather(Colour dye) =>
        new()
        {
            MainTexture = Texture.Paint(
                192,
                216,
                canvas =>
                {
                    // Must match the size given to Paint. Later strokes cover earlier ones, so the
                    // jewel is drawn last, over the line and the rim.
                    var whole = SKRect.Create(192, 216);
                    canvas.Box(whole, 0, Brush.Vertical(0, 216, dye.Darker(0.25f), dye.Darker(0.62f)));
                    canvas.Path("M0 32H192", Brush.Solid(Palette.Deep.WithAlpha(0.7f)).Stroked(4));
                    // A stroke 5 wide, centred 2 from the edge, reaches just past it, so no
                    // leather shows outside the brass.
                    canvas.Box(
                        whole.Inset(2),
                        0,
                        Brush.Vertical(0, 216, Palette.BrassLight, Palette.BrassDark).Stroked(5)
                    );
                    CardFrames.Jewel(canvas, 96, 24, 13, Palette.BrassLight);
                }
            ),
        };
}
