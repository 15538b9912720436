namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>The seat of a clan. Its place is that of the location's pin, with y pointing south.</summary>
sealed record Quarter(Vector2 Place, Colour Colour, float Greenery = 0.07f);

/// <summary>A lot with something standing on it.</summary>
sealed record Lot(Outline Outline, bool IsGarden);

/// <summary>Open water from west to east, on which a ship goes to and fro.</summary>
sealed record Fairway(Vector2 West, float Length, bool IsWide)
{
    public Vector2 East => West + new Vector2(Length, 0);

    public float DistanceTo(Vector2 point) =>
        Vector2.Distance(point, new(Maths.Clamp(point.X, West.X, East.X), West.Y));
}

/// <summary>Lays out the city from a seed: islands between canals, cut by streets into lots, and joined by bridges.</summary>
sealed class CityPlan
{
    public const float SquareRadius = 21;

    const float Radius = 590;
    const float IslandSpacing = 118;
    const float CanalWidth = 13;
    const float GrandCanalWidth = 38;
    const float QuayWidth = 5.5f;
    const float HarbourRadius = 205;

    /// <summary>The city goes on across the harbour, where the view from the sunken parish ends.</summary>
    const float FarShore = 415;
    const float BlockArea = 1700;
    const float HouseArea = 270;

    /// <summary>How far ships keep apart, and how far a sail keeps from a pin that stands over the water.</summary>
    const float Berth = 44;
    const float PinRoom = 66;
    const float ShortestPassage = 12;
    const float LongestPassage = 90;

    /// <summary>How far south the strait lies, which the gallows' bridge crosses.</summary>
    const float Strait = 175;

    static readonly Vector2 Harbour = new(85, 275);
    static readonly Vector2 SouthBank = new(-118, 218);
    static readonly Vector2 Gallows = new(-163, 177);

    /// <summary>Parts of the harbour that the hub's controls leave in sight, where a ship is sure to pass.</summary>
    static readonly Vector2[] Roads = [new(-5, 230), new(205, 130), new(190, 225)];

    /// <summary>Where ships pass out at sea, clear of the islets.</summary>
    static readonly Vector2[] SeaRoads =
    [
        new(-700, 40),
        new(-940, -10),
        new(-985, -160),
        new(-1080, 230),
        new(-1180, -190),
        new(700, 140),
        new(900, -160),
        new(905, 190),
        new(1070, -60),
        new(1170, 210),
    ];

    static readonly Lazy<CityPlan> Shared = new(() => new());

    readonly Random random;

    CityPlan()
    {
        random = new(11);
        var seeds = Seeds();
        var land = seeds.FindAll(IsLand);
        foreach (var seed in land)
            AddIsland(seed, seeds, land);
        Array.ForEach(Roads, AddFairway);
        for (var attempt = 0; attempt < 900; attempt++)
            AddFairway(new Vector2(random.Between(-1, 1), random.Between(-1, 1)) * Radius);
        Array.ForEach(SeaRoads, AddFairway);
    }

    /// <summary>An islet by itself.</summary>
    CityPlan(Vector2 middle, Vector2 size, float greenery = 0)
    {
        random = new((int)middle.X);
        Islands.Add(
            new([
                .. Enumerable
                    .Range(0, 9)
                    .Select(corner => MathF.SinCos((corner + random.Between(-0.3f, 0.3f)) * MathF.Tau / 9))
                    .Select(turn => middle + new Vector2(turn.Cos, turn.Sin) * size / 2),
            ])
        );
        Divide(Islands[0].Inset(QuayWidth), greenery);
    }

    public static CityPlan Velk => Shared.Value;

    public static IReadOnlyList<Quarter> Quarters { get; } =
    [
        new(new(-125, -62), Palette.Ember),
        new(new(10, -135), Palette.Gilt),
        new(new(128, -62), Palette.Thorn, Greenery: 0.85f),
        new(new(0, -12), Palette.Veil),
        new(new(-125, 58), Palette.Tide),
    ];

