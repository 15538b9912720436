using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The lamplighter who guides a new player, with one name and one face wherever the tutorial speaks.</summary>
static class TutorialGuide
{
    /// <summary>The key of the name, and of the portrait.</summary>
    public const string Id = "TUTORIAL_GUIDE";

    /// <summary>His card, which also says what he is called.</summary>
    public const string CardId = "Card_00004";

    /// <summary>His looks, each of which is a picture of the whole figure, and a speaker of the cut-scenes.</summary>
    public const string Calm = "guide_calm";
    public const string Grave = "guide_grave";
    public const string Merry = "guide_merry";

    /// <summary>Where on his picture the lamplighter's pole ends.</summary>
    static readonly Vector2 Wick = new(0.172f, 0.666f);

    static readonly Sprite Flame = Sprite.Paint(
        64,
        96,
        canvas =>
            canvas.Path(
                "M32 95C2 86 10 50 26 32C32 24 34 14 33 2C48 24 60 46 57 68C55 84 46 92 32 95Z",
                Brush.Solid(Colour.White)
            )
    );

    public static IReadOnlyList<string> Looks { get; } = [Calm, Grave, Merry];

    /// <summary>Has a picture of the whole figure breathe, blink, and hold a fire that burns.</summary>
    public static Image Alive(this Image figure, DownloadedPictures pictures)
    {
        var eyelids = pictures.Show(new AssetPath("guide_eyelids"), AssetType.Character).Fill().Opacity(0);

        // It comes with him, and until his picture has, a single pixel is in its place.
        var fire = Fire().Span(Wick.X, Wick.Y, Wick.X, Wick.Y).SeenWhile(() => figure.Sprite is { Size.X: > 1 });
        figure.RectTransform.Pivot = new(0.5f, 0);
        return figure
            .WithChildren(eyelids, fire)
            .With(
                new Life(Animate.ScaleY.From(1).To(1.012f, 1.7f, Ease.InOutSine).To(1, 2.1f, Ease.InOutSine)),
                Blinking(eyelids)
            );
    }

    static Life Blinking(Image eyelids)
    {
        var closed = Animate.Alpha.Of(eyelids).From(0);
        foreach (var pause in new[] { 2.6f, 3.7f, 0.25f, 4.9f })
            closed.Hold(pause).To(1, 0).Hold(0.13f).To(0, 0);
        return new(closed);
    }

    static SceneObject Fire() =>
        Box(
            Glow(Palette.Lamp.WithAlpha(0.75f), 440)
                .At(Anchor.Centre, y: 40)
                .With(Flickering(Animate.Scale, 0.93f, 1.07f, 0.31f)),
            Tongue(Palette.Lamp, 1, 0.23f),
            Tongue(Palette.Lamp.Lighter(0.75f), 0.56f, 0.17f)
        );

    /// <summary>It is tied down at its foot.</summary>
    static Image Tongue(Colour colour, float size, float pace) =>
        Shape(Flame, colour)
            .Size(62 * size, 93 * size)
            .At(Anchor.Bottom)
            .With(Flickering(Animate.ScaleY, 0.86f, 1.14f, pace), Flickering(Animate.Spin, -6, 7, 1.3f * pace));

    /// <summary>Wavers between two values, and never seems to repeat itself.</summary>
    static Life Flickering(AnimatedProperty<float> property, float least, float most, float pace)
    {
        var channel = property.From(least);
        foreach (var share in new[] { 0.7f, 0.35f, 1, 0.5f, 0.8f, 0.1f, 0.6f, 0.25f, 0.9f, 0 })
            channel.To(Maths.Lerp(least, most, share), pace, Ease.InOutSine);
        return new(channel);
    }

    /// <summary>The portrait over the name.</summary>
    public static SceneObject Face(float size, bool isMerry = false)
    {
        var eyelids = Portrait("_EYELIDS").Opacity(0);
        var portrait = Portrait(isMerry ? "_MERRY" : "").WithChildren(eyelids.Fill()).With(Blinking(eyelids));
        return Column(Widgets.Avatar(portrait).Size(size), Name(TypeSize.Caption)).Spaced(0).Width(size);
    }

    public static Label Name(float size = TypeSize.Body) => Figure(size: size).Tint(Palette.BrassLight).Reading(Id);

    /// <summary>One popup follows another, and the face must not vanish between them.</summary>
    static Image Portrait(string look)
    {
        var portrait = Picture();
        return portrait.With(
            new DownloadedSprite
            {
                image = portrait,
                useSpecificAsset = true,
                assetId = Id + look,
                assetType = AssetType.Avatar,
                persistLastAsset = true,
                persistId = Id + look,
            }
        );
    }
}
