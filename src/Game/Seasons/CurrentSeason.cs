using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>The running season together with the player's progress in it.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class CurrentSeason
{
    [JsonProperty("season")]
    public Season Season { get; set; } = new();

    [JsonProperty("season_progress")]
    public SeasonProgress SeasonProgress { get; set; } = new();

    int ReachedXp => Season.Levels.ElementAtOrDefault(GetLevel() - 1)?.XpRequired ?? 0;

    public int GetLevel() => Season.GetLevel(SeasonProgress.Xp);

    /// <summary>The experience gathered since the last level reached.</summary>
    public int GetNextLevelCurrentXp() => SeasonProgress.Xp - ReachedXp;

    /// <summary>The experience between the last level reached and the next; 0 after the last.</summary>
    public int GetNextLevelRequiredXp() => Season.Levels.ElementAtOrDefault(GetLevel())?.XpRequired - ReachedXp ?? 0;

    /// <summary>A pass is owned while the wallet has an entry for it, whatever the amount.</summary>
    public string[] GetOwnedPassIds(IReadOnlyDictionary<string, int> wallet) =>
        [
            .. Season
                .Tracks.Values.Select(track => track.PassId ?? "")
                .Where(passId => passId != "" && wallet.ContainsKey(passId)),
        ];

    /// <summary>The index at which the track opens: the first reward to claim, or else the next level.</summary>
    public int GetScrollLevel(string[] ownedPassIds) =>
        EarnedRewards(ownedPassIds)
            .Where(reward => !reward.Claimed)
            .Select(reward => reward.LevelIndex)
            .FirstOrDefault(GetLevel());

    public int GetNumAvailableRewards(string[] ownedPassIds) =>
        EarnedRewards(ownedPassIds).Count(reward => !reward.Claimed);

    public void ConvertSeasonToClaimedRewardIds(string[] ownedPassIds, out string[] claimable, out string[] claimed)
    {
        var idsByClaimed = EarnedRewards(ownedPassIds).ToLookup(reward => reward.Claimed, reward => reward.Id);
        claimable = [.. idsByClaimed[false]];
        claimed = [.. idsByClaimed[true]];
    }

    IEnumerable<(int LevelIndex, string Id, bool Claimed)> EarnedRewards(string[] ownedPassIds) =>
        from index in Enumerable.Range(0, GetLevel())
        let level = Season.Levels[index]
        from trackId in level.Rewards.Keys
        where Season.IsTrackOpen(trackId, ownedPassIds)
        select (
            index,
            Season.GetRewardId(Season.Id, trackId, level.Id),
            SeasonProgress.RewardClaimed(level.Id, trackId)
        );
}
