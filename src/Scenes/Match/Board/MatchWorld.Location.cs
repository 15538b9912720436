/*
 * Builds what lies beneath and around the cards: the backdrop with its gloom, the table's
 * surfaces, the fog over the lanes, and the location's nameplate and rule. Build calls Scenery,
 * Table and Fog first, then Location, which takes the finished board and gloom so that its
 * timelines can fade in both at once. Location also puts boardReveal on the screen, where the
 * player's hand looks up whether the rule is still covering it.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

public sealed partial record MatchWorld
{
    /// <summary>The table fills the screen's width, and reaches from the controls to the player's hand.</summary>
    internal const float TableWidth = 38.2f;
    internal const float TableDepth = 41;

    static readonly AnimatedProperty<float> GroupAlpha = Animate.Property<CanvasGroup, float>(
        group => group.Alpha,
        (group, alpha) => group.Alpha = alpha
    );
    static readonly Mesh TableMesh = Mesh.Ground(TableWidth, TableDepth);

    /// <summary>The darkness around the table. If it shook with the board, every blow would have the whole screen drawn again.</summary>
    static Image Gloom() =>
        Shape(Shapes.Glow, Palette.Deep)
            .Size(TableWidth * 2 * PixelsPerUnit, TableDepth * 1.9f * PixelsPerUnit)
            .OverSeat()
            .ByCloseness((gloom, closeness) => gloom.Scaled(closeness));

    /// <summary>
    /// Lays the picture, the dusk and the gloom on one background canvas. The caller makes the
    /// gloom, because Location needs the same image for its fade. Without a GraphicRaycaster, the
    /// canvas's images take no presses.
    /// </summary>
    static MatchBackgroundViewModel Scenery(MatchScreenViewModel screen, Image gloom)
    {
        var view = new MatchBackgroundViewModel { imageLayerContainerViewModel = CardTemplates.Art.Build() };
        var picture = Waterfront(view.imageLayerContainerViewModel);
        view.backgroundTween = picture.As(new TweenCanvasAlpha { End = 1 });
        // Stays while there is no match-end model, for the pattern in IsWon fails on null. It
        // lifts after a win or a draw, where PlayerWon is true or null, and remains after a
        // defeat.
        var dusk = Shape(null, Palette.Deep.WithAlpha(0.45f)).SeenWhile(() => !IsWon(screen));
        return Layer(Layers.Background, picture, dusk, gloom)
            .OnLayer(Layers.Background, Strata.Backdrop)
            .OnCamera(CameraLayers.Game)
            .Also(canvas => canvas.GetComponent<GraphicRaycaster>()?.Remove())
            .As(view);
    }

    /// <summary>From when the result has been told. A draw is as good as won.</summary>
    static bool IsWon(MatchScreenViewModel screen) =>
        screen.matchEnd?.Model is { Show: false, WinReason: not WinReason.Invalid, PlayerWon: not false };

    static MatchBackgroundMeshViewModel Table()
    {
        var view = new MatchBackgroundMeshViewModel { boardBase = [Surface()] };
        // The surfaces are meshes, so this fade drives their material's opacity; GroupAlpha would
        // need a CanvasGroup.
        var fade = Animate.MaterialFloat(Material.OpacityInput);
        return Node(
                view,
                view.boardBase[0],
                view.boardBaseForTransition = Surface()
                    .ComesAndGoes([fade.From(0).To(1, Pace.Quick)], [fade.From(1).To(0, 0.6f)])
                    .Hidden(),
                view.vfxOverlay = Surface()
            )
            .InStratum(Strata.Table);

        static DownloadedTexture Surface() =>
            Drawn(TableMesh, Paint(Colour.White, CardMaterials.NoPicture)).As<DownloadedTexture>();
    }

    static LaneHidingViewModel Fog()
    {
        var view = new LaneHidingViewModel
        {
            laneHideEffects = new()
            {
                [Lane.Left] = Bank(-1),
                [Lane.Middle] = Bank(0),
                [Lane.Right] = Bank(1),
            },
        };
        return Node(view, view.laneHideEffects.Values).InStratum(Strata.Covers);

        // Range(-2, 5) yields the rows -2 to 2, so five puffs stand at offsets from -16 to 16, 8
        // apart. Only row 0 is shifted sideways, away from the middle lane: by -4.6 for column -1,
        // by 4.6 for column 1 and not at all for column 0. The fade hangs on being enabled, so it
        // plays when a hidden bank is shown.
        static SceneObject Bank(int column) =>
            Node(
                    "Fog",
                    Enumerable
                        .Range(-2, 5)
                        .Select(row =>
                            Upright(Shapes.Glow, Palette.Ground, 24)
                                .Flat()
                                .Placed(row == 0 ? column * 4.6f : 0, row * 8)
                                .With(TweenPlayer.OnEnable(Animate.Alpha.From(0).To(1, 1, Ease.OutCubic)))
                        )
                )
                .Placed(column * SlotShapes.Pitch.X, 0)
                .Hidden();
    }

    static SceneObject Location(MatchScreenViewModel screen, CanvasGroup board, Image gloom)
    {
        // PlayerHand is built earlier than this, but reads boardReveal only while its backdrop is
        // active. It must be set, and its locationDescription filled in by Description, before
        // that backdrop is first shown.
        var reveal = screen.boardReveal = new();
        var description = screen.matchLocationDescriptionViewModel = Description(reveal);
        return Node(
            reveal,
            reveal.regularBoardReveal = Unveiling(board, gloom, seconds: 0.6f),
            reveal.ftueBoardReveal = Unveiling(board, gloom, seconds: 1.4f),
            description
        ).SceneObject;
    }

    /// <summary>
    /// Fades in the board and the gloom over the same time, while the board shrinks from 1.15 to
    /// its true size. The player sits on a node of its own, so each animation has to name its
    /// target with Of.
    /// </summary>
    static TimelinePlayer Unveiling(CanvasGroup board, Image gloom, float seconds) =>
        Node(
            new TimelinePlayer([
                GroupAlpha.Of(board).From(0).To(1, seconds),
                Animate.Alpha.Of(gloom).From(0).To(1, seconds),
                Animate.Scale.Of(board).From(1.15f).To(1, seconds, Ease.OutCubic),
                Cue.Sound(0.01, Sounds.BoardAppears),
            ])
        );

    /// <summary>Sets the location's own plate behind the button that names it.</summary>
    internal static LocationNameplateViewModel Nameplate(Button button, SceneObject name, float width, float height)
    {
        var view = new LocationNameplateViewModel { infoButton = button };
        var flare = Glow(Palette.Lamp, width * 1.4f).Opacity(0);
        var plate = Box(
            flare,
            view.nameplate = Plate(width, height),
            button,
            name,
            view.infoFtueHighlight = Highlight().Hidden().SceneObject
        );
        // Sits on the plate itself, so the Scale and Spin tracks below, which name no target, move
        // the plate with all it holds. It starts without tracks; the view keeps both timelines
        // beside it.
        view.playableDirector = plate.As(new TimelinePlayer());
        view.successTimeline =
        [
            Animate.Scale.From(1).To(1.15f, Pace.Quick).To(1, 0.35f, Ease.OutBack),
            Animate.Alpha.Of(flare).From(0).To(1, Pace.Quick).To(0, 0.5f),
            Cue.Sound(0.01, Sounds.Ability),
            new FinishBlockingMarker { Time = 0.1 },
        ];
        // The shake takes 0.08 + 0.12 + 0.1 = 0.3 s and ends at 0, which leaves the plate
        // straight. The marker comes halfway through, before the movement is over.
        view.failureTimeline =
        [
            Animate.Spin.From(0).To(4, 0.08f).To(-4, 0.12f).To(0, 0.1f),
            new FinishBlockingMarker { Time = 0.15 },
        ];
        return Part(view, plate).Size(width, height);
    }

    static DownloadedTexture Plate(float width, float height) =>
        CardTemplates
            .Pane(Mesh.Rectangle(width, height), Paint(Colour.White, CardMaterials.NoPicture))
            .As<DownloadedTexture>();

    static MatchLocationDescriptionViewModel Description(BoardRevealViewModel reveal)
    {
        const float PlateWidth = 640;
        const float PlateHeight = 160;
        var view = new MatchLocationDescriptionViewModel();
        var scrim = Scrim().Tint(Palette.Deep.WithAlpha(0.35f));
        reveal.locationDescriptionButton = scrim.As(new Button()).Named("Close location").LeadsBack();
        // Has to exist before the panel is built, whose column sets its serverLocaliseText and
        // then takes it as a component.
        reveal.locationFtuePrompt = new();
        var panel = DialogPanel(
                Box(
                        view.nameplate = Plate(PlateWidth, PlateHeight),
                        view.modifierHeading = Title().Outlined().FromServer()
                    )
                    .Size(PlateWidth, PlateHeight)
                    .AlignSelf(Anchor.Centre),
                view.modifierDescriptions = Paragraph().FromServer(),
                Column(
                        reveal.locationFtuePrompt.serverLocaliseText = Paragraph()
                            .Tint(Palette.Lamp)
                            .SpeltBy(reveal.locationFtuePrompt)
                            .FromServer()
                    )
                    .As(reveal.locationFtuePrompt)
                    .Hidden(),
                Caption(Strings.BoardContinue).Centred().Glimmers()
            )
            .Ghost()
            .Width(1052)
            .OverSeat();

        // The clan is asked for through a function, since the view has no model yet while it is
        // being built; without one the answer is null.
        reveal.locationDescription = Modal(scrim, panel)
            .OnLayer(Layers.Tutorial, order: 4)
            .OverEverything()
            .With(new TutorialCover())
            .TellingOfPlace(() => view.Model?.LocationClan)
            .Hidden()
            .SceneObject;
        return reveal.locationDescription.As(view);
    }
}
