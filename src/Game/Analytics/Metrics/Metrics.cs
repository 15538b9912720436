using System.Runtime.Serialization;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Metrics;

/// <summary>The kinds of action that are timed.</summary>
public enum MetricType
{
    [EnumMember(Value = "first_load")]
    FirstLoad,

    [EnumMember(Value = "log_in")]
    LogIn,

    [EnumMember(Value = "upgrade_card")]
    UpgradeCard,

    [EnumMember(Value = "matchmaking")]
    Matchmaking,

    [EnumMember(Value = "leave_game")]
    LeaveGame,

    [EnumMember(Value = "claim_reward")]
    ClaimReward,

    [EnumMember(Value = "shop_purchase")]
    PurchaseShopItem,

    [EnumMember(Value = "load_scene")]
    LoadingScene,

    [EnumMember(Value = "round_completed")]
    RoundCompleted,
}

/// <summary>One measurement. Metrics with the same id share a timer.</summary>
public partial class Metric(MetricType type)
{
    public MetricType Type => type;

    public string Id { get; init; } = Guid.NewGuid().ToString();

    /// <summary>What the analytics event calls the action.</summary>
    public virtual string GetActionString() => type.GetEnumMemberValue();

    public override string ToString() => type.ToString();
}

/// <summary>The time from one screen to the next.</summary>
public sealed class LoadingMetric(string? startScene) : Metric(MetricType.LoadingScene)
{
    public string? StartScene => startScene;
    public string? EndScene { get; private set; }

    public void SetEndScene(string? endScene) => EndScene = endScene;

    public override string GetActionString() => $"loaded_scene_{StartScene}_to_{EndScene}";

    public override string ToString() => $"{Type} {StartScene} to {EndScene}";
}

/// <summary>The time to buy a shop item.</summary>
public sealed class PurchaseMetric : Metric
{
    public PurchaseMetric(string itemId, string? purchaseType)
        : base(MetricType.PurchaseShopItem) => (Id, PurchaseType) = (itemId, purchaseType);

    public string? PurchaseType { get; }

    public override string GetActionString() => $"shop_purchase_{PurchaseType}";
}

/// <summary>The time to claim a reward.</summary>
public sealed class RewardMetric : Metric
{
    public RewardMetric(string rewardId, string? rewardLocation)
        : base(MetricType.ClaimReward) => (Id, RewardLocation) = (rewardId, rewardLocation);

    public string? RewardLocation { get; }

    public override string GetActionString() => $"claim_{RewardLocation}_reward";
}

/// <summary>The time to find a match.</summary>
public sealed class MatchmakingMetric(string? gameMode) : Metric(MetricType.Matchmaking)
{
    public string? GameMode => gameMode;

    public override string GetActionString() => $"{GameMode}_matchmaking";
}

/// <summary>The length of a round.</summary>
public sealed class RoundCompletedMetric(int roundNumber) : Metric(MetricType.RoundCompleted)
{
    public int RoundNumber => roundNumber;

    public override string GetActionString() => $"round_{RoundNumber}_completed";
}
