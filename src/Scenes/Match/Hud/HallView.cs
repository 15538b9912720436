namespace QuillmoorGames.Velk.Scenes;

/// <summary>The throne hall, as wide as the window.</summary>
sealed class HallView
{
    /// <summary>How far above the picture's middle the seat is.</summary>
    const float ThroneHeight = Sizes.ScreenHeight / 2 - ThroneHall.SeatFromTop;

    /// <summary>Where what the seat is given to is shown: a little above its middle.</summary>
    public const float HonourHeight = ThroneHeight + 60;

    /// <summary>Where words stand: on the dark floor before the lamps.</summary>
    public const float WordHeight = -548;

    static readonly Colour Darkness = Colour.Hex("#43508F");

    /// <summary>What the lamps light. A tint puts them out.</summary>
    readonly Image[] walls;

    /// <summary>Those of each pair of lamps, from the seat outwards.</summary>
    readonly SceneObject[] flames;

    public HallView()
    {
        Image middle = Picture(ThroneHall.Picture).Size(Sizes.ScreenWidth, Sizes.ScreenHeight).At(Anchor.Centre);
        Image[] sides = [.. ThroneHall.Side.SelectMany(_ => new[] { -1, 1 }, OnSide)];
        SceneObject[] near = [.. ThroneHall.Lamps.Select(Pair)];
        SceneObject[] far = [.. ThroneHall.SideLamps.Select(Pair)];
        var beside = Box([.. sides, .. far]);
        (walls, flames) = ([middle, .. sides], [.. near, .. far]);
        Scene = Box([beside, middle, .. near]).ByRoom((_, room) => beside.SetActive(room > 0));

        // What happens to the hall happens around the seat.
        Scene.RectTransform.Pivot = new(0.5f, 0.5f + ThroneHeight / Sizes.ScreenHeight);
    }

    public SceneObject Scene { get; }

    /// <summary>The lamps are lit from the seat outwards, a pair at a time.</summary>
    public IEnumerable<Channel> LightUp(float start) =>
        [
            .. Shine(Darkness, Colour.White, step => start + step * 0.15f),
            .. flames.Select((pair, i) => Animate.Alpha.Of(pair).From(0).HoldUntil(start + i * 0.15f).To(1, 0.08f)),
        ];

    /// <summary>The lamps go out towards the seat. Those at the sides, which only a wide window shows, are out before the others.</summary>
    public IEnumerable<Channel> GoDark(float start)
    {
        return [.. Shine(Colour.White, Darkness, step => start + step * 0.3f), .. flames.Select(GoOut)];

        Channel GoOut(SceneObject pair, int i)
        {
            var later = ThroneHall.Lamps.Count - 1 - i;
            return Animate
                .Alpha.Of(pair)
                .From(1)
                .HoldUntil(start + later * (later < 0 ? 0.1f : 0.3f) - 0.16f)
                .To(0.3f, 0.06f)
                .To(0.8f, 0.06f)
                .To(0, 0.12f);
        }
    }

    IEnumerable<Channel> Shine(Colour before, Colour after, Func<int, float> timeOf)
    {
        var steps = ThroneHall.Lamps.Count;
        foreach (var wall in walls)
        {
            var light = Animate.Tint.Of(wall).From(before);
            for (var step = 0; step < steps; step++)
                light = light.HoldUntil(timeOf(step)).To(Colour.Lerp(before, after, (step + 1f) / steps), Pace.Quick);
            yield return light;
        }
    }

    static Image OnSide(ThroneHall.SidePart part, int side)
    {
        var width = part.Picture.Size.X;
        return Picture(part.Picture)
            .Size(width, Sizes.ScreenHeight)
            .At(Anchor.Centre, x: side * (part.Start + width / 2))
            .Also(picture => picture.Transform.LocalScale = new(side, 1, 1));
    }

    static SceneObject Pair(ThroneHall.Lamp lamp) => Box(Flame(lamp, -1), Flame(lamp, 1));

    static SceneObject Flame(ThroneHall.Lamp lamp, int side) =>
        Box(
                Glow(Palette.Lamp.WithAlpha(0.7f), 260 * lamp.Size),
                Shape(Shapes.Glow, Palette.BrassLight.Lighter(0.4f))
                    .Size(54 * lamp.Size, 80 * lamp.Size)
                    .At(Anchor.Centre)
            )
            .Size(0)
            .At(Anchor.Centre, x: side * lamp.Right, y: ThroneHeight - lamp.Down);
}
