namespace QuillmoorGames.Velk.LocalServer.Content.Records;

/// <summary>When matches are played at a place.</summary>
public enum Opening
{
    Always,

    /// <summary>For a day at a time, one such place after the other.</summary>
    InTurn,
    InChronicle,
}

/// <summary>A place in the city where matches are played.</summary>
public sealed record Location(
    string Id,
    string Name,
    string Heading,
    string Clan,
    float X,
    float Z,
    string Story,
    Opening Opens = Opening.Always
)
{
    /// <summary>The map zoom up to which a place shows that neither is open nor opens next.</summary>
    const float ZoomOfQuietPlaces = 44;

    /// <summary>The place that has its turn now.</summary>
    public static Location Featured(DateTimeOffset now) =>
        Catalogue.Locations.Single(location => location.Turn(now) is { } turn && turn.Start <= now);

    /// <summary>The record that the client reads.</summary>
    public object View(DateTimeOffset now)
    {
        var turn = Turn(now);
        var isFeatured = turn?.Start <= now;
        var isNext = !isFeatured && turn?.Start <= now.AddDays(1);
        return new
        {
            Id,
            Name = Texts.NameKey(Id),
            Heading = Texts.HeadingKey(Id),

            // Without a rule of its own, the place takes the one that each level of the chronicle brings.
            Description = Opens == Opening.InChronicle ? null : Rulebook.LocationKey(Id),
            LoreDescription = Texts.StoryKey(Id),
            IconId = Id,
            Clan,
            FeaturedImage = Id,
            StoryImage = Id,
            Background = Id,
            Position = new
            {
                X,
                Y = 0,
                Z,
            },
            Modifiers = new Dictionary<string, object> { [Id] = new { Description = Rulebook.LocationKey(Id) } },
            BackgroundLayers = new[] { ArtLayer.LocationBackground(Id) },
            FrontendBackgroundOverride = Array.Empty<object>(),
            VisibilityType = Opens == Opening.InChronicle ? "chronicle"
            : turn is null || isFeatured ? "ranked"
            : "dormant",
            ZoomVisibilityLevel = turn is null || isFeatured || isNext ? (float?)null : ZoomOfQuietPlaces,
            Featured = isFeatured,
            UpcomingFeatured = isNext,
            StartTime = turn?.Start,
            EndTime = turn?.End,
        };
    }

    /// <summary>The present or next day on which the place is open, if it opens in turn.</summary>
    Period? Turn(DateTimeOffset now)
    {
        if (Opens != Opening.InTurn)
            return null;

        var places = Catalogue.Locations.Where(location => location.Opens == Opening.InTurn).ToList();
        var today = Period.DayOf(now);
        var wait = (places.IndexOf(this) - today.DayNumber % places.Count + places.Count) % places.Count;
        return Period.DayOf(today.Start.AddDays(wait));
    }
}
