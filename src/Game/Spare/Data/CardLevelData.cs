using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>The experience and currency that each card level takes, from level 2 up.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CardLevelData
{
    const int FirstPaidLevel = 2;

    [JsonProperty("level_xp")]
    public int[] LevelXp { get; set; } = [];

    [JsonProperty("level_cost")]
    public int[] LevelCost { get; set; } = [];

    [JsonProperty("cost_currency")]
    public string? CostCurrency { get; set; }

    [JsonProperty("max_level")]
    public int MaxLevel { get; set; }

    /// <summary>Members that the client does not know, kept so that they are written back unchanged.</summary>
    [JsonExtensionData]
    public JObject Others { get; set; } = [];

    public static int LevelToIndex(int level) => level - FirstPaidLevel;

    public int GetLevelCost(int level) => LevelCost.ElementAtOrDefault(LevelToIndex(level));

    public int GetLevelXp(int level) => LevelXp.ElementAtOrDefault(LevelToIndex(level));
}
