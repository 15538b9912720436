using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.DailyTasks;

/// <summary>One of the player's tasks, as the screens show it.</summary>
public sealed class Challenge
{
    bool isClaimKnown;

    public required string Id { get; init; }
    public string ChallengeDataId { get; init; } = "";

    /// <summary>A server localisation key; null when the definition is missing.</summary>
    public string? Description { get; init; }

    /// <summary>The route of the screen on which it is done. Without one that is the hub.</summary>
    public string? Url { get; init; }

    public string? LocationId { get; init; }
    public int Current { get; init; }
    public int Target { get; init; }
    public bool Claimed { get; set; }
    public BundleVisual BundleVisual { get; init; } = new();

    /// <summary>What its reward adds to the points of its event.</summary>
    public int Points =>
        BundleVisual.Items.Where(item => item.Type == "challenge_event_points").Sum(item => item.Count);

    /// <summary>Those of a claim of which the server has yet to hear.</summary>
    public int PointsAhead => Claimed && !isClaimKnown ? Points : 0;

    /// <summary>The task is complete. This stays true after the claim.</summary>
    public bool Claimable => Current >= Target;

    public bool AwaitsClaim => Claimable && !Claimed;

    public static Challenge From(string id, UserChallenge state, ChallengeData? definition) =>
        new()
        {
            Id = id,
            ChallengeDataId = state.ChallengeId,
            Description = definition?.Description,
            Url = definition?.Url,
            LocationId = state.LocationId,
            Current = state.Current,
            Target = state.Target,
            Claimed = state.Claimed,
            isClaimKnown = state.Claimed,
            BundleVisual = state.BundleVisual,
        };
}
