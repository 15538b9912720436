/*
 * Fills the match background builder with the server's locations, keyed by id, and lets the user
 * choose one. Prepare publishes them through the builder's Data, and DrawSelection offers the ids
 * that the builder holds.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>The controls of the match background builder, which it gives the server's locations.</summary>
public sealed class MatchBackgroundBuilderPanel : ArtBuilderPanel<LocationData, ImageSerialization>
{
    public required MatchBackgroundBuilder builder;

    [Inject]
    IGameLocationService locationService = null!;

    protected override MatchBackgroundBuilder Builder => builder;
    protected override string Kind => "backgrounds";

    protected override async Task Prepare()
    {
        // Awaited first, because the list read on the next line should include what the refresh
        // brings.
        await locationService.RefreshLocations();
        var locations = locationService.GetLocations().Where(location => location.Background is not null);
        builder.Data.OnNext(new(locations.Select(location => KeyValuePair.Create(location.Id, location))));
    }

    protected override void DrawSelection() =>
        builder.SelectedIdx = Select("Location", builder.SelectedIdx, builder.LocationIds);
}