    public static Vector2 SunkenParish { get; } = new(90, 195);

    /// <summary>The nearest land out at sea, to the west and the east.</summary>
    public static IReadOnlyList<CityPlan> Islets { get; } =
    [
        new(new(-835, -222), new(124, 84), greenery: 0.2f),
        new(new(-768, -128), new(34, 24)),
        new(new(-905, 118), new(92, 104), greenery: 0.9f),
        new(new(-822, 196), new(52, 40), greenery: 0.3f),
        new(new(-1058, -64), new(36, 28)),
        new(new(-1020, 372), new(150, 92), greenery: 0.2f),
        new(new(-1215, -330), new(120, 96), greenery: 0.5f),
        new(new(-1218, 128), new(96, 70), greenery: 0.8f),
        new(new(812, -300), new(64, 50), greenery: 0.8f),
        new(new(872, 8), new(130, 92), greenery: 0.15f),
        new(new(950, 84), new(66, 50), greenery: 0.7f),
        new(new(790, 262), new(36, 26)),
        new(new(1085, -212), new(104, 88), greenery: 0.9f),
        new(new(1010, 330), new(112, 74), greenery: 0.3f),
        new(new(1180, 90), new(38, 28)),
        new(new(1232, -60), new(88, 76), greenery: 0.3f),
    ];

    /// <summary>
    /// The pins of the Old Palace, the Lamp Market, the Gallows Bridge and the parish stand over the water or beside it, and the
    /// parish's belfry reaches up.
    /// </summary>
    static IReadOnlyList<Vector2> Moorings { get; } =
    [new(145, 51), new(-5, 112), new(-120, 181), SunkenParish, SunkenParish - new Vector2(0, 45)];

    public List<Outline> Islands { get; } = [];
    public List<Side> Bridges { get; } = [];
    public Side GallowsBridge => Bridges.MinBy(bridge => Vector2.Distance(bridge.Middle, Gallows));
    public List<Side> Streets { get; } = [];
    public List<Lot> Lots { get; } = [];
    public List<Vector2> Lamps =>
        field ??= [
            .. Islands.SelectMany(island => island.Inset(2).Sides).Concat(Streets).SelectMany(side => side.Every(27)),
        ];
    public List<Fairway> Fairways { get; } = [];

    /// <summary>Whether a point is in open water, at least so far from every shore.</summary>
    public bool IsAfloat(Vector2 point, float clearance) =>
        Islands.TrueForAll(island =>
            island.Sides.Any(side => Vector2.Dot(point - side.From, side.Outwards) > clearance)
        );

    /// <summary>Finds how far a ship gets to either side, and whether the whole way has the room for sails.</summary>
    void AddFairway(Vector2 middle)
    {
        var (west, east) = (Reach(middle, -1), Reach(middle, 1));
        if (east.X - west.X >= ShortestPassage)
            Fairways.Add(new(west, east.X - west.X, HasRoomForSails(west) && HasRoomForSails(east)));
    }

    Vector2 Reach(Vector2 from, int heading)
    {
        var (at, step) = (from, new Vector2(heading * 4, 0));
        while (MathF.Abs(at.X - from.X) < LongestPassage / 2 && IsClear(at + step))
            at += step;
        return at;
    }

    bool IsClear(Vector2 at) =>
        IsAfloat(at, 12)
        && Bridges.TrueForAll(bridge => Vector2.Distance(bridge.Middle, at) > bridge.Length / 2 + 16)
        && Moorings.All(pin => Vector2.Distance(pin, at) > 0.7f * PinRoom)
        && Fairways.TrueForAll(other => other.DistanceTo(at) > Berth);

    bool HasRoomForSails(Vector2 at) =>
        IsAfloat(at, 16)
        && IsAfloat(at - new Vector2(0, 22), 8)
        && Moorings.All(pin => Vector2.Distance(pin, at) > PinRoom);

