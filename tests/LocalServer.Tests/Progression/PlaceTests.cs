/*
 * Checks that the featured place changes daily and that the place announced as next is the one
 * that follows. PlacesOn renders the whole catalogue for a moment in time, in the JSON form that
 * the protocol uses, and picks out the two flagged places.
 */
using System.Text.Json;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Protocol;

namespace QuillmoorGames.Velk.LocalServer.Tests.Progression;

public sealed class PlaceTests
{
    [Fact]
    public void PlacesThatOpenInTurnAreFeaturedForADayEach()
    {
        // Four days from here run over the end of a year, where a rotation could jump.
        var noon = new DateTimeOffset(2030, 12, 30, 12, 0, 0, TimeSpan.Zero);
        var days = Enumerable.Range(0, 4).Select(day => PlacesOn(noon.AddDays(day))).ToList();

        Assert.All(days, day => Assert.Equal("ranked", day.Featured.GetProperty("visibility_type").GetString()));
        Assert.Equal(days[1..].Select(day => IdOf(day.Featured)), days[..^1].Select(day => IdOf(day.Next)));
        // Three different places in four days: the fourth day starts the round again.
        Assert.Equal(3, days.Select(day => IdOf(day.Featured)).Distinct().Count());
        // Comparing DateTime values ignores their kind, so the plain midnight after the first noon
        // matches.
        Assert.Equal(noon.Date.AddDays(1), days[0].Next.GetProperty("start_time").GetDateTime());

        static string? IdOf(JsonElement place) => place.GetProperty("id").GetString();
    }

    static (JsonElement Featured, JsonElement Next) PlacesOn(DateTimeOffset now)
    {
        var places = JsonSerializer
            .SerializeToElement(Catalogue.Locations.Select(location => location.View(now)), Json.Options)
            .EnumerateArray()
            .ToList();
        // Single also demands exactly one place for each flag.
        return (places.Single(Is("featured")), places.Single(Is("upcoming_featured")));

        static Func<JsonElement, bool> Is(string flag) => place => place.GetProperty(flag).GetBoolean();
    }
}
