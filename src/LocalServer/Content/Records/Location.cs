namespace QuillmoorGames.Velk.LocalServer.Content.Records;

/// <summary>A place in the city where matches are played. One that is not on the map belongs to the chronicle.</summary>
public sealed record Location(
    string Id,
    string Name,
    string Heading,
    string Clan,
    float X,
    float Z,
    string Story,
    bool Featured = false,
    bool OnMap = true
)
{
    /// <summary>The record that the client reads.</summary>
    public object View() =>
        new
        {
            Id,
            Name = Texts.NameKey(Id),
            Heading = Texts.HeadingKey(Id),
            Description = Rulebook.LocationKey(Id),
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
            VisibilityType = OnMap ? "ranked" : "chronicle",
            Featured,
        };
}
