using System.Globalization;

namespace QuillmoorGames.Velk.Game.Map;

/// <summary>An authoring aid: places a marker by latitude and longitude, given two markers whose places are known.</summary>
public sealed class MapLocationPlacer : Component
{
    public LatLonMarker? markerA;
    public LatLonMarker? markerB;
    public Transform? resultMarker;

    public double Latitude { get; set; }
    public double Longitude { get; set; }

    public static double Remap(double value, double in1, double in2, double out1, double out2) =>
        (value - in1) * (out2 - out1) / (in2 - in1) + out1;

    /// <summary>Moves the result marker to a place written as "latitude, longitude". Any other text is ignored.</summary>
    public void Place(string input)
    {
        if (input.Split(',') is not [var latitude, var longitude])
            return;

        (Latitude, Longitude) = (Read(latitude), Read(longitude));
        if (markerA is not { } a || markerB is not { } b)
            return;

        var (from, to) = (a.Marker.LocalPosition, b.Marker.LocalPosition);
        resultMarker?.LocalPosition = new(
            (float)Remap(Longitude, a.Longitude, b.Longitude, from.X, to.X),
            0,
            (float)Remap(Latitude, a.Latitude, b.Latitude, from.Z, to.Z)
        );
    }

    static double Read(string text) => double.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>A marker of the scene, and the place that it stands for.</summary>
    public sealed record LatLonMarker(Transform Marker, double Latitude, double Longitude);
}