    static bool IsLand(Vector2 seed) =>
        seed.Length() < Radius - IslandSpacing / 2
        && (
            seed.Y > FarShore
            || (Vector2.Distance(seed, Harbour) > HarbourRadius && !(seed.Y > Harbour.Y && seed.X > -90))
        );

    /// <summary>The grand canal parts the city from north to south, and a strait parts its west.</summary>
    static (bool IsEast, bool IsSouth) BankOf(Vector2 seed)
    {
        var isEast = seed.X >= 62 + 150 * MathF.Sin((seed.Y + 20) / 150) * Maths.Clamp01(-seed.Y / 200);
        return (isEast, !isEast && seed.Y >= Strait);
    }

    List<Vector2> Seeds()
    {
        var seeds = Quarters.Select(quarter => quarter.Place).Append(SouthBank).ToList();
        for (var attempt = 0; attempt < 4000; attempt++)
        {
            var seed = new Vector2(random.Between(-1, 1), random.Between(-1, 1)) * (Radius + IslandSpacing);
            if (seeds.TrueForAll(other => Vector2.Distance(other, seed) > IslandSpacing))
                seeds.Add(seed);
        }
        return seeds;
    }

    /// <summary>An island is the ground nearer to its seed than to any other, less half of each canal.</summary>
    void AddIsland(Vector2 seed, List<Vector2> seeds, List<Vector2> land)
    {
        var shores = seeds
            .Where(other => other != seed)
            .Select(other =>
                (
                    Other: other,
                    Outwards: Vector2.Normalize(other - seed),
                    Width: BankOf(other) == BankOf(seed) ? CanalWidth : GrandCanalWidth
                )
            )
            .ToList();
        var island = shores.Aggregate(
            Outline.Box(seed, 2 * IslandSpacing, 2 * IslandSpacing),
            (rest, shore) => rest.Cut((seed + shore.Other - shore.Outwards * shore.Width) / 2, shore.Outwards)
        );
        Islands.Add(island);

        foreach (var side in island.Sides.Where(side => side.Length > 45 && side.Outwards.X > 0))
        {
            var across = shores.Find(shore =>
                land.Contains(shore.Other)
                && Vector2.Distance(shore.Outwards, side.Outwards) < 0.001f
                && Vector2.Distance(shore.Other, seed) < 2.2f * IslandSpacing
            );
            if (across.Width > 0)
                Bridges.Add(new(side.Middle - side.Outwards * 2, side.Middle + side.Outwards * (across.Width + 2)));
        }

        Divide(
            island.Inset(QuayWidth),
            Quarters.FirstOrDefault(quarter => quarter.Place == seed)?.Greenery ?? random.Between(0.02f, 0.16f)
        );
    }

    void Divide(Outline ground, float greenery)
    {
        if (ground.Corners.Count < 3 || ground.Area < HouseArea / 6)
            return;

        if (ground.Area < HouseArea * random.Between(0.7f, 1.4f))
        {
            if (Quarters.All(quarter => Vector2.Distance(quarter.Place, ground.Centre) > SquareRadius + 7))
                Lots.Add(new(ground, random.NextSingle() < greenery));
            return;
        }

        var frontage = ground.LongestSide;
        var across =
            ground.Extent(frontage.Along) >= ground.Extent(frontage.Outwards) ? frontage.Along : frontage.Outwards;
        var through = ground.Centre + across * ground.Extent(across) * random.Between(-0.1f, 0.1f);
        var gap = ground.Area > BlockArea ? 3.4f : 0.45f;
        var halves = (
            First: ground.Cut(through - across * gap, across),
            Second: ground.Cut(through + across * gap, -across)
        );
        if (ground.Area > BlockArea)
        {
            var kerb = halves.First.Sides.MaxBy(side => Vector2.Dot(side.Outwards, across));
            Streets.Add(new(kerb.From + across * gap, kerb.To + across * gap));
        }

        Divide(halves.First, greenery);
        Divide(halves.Second, greenery);
    }
}

static class Chance
{
    public static float Between(this Random random, float least, float most) =>
        least + (most - least) * random.NextSingle();
}
