using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>Something that happened which may be a moment to ask for a rating.</summary>
public record BaseRateGameData(RateGameTrigger Trigger);

/// <summary>A match was won at this stake.</summary>
public sealed record FavourGainedData(int FavourGained) : BaseRateGameData(RateGameTrigger.MaxFavour);

/// <summary>A match was won; the service counts the streak.</summary>
public sealed record WinStreakData() : BaseRateGameData(RateGameTrigger.WinStreak)
{
    public int CurrentWinStreak { get; set; }
}

/// <summary>A card of this rarity was granted.</summary>
public sealed record GrantedCardData(CardRarity CardRarity) : BaseRateGameData(RateGameTrigger.GrantedCard);

/// <summary>The player entered a new rank group.</summary>
public sealed record NewRankData(int CurrentRank) : BaseRateGameData(RateGameTrigger.NewRankGroup);

/// <summary>The last task of a list was claimed.</summary>
public sealed record ClearedTasksData(string? TaskType) : BaseRateGameData(RateGameTrigger.ClearedTasks);
