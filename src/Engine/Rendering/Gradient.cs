/*
 * Sorts a copy of its stops by time once, then finds the pair around a time and blends between
 * them, holding the end colours outside the stops.
 */
namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Colours blended along the range 0 to 1.</summary>
public sealed class Gradient
{
    readonly (float Time, Colour Colour)[] stops;

    public Gradient(params (float Time, Colour Colour)[] stops)
    {
        ArgumentOutOfRangeException.ThrowIfZero(stops.Length);
        this.stops = [.. stops.OrderBy(stop => stop.Time)];
    }

    public Gradient(Colour start, Colour end)
        : this((0, start), (1, end)) { }

    public Colour Evaluate(float time)
    {
        if (time <= stops[0].Time)
            return stops[0].Colour;

        for (var i = 1; i < stops.Length; i++)
        {
            var (from, to) = (stops[i - 1], stops[i]);
            // Stops at 0.2 and 0.6 give 0.25 for time 0.3. Stops at equal times never divide by
            // zero, as no time lies between them.
            if (time < to.Time)
                return Colour.Lerp(from.Colour, to.Colour, (time - from.Time) / (to.Time - from.Time));
        }
        return stops[^1].Colour;
    }
}
