using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>What the tutorial lays over every screen: the darkening, the popups and the pointing hands.</summary>
public static partial class TutorialOverlays
{
    const int ShowAboveLayer = BaseFtueDarkenShowAbove.ShowAboveLayer;

    /// <summary>Beneath every stratum of the table, since a lifted card keeps its order.</summary>
    const int ShadeOrder = -100;
    const float PopupWidth = Sizes.ScreenWidth - 2 * Space.Medium;

    /// <summary>Leaves the retreat button in reach, in the corner at the top.</summary>
    const float WidthBesideRetreat = 912;

    /// <summary>Where a match has its controls beside the board, the guide stands there, too, under the scores.</summary>
    const float WidthBesideTable = 560;
    const float HeightBesideTable = 300;

    /// <summary>Covers a match's controls at the top, or those at the bottom, and nothing by half.</summary>
    const float PopupHeight = 230;
    const float FaceSize = 108;
    const float SecondsPerLetter = 0.02f;

    /// <summary>How long the last round's points still count up once a round has begun, and are not to be darkened.</summary>
    const float LastPointsSeconds = 0.7f;

    public static Template<FtuePopupViewModel> Popup { get; } = PopupOf(PopupWidth);

    static Template<FtuePopupViewModel> PopupOf(float width, bool isMerry = false) =>
        new(view =>
        {
            (view.tapToContinueDelay, view.tweenDuration) = (0.3f, 0.4f);
            var panel = GuideSaying(
                    isMerry,
                    view.serverLocaliseText = Body().SpeltBy(view).FromServer(),
                    view.tapToContinue = Stack(Caption(Strings.TutorialContinue).Tint(Palette.BrassLight).Glimmers())
                )
                .Width(width)
                .At(Anchor.Centre);
            view.popupTransform = panel.RectTransform;
            view.closeButton = (view.raycastBlocker = Part(new HitArea())).As(new Button());

            // It goes at once, or a dialog that opens on the same press would keep it in its background.
            return Box(view.closeButton, panel)
                .ComesAndGoes(
                    [Transitions.FadeIn, Animate.Scale.Of(panel).From(0.9f).To(1, Pace.Normal, Ease.OutBack)],
                    [Animate.Alpha.From(0)]
                )
                .Sounding(Sounds.PopupAppear, Sounds.PopupDisappear);
        });

    /// <summary>Its place is the stage's, or beside the board at a wide table.</summary>
    static ITemplate<FtuePopupViewModel> PopupInMatchOf(float width) =>
        Template.From(() =>
        {
            var view = PopupOf(width).Build();
            var panel = view.popupTransform!;
            return view.Stands(
                tall: _ =>
                {
                    if (view.popupTransform is not null)
                        return;

                    panel.Width(width).MinHeight(PopupHeight);
                    view.popupTransform = panel;
                    view.Model = view.Model;
                },
                wide: _ =>
                {
                    view.popupTransform = null;
                    Tween.KillAll(panel);
                    panel.StandBesideTable(SideRoom.Now);
                }
            );
        });

    /// <summary>Lays what the guide says over the player's plate, up to the scores.</summary>
    /// <param name="room">On the left of the board's column, within the panel's parent.</param>
    static void StandBesideTable<T>(this T panel, float room)
        where T : ISceneNode
    {
        const float Reach = WideTable.Beyond - WideTable.ColumnWidth + WidthBesideTable;
        var fromColumn = MathF.Min(Reach, SideRoom.Now - Space.Small);
        panel
            .Width(WidthBesideTable)
            .MinHeight(HeightBesideTable)
            .At(Anchor.BottomLeft, room - fromColumn, WideTable.Bottom);
    }

    /// <summary>The overlays' part of the entry scene, with the installer that binds them.</summary>
    public static SceneObject Entry()
    {
        var installer = new FtueOverlaysInstaller
        {
            darkenOverlay = Darkening(),
            popupController = Popups(),
            promptController = Prompts(),
        };
        return new SceneObject("Tutorial", installer).WithChildren(
            installer.darkenOverlay,
            installer.popupController,
            installer.promptController
        );
    }

    /// <summary>The guide's face beside his words.</summary>
    static SceneObject GuideSaying(bool isMerry, params IEnumerable<ISceneNode> words) =>
        Row(TutorialGuide.Face(FaceSize, isMerry), Column(words).Spaced(Space.Small).Align(Anchor.Left).Grow())
            .Spaced(Space.Large)
            .Pad(Space.Large, Space.Medium)
            .On(Surfaces.Frame)
            .Width(PopupWidth)
            .MinHeight(PopupHeight)
            .Ghost();

