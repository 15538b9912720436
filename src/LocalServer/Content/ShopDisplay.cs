namespace QuillmoorGames.Velk.LocalServer.Content;

/// <summary>Where the rewards of an offer stand on its tile, from the tile's middle.</summary>
public static class ShopDisplay
{
    const float Lean = 7;

    /// <summary>None on the shelves whose tiles lay themselves out.</summary>
    public static IEnumerable<object>? Positions(Shelf shelf, Offer offer) =>
        shelf.Style switch
        {
            "large" => InARow(CountOf(offer)),
            "x_large" when CountOf(offer) == 2 => AsAPair(scale: 1.6f),
            "x_large" => AroundTheFirst(CountOf(offer), firstScale: offer.Height * 0.00375f - 1.35f),
            _ => null,
        };

    /// <summary>A season pass has no place on its tile.</summary>
    static int CountOf(Offer offer) =>
        Catalogue.Bundles[offer.Bundle].Items.Count(item => item.Id != Catalogue.Season.PassId);

    /// <summary>One that is alone has room to be larger.</summary>
    static IEnumerable<object> InARow(int count) =>
        count == 1
            ? [Place(0, 95, 0, scale: 1.5f)]
            : Enumerable
                .Range(0, count)
                .Select(index => index - (count - 1) / 2f)
                .Select(step => Place(step * 280, 40, -step * Lean, scale: 1.05f));

    static IEnumerable<object> AsAPair(float scale) => [Place(-205, 45, 0, scale), Place(205, 45, 0, scale)];

    static IEnumerable<object> AroundTheFirst(int count, float firstScale) =>
        Enumerable
            .Range(0, count - 1)
            .Select(index => (Side: index % 2 * 2 - 1, Row: index / 2))
            .Select(seat => Place(seat.Side * 335, seat.Row * 260 - 50, -seat.Side * Lean, scale: 1))
            .Prepend(Place(0, 45, 0, firstScale));

    static object Place(float x, float y, float rotation, float scale) =>
        new
        {
            Position = new { x, y },
            rotation,
            scale,
        };
}
