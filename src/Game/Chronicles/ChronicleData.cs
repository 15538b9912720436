using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Chronicles;

/// <summary>A timed story event: a ladder of matches at one location, played with a few lives.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ChronicleData
{
    [JsonProperty("id")]
    public string Id { get; set; } = "";

    [JsonProperty("start_time")]
    public DateTime? StartTime { get; set; }

    [JsonProperty("end_time")]
    public DateTime? EndTime { get; set; }

    /// <summary>A server localisation key.</summary>
    [JsonProperty("name")]
    public string? Name { get; set; }

    /// <summary>A server localisation key.</summary>
    [JsonProperty("description")]
    public string? Description { get; set; }

    [JsonProperty("location")]
    public LocationData Location { get; set; } = new();

    [JsonProperty("image")]
    public string? Image { get; set; }

    [JsonProperty("lives")]
    public ChroniclesLivesData Lives { get; set; } = new();

    [JsonProperty("rewards")]
    public ChronicleRewards? Rewards { get; set; }

    DateTime? RefreshEnd => EndTime?.AddSeconds(-Lives.RefreshCutoff);

    /// <summary>The text key of what the player is told before the given level.</summary>
    public string? StoryAt(int level) =>
        (
            Rewards?.Levels.FirstOrDefault(reward => reward.Level >= level) is { } reward
                ? reward.Story
                : Rewards?.FinalReward?.Story
        ) ?? Description;

    /// <summary>The lives now; neither capped by the maximum nor kept above zero.</summary>
    public int GetLivesRemaining(ChronicleProgress? progress)
    {
        var strikes = progress?.Stats?.Strikes ?? [];
        return Lives.StartingLives - strikes.Length + RestoredLives(strikes);
    }

    /// <summary>The time of the next refresh step, whether or not a life is missing.</summary>
    public DateTime? GetNextRefresh()
    {
        if (!Lives.LifeRefresh || Lives.RefreshRate <= 0 || StartTime is not { } start)
            return null;

        var next = StepTime(start, StepsUntil(start, Time.UtcNow) + 1);
        return next <= RefreshEnd ? next : null;
    }

    /// <summary>The level whose reward can be claimed, by a player about to play the given level.</summary>
    public int? GetUnclaimedRewardLevel(int level, int claimedLevel) =>
        Rewards?.NextAfter(claimedLevel) is { } next && next.Level < level ? next.Level : null;

    public int CountUnclaimedRewards(ChronicleProgress progress)
    {
        var count = 0;
        for (
            var claimed = progress.ClaimedLevel;
            GetUnclaimedRewardLevel(progress.NextLevel, claimed) is { } level;
            claimed = level
        )
            count++;
        return count;
    }

    /// <summary>The next reward, once it is claimable or winning the given level would earn it.</summary>
    public BundleVisual? GetDisplayRewardForLevel(int level, int claimedLevel, IBundleService bundleService) =>
        Rewards?.NextAfter(claimedLevel) is { } next && next.Level <= level
            ? next.Reward.GetBundleVisual(bundleService)
            : null;

    int RestoredLives(DateTime[] strikes)
    {
        if (!Lives.LifeRefresh || Lives.RefreshRate <= 0 || StartTime is not { } start)
            return 0;

        var steps = StepsUntil(start, RefreshEnd < Time.UtcNow ? RefreshEnd.Value : Time.UtcNow);
        return Lives.RefreshType switch
        {
            RefreshType.Serial => RestoredOneAStep(strikes, start, steps),
            RefreshType.Parallel => strikes.Count(strike => strike < StepTime(start, steps)),
            _ => 0,
        };
    }

    int RestoredOneAStep(DateTime[] strikes, DateTime start, long steps)
    {
        var restored = 0;
        for (long step = 1; step <= steps && restored < strikes.Length; step++)
        {
            if (strikes[restored] < StepTime(start, step))
                restored++;
        }

        return restored;
    }

    long StepsUntil(DateTime start, DateTime time) => (long)(time - start).TotalSeconds / Lives.RefreshRate;

    DateTime StepTime(DateTime start, long step) => start.AddSeconds(step * Lives.RefreshRate);
}