    /// <summary>The same at the top of a match, beside the button that leaves it, or beside a wide table.</summary>
    public static SceneObject GuideSayingAbove(params IEnumerable<ISceneNode> words) =>
        GuideSaying(isMerry: false, words)
            .Stands(
                tall: panel =>
                    panel
                        .Width(WidthBesideRetreat)
                        .MinHeight(PopupHeight)
                        .At(Anchor.TopLeft, Space.Medium, Space.Small),
                wide: panel => panel.StandBesideTable(0)
            );

    /// <summary>Makes a label the text that a popup reveals letter by letter.</summary>
    public static Label SpeltBy(this Label text, FtuePopupViewModel popup) =>
        text.Also(self =>
            popup.animatedText = self.As(new TextAnimateChange { tmpText = self, letterDelay = SecondsPerLetter })
        );

    /// <summary>Locks a screen's controls while the tutorial asks for one of them.</summary>
    public static T LockedByTutorial<T>(this T screen)
        where T : ISceneNode => screen.With(new FtueButtonRootCanvas { canvasGroup = screen.As<CanvasGroup>() });

    /// <summary>Lets the tutorial ask for a button by an id: it is then lit, lifted above the darkening, and usable.</summary>
    public static FtueButton AskedForAs(this Button button, string id)
    {
        var glow = Highlight(Palette.Lamp).Glimmers().Hidden().SceneObject;
        return button
            .WithChildren(glow)
            .With(new FtueDarkenMoveInHierarchy())
            .As(
                new FtueButton
                {
                    Id = id,
                    canvasGroup = button.As<CanvasGroup>(),
                    highlights = [glow],
                }
            );
    }

    /// <summary>Makes the hub's play button the tutorial's, with an edge that glows when live operations ask for it.</summary>
    public static void LeadsToTutorialMatches(this Button play)
    {
        var edge = Highlight(Colour.White);
        play.WithChildren(edge)
            .With(
                new ForceFtueMatchButton
                {
                    ftueButton = play.AskedForAs("play"),
                    ftueHighlightImage = edge,
                    normalMaterial = new() { Colour = Colour.Clear },
                    highlightedMaterial = new() { Colour = Palette.Lamp },
                    forcedMaterial = new() { Colour = Palette.Player },
                }
            );
    }

    /// <summary>For what must stay in reach whatever the tutorial shows.</summary>
    public static Canvas Above(ISceneNode controls) => Overlay(order: 3, controls);

    static FtueDarkenOverlay Darkening()
    {
        var camera = new SceneObject("Darkening camera").Add(new Camera { CullingMask = 1 << ShowAboveLayer });
        var shade = Scrim().Tint(Palette.Deep.WithAlpha(0.66f));
        var lifted = Part(new Canvas { OverrideSorting = true })
            .OnLayer(Layers.Tutorial, order: 1)
            .With(new GraphicRaycaster());
        var canvas = Part(
                new Canvas
                {
                    Mode = RenderMode.Camera,
                    WorldCamera = camera,
                    PlaneDistance = 10,
                },
                shade,
                lifted
            )
            .OnLayer(Layers.Tutorial, order: ShadeOrder)
            .With(new CanvasScaler(), new DarkenOverlayRaycaster());
        var overlay = new FtueDarkenOverlay
        {
            darkeningCamera = camera.With(new AddOverlayCamera()),
            canvas = canvas,
            canvasScaler = canvas.As<CanvasScaler>(),
            overlayCanvas = lifted,
        };
        new SceneObject("Darkening", overlay).WithChildren(camera, canvas).SetLayerRecursively(ShowAboveLayer);
        return overlay
            .ComesAndGoes(
                [Animate.Alpha.Of(shade).From(0).HoldUntil(LastPointsSeconds).To(shade.Alpha, Pace.Normal)],
                [Animate.Alpha.Of(shade).To(0, Pace.Quick)]
            )
            .Hidden();
    }

    static FtuePopupController Popups()
    {
        var controller = new FtuePopupController
        {
            ftuePopup = Popup,
            specialPopups =
            [
                new("match", PopupInMatchOf(PopupWidth)),
                new("beside_retreat", PopupInMatchOf(WidthBesideRetreat)),
                new("merry", PopupOf(PopupWidth, isMerry: true)),
            ],
            container = Box().RectTransform,
            safeAreaGuide = Box().Span(0, 0.03f, 1, 0.97f).RectTransform,
        };
        return Overlay(order: 2, controller.safeAreaGuide, controller.container).As(controller);
    }

    static Canvas Overlay(int order, params IEnumerable<ISceneNode> children) =>
        Layer(Layers.Tutorial, children).OnLayer(Layers.Tutorial, order).OverEverything();
}
