namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>What moves in the painted city: ships on their way, lanterns in the wind, and the moon on the water.</summary>
static class CityLife
{
    /// <summary>In units a second. On a large screen, a ship covers a few pixels in that time.</summary>
    const float SailingSpeed = 3;

    /// <summary>A ship goes about in a patch of mist, unseen.</summary>
    const float MistSeconds = 1.2f;

    /// <summary>So many lanterns flare up at a time, and as many glints, each of which goes from place to place.</summary>
    const int Lit = 3;
    const int Places = 12;

    /// <summary>So far around the middle of its belfry, the sunken parish's roofs stand out of the water.</summary>
    const float ParishRadius = 55;

    /// <summary>The part of the city that is in sight between the hub's controls. Lanterns and glints keep to it.</summary>
    static readonly Rect Sight = Rect.Centred(new(0, 5), new(420, 440));

    static readonly Sprite Sails = CityPainter.Ship(underSail: true);
    static readonly Sprite Boat = CityPainter.Ship(underSail: false);

    static readonly Material Additive = new() { Blend = BlendMode.Additive };

    /// <summary>Ripples by their middle and half their length.</summary>
    static readonly (float X, float Y, float Half)[] Slivers =
    [
        (17, 3, 5),
        (14, 6, 10),
        (18, 8.6f, 13),
        (15, 11, 7),
        (18, 13.4f, 3),
    ];

    static readonly Sprite Ripples = Sprite.Paint(
        32,
        16,
        canvas =>
        {
            foreach (var (x, y, half) in Slivers)
            {
                using var shine = Brush.Linear(
                    new(x - half, y),
                    new(x + half, y),
                    Colour.Clear,
                    Colour.White,
                    Colour.Clear
                );
                canvas.DrawOval(x, y, half, 0.6f, shine);
            }
        },
        pixelsPerUnit: 5
    );

    public static SceneObject Build()
    {
        var (plan, random) = (CityPlan.Velk, new Random(3));
        var city = new SceneObject("Life", new SortingGroup { SortingLayer = Layers.Background, SortingOrder = 1 });
        // It lies on the ground, with north at the top.
        city.Transform.LocalRotation = Quaternion.Euler(90, 0, 0);
        return city.WithChildren([
                .. plan.Fairways.Select(fairway => Ship(fairway, random)),
                .. Lights(plan.Lamps, random).Select(Lantern),
                .. Lights([.. Waters(plan, random)], random).Select(Glint),
            ])
            .Also(self => self.SetLayerRecursively(MapScene.RenderLayer));
    }

    static SceneObject Ship(Fairway fairway, Random random)
    {
        var size = fairway.IsWide ? random.Between(0.8f, 1.1f) : 0.65f;
        var (passage, rest) = (fairway.Length / SailingSpeed, random.Between(15, 40));
        var arrival = passage + rest;
        var departure = arrival + 2 * MistSeconds;
        var ship = Lying(
            fairway.IsWide ? Sails : Boat,
            fairway.West,
            new Life(
                Animate
                    .X.From(fairway.West.X)
                    .To(fairway.East.X, passage, Ease.InOutSine)
                    .HoldUntil(departure)
                    .To(fairway.West.X, passage, Ease.InOutSine)
                    .HoldUntil(2 * departure),
                Animate
                    .ScaleX.From(size)
                    .SetAt(departure - MistSeconds, -size)
                    .SetAt(2 * departure - MistSeconds, size),
                Animate
                    .Alpha.From(1)
                    .HoldUntil(arrival)
                    .To(0, MistSeconds)
                    .To(1, MistSeconds)
                    .HoldUntil(departure + arrival)
                    .To(0, MistSeconds)
                    .To(1, MistSeconds)
            )
            {
                Start = random.Between(0, 2 * departure),
            }
        );
        ship.Transform.LocalScale = new(size);
        return ship;
    }

    /// <summary>Flares up in gusts at one lamp, and then at another.</summary>
    static SceneObject Lantern(Vector2[] lamps, int index)
    {
        var flame = Animate.Alpha.From(0).Hold(0.37f * index);
        var place = Animate.LocalPosition.From(OnGround(lamps[0]));
        foreach (var lamp in lamps)
        {
            place.SetAt(flame.Duration, OnGround(lamp));
            foreach (var strength in new[] { 0.75f, 0.3f, 0.9f, 0.45f, 0.7f, 0.2f, 0.5f, 0 })
                flame.To(strength, 0.22f, Ease.InOutSine);
            flame.Hold(1.2f);
        }
        return Light(Shapes.Glow, 30 / Shapes.Glow.Size.X, CityPainter.Firelight, new(flame, place));
    }

    /// <summary>The moon catches a few ripples here, and then there.</summary>
    static SceneObject Glint(Vector2[] waters, int index)
    {
        var shine = Animate.Alpha.From(0).Hold(0.53f * index);
        var place = Animate.LocalPosition.From(OnGround(waters[0]));
        foreach (var water in waters)
        {
            place.SetAt(shine.Duration, OnGround(water));
            shine.To(0.9f, 0.8f, Ease.InOutSine).To(0, 1, Ease.InOutSine).Hold(0.9f);
        }
        return Light(Ripples, 1, CityPainter.Moonlight, new(shine, place));
    }

    static SceneObject Light(Sprite sprite, float size, Colour colour, Life life)
    {
        var light = Lying(sprite, Vector2.Zero, life);
        light.Transform.LocalScale = new(size);
        var renderer = light.GetComponent<SpriteRenderer>()!;
        (renderer.Colour, renderer.SharedMaterial) = (colour, Additive);
        return light;
    }

    static SceneObject Lying(Sprite sprite, Vector2 place, Life life)
    {
        var thing = new SceneObject(sprite.Name, new SpriteRenderer { Sprite = sprite }, life);
        thing.Transform.LocalPosition = OnGround(place);
        return thing;
    }

    /// <summary>Deals the places in sight to a few lights, each of which visits its own in turn.</summary>
    static IEnumerable<Vector2[]> Lights(List<Vector2> places, Random random) =>
        places.FindAll(Sight.Contains).OrderBy(_ => random.Next()).Chunk(Places).Take(Lit);

    static IEnumerable<Vector2> Waters(CityPlan plan, Random random)
    {
        var belfry = CityPlan.SunkenParish - new Vector2(0, 15);
        for (var attempt = 0; attempt < 600; attempt++)
        {
            var at = Sight.Min + Sight.Size * new Vector2(random.NextSingle(), random.NextSingle());
            if (plan.IsAfloat(at, 9) && Vector2.Distance(at, belfry) > ParishRadius)
                yield return at;
        }
    }

    /// <summary>On the page, y points south.</summary>
    static Vector3 OnGround(Vector2 place) => new(place.X, -place.Y, 0);
}
