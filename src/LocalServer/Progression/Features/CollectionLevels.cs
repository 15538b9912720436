/*
 * Shows and pays a track of rewards, each unlocked at a score that grows as CardCollection.Raise
 * upgrades cards, with the claimed levels remembered by index.
 */
namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>The reward track that card upgrades advance.</summary>
public static class CollectionLevels
{
    /// <summary>Its name among the currencies, where an offer tells of it.</summary>
    public const string ScoreId = "COLLECTION_LEVEL";

    const int MaxScore = 1_000_000;

    public static void Register(Features features)
    {
        features.Query("get_collection_levels", View);
        features.Command<ClaimRequest>("claim_collection_reward", Claim);
        // The sum is made in long, so a huge amount cannot overflow before it is clamped. From
        // 999,990, an increase of 50 gives 1,000,000; a negative amount lowers the score, down to
        // 0 at least.
        features.Command<Increase>(
            "increase_collection_level",
            (player, increase) =>
                player.Profile.CollectionScore = (int)
                    Math.Clamp((long)player.Profile.CollectionScore + increase.Amount, 0, MaxScore)
        );
    }

    public static object View(Player player) =>
        new
        {
            Score = player.Profile.CollectionScore,
            LevelsClaimed = player.Profile.CollectionLevelsClaimed,
            CollectionLevelData = new
            {
                Levels = Catalogue.CollectionLevels.Select(level => new
                {
                    ScoreRequired = level.Amount,
                    Bundle = Catalogue.Bundles[level.BundleId],
                }),
            },
        };

    static void Claim(Player player, ClaimRequest request)
    {
        // LevelIndex counts from 0. A negative index or one past the end gives null and is
        // refused.
        var level =
            Catalogue.CollectionLevels.ElementAtOrDefault(request.LevelIndex)
            ?? throw Refusal.NotFound("Collection level not found.");
        if (player.Profile.CollectionScore < level.Amount)
            throw Refusal.NotNow("The collection level has not been reached.");

        // Add returns false for a level claimed before, so a repeated claim is answered with no
        // bundles rather than refused.
        player.PayClaim(
            player.Profile.CollectionLevelsClaimed.Add(request.LevelIndex) ? [level.BundleId] : [],
            new(request.Notify, request.MetricId)
        );
    }

    sealed record ClaimRequest(int LevelIndex, string? MetricId = null, bool Notify = false);

    sealed record Increase(int Amount);
}
