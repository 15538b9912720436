using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>A change that a location makes to the rules of its matches.</summary>
public sealed class Modifier
{
    [JsonProperty("description")]
    public string? Description { get; set; }

    public Modifier Clone() => (Modifier)MemberwiseClone();
}
