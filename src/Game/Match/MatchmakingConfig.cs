/*
 * Carries the weights as plain numbers, without logic of its own; the naming strategy writes
 * SecondsMultiplier as seconds_multiplier, so renaming a property here also changes its name in
 * the JSON.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>The weights by which the server judges how well two players match.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class MatchmakingConfig
{
    public float SecondsMultiplier { get; set; }
    public float SecondsExponent { get; set; }
    public float RankMultiplier { get; set; }
    public float RankExponent { get; set; }
    public float MmrMultiplier { get; set; }
    public float MmrExponent { get; set; }
    public float CollectionLevelExp { get; set; }
    public int CollectionLevelCap { get; set; }
    public int MaxRankBonus { get; set; }
}
