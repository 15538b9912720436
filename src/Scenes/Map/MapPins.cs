/*
 * Builds the pins that stand on the map, along with the clan colours and signs they wear. The
 * template in Pin makes the parts for one view: Marker gives the round head that can be clicked,
 * Captions the name and the countdown, and both store what they make in the view. These two share
 * a canvas in the world, while the tooltip lies on a layer of the screen. The tooltip also carries
 * a MapCover, so while it is enabled, ShownWhileClear hides the captions that it overlaps.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>The pins of the map: a location's picture in a ring of its clan's colour, over its name.</summary>
public static class MapPins
{
    const float Side = 480;
    const float WorldSide = 206;
    const float Head = 150;
    /// <summary>
    /// From the drop's tip to the centre of its head: the picture is 75 + 114 = 189 high, and the
    /// head's centre lies 75 below its top. The path in Drop has these numbers written out, so it
    /// must be redrawn if Head or this changes.
    /// </summary>
    const float HeadHeight = 114;

    /// <summary>A place that is closed has a smaller pin, with a lock over its picture.</summary>
    const float ClosedScale = 0.8f;

    /// <summary>
    /// Painted in white that only darkens towards the tip, so that the clan's colour can tint it
    /// and the shading remains.
    /// </summary>
    static readonly Sprite Drop = Sprite.Paint(
        Head,
        Head / 2 + HeadHeight,
        canvas =>
            canvas.Path(
                "M75 188C62 160 1 138 1 75A74 74 0 1 1 149 75C149 138 88 160 75 188Z",
                Brush.Vertical(0, 188, Colour.White, Colour.White.Darker(0.35f))
            )
    );

    internal static Template<LocationMarkerViewModel> Pin { get; } =
        new(view =>
        {
            (view.featuredLocString, view.featuredNextLocString) = (Strings.MapFeatured, Strings.MapFeaturedNext);
            (view.timerExpiredIncomingLocString, view.timerExpiredOutgoingLocString) = (
                Strings.MapStarting,
                Strings.MapEnding
            );
            (view.zoomScaleSmoothTime, view.activeMinY, view.dormantMinY) = (0.2f, 2, 1);

            // The shutter is handed out because the "Open" animation below fades it, apart from
            // the rest of the marker.
            var marker = Marker(view, out var shutter);
            var pin = Box(marker, Captions(view));
            view.canvas = WorldCanvas(Side, Side, WorldSide, pin);
            // The map's camera draws nothing but this layer, so a canvas left on another one would
            // not show on the map.
            view.canvas.SceneObject.Layer = MapScene.RenderLayer;
            view.ftueDarkenShowAboveCanvas = view.canvas.As(new FtueDarkenShowAboveCanvas());
            view.lookAtCamera = new() { billboardType = BillboardType.CameraForward };
            // The two toggles scale different objects, so they can run at once without overwriting
            // each other. "Appear" scales the whole pin, and "Open" only the marker, so the
            // captions of a closed place keep their full size.
            view.animator = new Animator()
                .WithToggle(
                    LocationMarkerViewModel.IsVisibleFlag,
                    new("Appear", Animate.Scale.Of(pin).From(0).To(1, Pace.Normal, Ease.OutBack))
                )
                .WithToggle(
                    LocationMarkerViewModel.IsActiveFlag,
                    new(
                        "Open",
                        Animate.Scale.Of(marker).From(ClosedScale).To(1, Pace.Normal, Ease.OutBack),
                        Animate.Alpha.Of(shutter).From(1).To(0, Pace.Normal)
                    )
                );
            // Zooming has an object of its own around the canvas, so its scale multiplies with the
            // animated ones instead of replacing them. The tooltip stays outside it and keeps its
            // size.
            view.zoomScalableContainer = new SceneObject("Zoom").WithChildren(view.canvas).Transform;
            return new SceneObject("Pin", view.lookAtCamera, view.animator, new SphereCollider())
            {
                Layer = MapScene.RenderLayer,
            }.WithChildren(
                view.zoomScalableContainer,
                Layer(Layers.Screen, Portrait(view.smallTooltip = Tooltip(view)))
            );
        });

    /// <summary>Gives a graphic the colour of the clan whose view it is in.</summary>
    public static T InClanColour<T>(this T graphic)
        where T : Graphic => graphic.With(new ClanColour { clanToColourMapping = ClanTables.Colours });

    /// <summary>A clan's sign, for a view that chooses it by material.</summary>
    public static Image ClanSign(float size, out IdToMaterialMapping signs)
    {
        // The image has no sprite of its own, as the picture comes from the material chosen here.
        // Each call makes a new set of materials, and an id without a row falls back to the sign
        // of ClanLook.None.
        signs = new() { FallbackData = SignOf(ClanLook.None), Rows = ClanTables.Each(SignOf) };
        return Shape(null, Palette.Text).Size(size);
    }

    static Material SignOf(ClanLook clan) => new() { MainTexture = clan.Icon.Texture };

    static SceneObject Marker(LocationMarkerViewModel view, out SceneObject shutter)
    {
        // Larger than the head by 30 on each side and first among its children, so only its rim
        // shows around the picture. It starts hidden, and the view holds its tween rather than the
        // image.
        view.matchmakingSpinner = Picture(Shapes.Comet)
            .Size(Head + 60)
            .At(Anchor.Centre)
            .Tint(Palette.Lamp)
            .Spins(1.4f)
            .Hidden()
            .GetComponent<TweenPlayer>();
        // The order is from back to front. The shutter, inset by 9, is a little larger than the
        // photos, inset by 11, and so covers them whole. The clan's badge comes last and stays
        // visible on a closed place.
        var head = Box(
                view.matchmakingSpinner,
                Shape(Shapes.Circle, Palette.Deep).Fill(7),
                view.locationBackgroundImage = RoundPhoto().Downloaded(),
                view.featuredImage = RoundPhoto().Hidden().Downloaded(),
                Shape(Shapes.Ring, Palette.Deep).Fill(7),
                shutter = Box(
                    Shape(Shapes.Circle, Palette.Deep).Fill(9),
                    Icon(Icons.Lock, 64).Tint(Palette.Muted).At(Anchor.Centre)
                ),
                Box(
                        Shape(Shapes.Circle, Palette.Deep),
                        Shape(Shapes.Ring, Colour.White).InClanColour(),
                        view.icon = ClanSign(36, out view.iconMapping).At(Anchor.Centre)
                    )
                    .Size(60)
                    .At(Anchor.BottomRight, -12, -3)
            )
            .Size(Head)
            .At(Anchor.Top);
        // Moved by half its own height, 189 / 2 = 94.5, so that it fills one side of the canvas's
        // middle and leaves the other to the captions.
        var marker = Box(Glow(Palette.Deep.WithAlpha(0.8f), 2 * Head), Picture(Drop).InClanColour(), head)
            .Size(Head, Head / 2 + HeadHeight)
            .At(Anchor.Centre, y: (Head / 2 + HeadHeight) / 2);
        view.selectButton = marker.Clickable(Drop);
        return marker;
    }

    /// <summary>
    /// Inset by 11, the photo is 150 - 22 = 128 wide, so a corner radius of 75 exceeds half its
    /// side and makes it a circle.
    /// </summary>
    static RawImage RoundPhoto() => Photo().Fill(11).Also(photo => photo.CornerRadius = Head / 2);

    static SceneObject Captions(LocationMarkerViewModel view)
    {
        var countdown = Widgets.Countdown.Build();
        view.timeRemaining = [countdown];
        var name = Row(view.nameLocText = Figure(size: TypeSize.Body).FromServer())
            .Pad(Space.Large, Space.Tiny)
            .On(Shapes.Pill, Palette.Deep.WithAlpha(0.88f))
            .Hug();
        // A click on the name counts as one on the marker. The button is looked up at the time of
        // the click, so Captions does not depend on Marker having run first.
        name.Clickable(Shapes.Pill).Clicked.Subscribe(_ => view.selectButton?.RaiseClick());
        return Column(
                name.ShownWhileClear(),
                view.featuredContainer = Row(
                        Chip(Palette.Brass, view.featuredLocText = ChipText().Localised()),
                        countdown.Pad(Space.Small, 0).On(Shapes.Pill, Palette.Deep.WithAlpha(0.88f)).Ghost()
                    )
                    .Spaced(Space.Tiny)
                    .Hug()
                    .ShownWhileClear()
                    .Hidden()
            )
            .Spaced(Space.Tiny)
            .Align(Anchor.Top)
            .Span(0, 0, 1, 0.49f);
    }

    /// <summary>Hides a caption that something else would cut off.</summary>
    static SceneObject ShownWhileClear(this SceneObject caption) =>
        caption.SeenWhile(() => MapCover.Clears(caption.RectTransform.ScreenRect()));

    /// <summary>Stands at the top of the map, as the drawer of the selected place may cover its pin.</summary>
    static SceneObject Tooltip(LocationMarkerViewModel view) =>
        Panel(
                view.tooltipTitleLocText = Heading().FromServer(),
                view.tooltipDescriptionLocText = Body().Tint(Palette.Muted).FromServer()
            )
            .Spaced(Space.Tiny)
            .Width(Sizes.ScreenWidth - 2 * Space.Margin)
            .At(Anchor.Top, y: MapScene.HeaderHeight + Space.Medium)
            .With(new MapCover())
            .Pops()
            .Hidden();
}
