using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>A location in the form in which it is authored for the server.</summary>
public sealed class LocationSourceData : LocationData
{
    [JsonProperty("playable")]
    public bool Playable { get; set; }

    [JsonProperty("weight")]
    public int Weight { get; set; }
}

/// <summary>Counts locations with the same id as equal.</summary>
public sealed class LocationDataComparer : IEqualityComparer<LocationData?>
{
    public bool Equals(LocationData? x, LocationData? y) => x?.Id == y?.Id;

    public int GetHashCode(LocationData? obj) => obj?.Id.GetHashCode() ?? 0;
}
