using System.Globalization;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>A moment that prompts once. The plain kind matches any event with its trigger.</summary>
public class RateGameDefinition
{
    [JsonProperty("review_trigger")]
    public RateGameTrigger RateGameTrigger { get; set; }

    /// <summary>Whether the event prompts, given the definitions that have prompted before.</summary>
    public virtual bool Process(BaseRateGameData data, IEnumerable<RateGameDefinition> seen) =>
        data.Trigger == RateGameTrigger && !WasSeen<RateGameDefinition>(data, seen, _ => true);

    /// <summary>The value that analytics report.</summary>
    public virtual string GetValue() => "";

    protected static bool WasSeen<T>(BaseRateGameData data, IEnumerable<RateGameDefinition> seen, Func<T, bool> isSame)
        where T : RateGameDefinition =>
        seen.OfType<T>().Any(definition => definition.RateGameTrigger == data.Trigger && isSame(definition));
}

/// <summary>Prompts after a win at exactly this stake.</summary>
public sealed class MaxFavour : RateGameDefinition
{
    [JsonProperty("favour_gained")]
    public int FavourGained { get; set; }

    public override bool Process(BaseRateGameData data, IEnumerable<RateGameDefinition> seen) =>
        data is FavourGainedData win
        && win.Trigger == RateGameTrigger
        && win.FavourGained == FavourGained
        && !WasSeen<MaxFavour>(data, seen, other => other.FavourGained == FavourGained);

    public override string GetValue() => FavourGained.ToString(CultureInfo.InvariantCulture);
}

/// <summary>Prompts after a card of this rarity is granted.</summary>
public sealed class GrantedCard : RateGameDefinition
{
    [JsonProperty("rarity")]
    public CardRarity Rarity { get; set; }

    public override bool Process(BaseRateGameData data, IEnumerable<RateGameDefinition> seen) =>
        data is GrantedCardData card
        && card.Trigger == RateGameTrigger
        && card.CardRarity == Rarity
        && !WasSeen<GrantedCard>(data, seen, other => other.Rarity == Rarity);

    public override string GetValue() => JsonConvert.SerializeObject(RateGameTrigger);
}

/// <summary>Prompts after at least this many wins in a row.</summary>
public sealed class WinStreak : RateGameDefinition
{
    public WinStreak() => RateGameTrigger = RateGameTrigger.WinStreak;

    [JsonProperty("wins")]
    public int Wins { get; set; }

    public override bool Process(BaseRateGameData data, IEnumerable<RateGameDefinition> seen) =>
        data is WinStreakData streak
        && streak.CurrentWinStreak >= Wins
        && !WasSeen<WinStreak>(data, seen, other => other.Wins == Wins);

    public override string GetValue() => Wins.ToString(CultureInfo.InvariantCulture);
}

/// <summary>Prompts on entering a rank group at or above this rank.</summary>
public sealed class NewRankGroup : RateGameDefinition
{
    [JsonProperty("minimum_rank")]
    public int MinimumRank { get; set; }

    public override bool Process(BaseRateGameData data, IEnumerable<RateGameDefinition> seen) =>
        data is NewRankData rank
        && rank.CurrentRank >= MinimumRank
        && !WasSeen<NewRankGroup>(data, seen, other => other.MinimumRank == MinimumRank);
}

/// <summary>Prompts when the last task of this list is claimed.</summary>
public sealed class ClearedTasks : RateGameDefinition
{
    [JsonProperty("task_type")]
    public string? TaskType { get; set; }

    public override bool Process(BaseRateGameData data, IEnumerable<RateGameDefinition> seen) =>
        data is ClearedTasksData tasks
        && tasks.TaskType == TaskType
        && !WasSeen<ClearedTasks>(data, seen, other => other.TaskType == TaskType);
}
