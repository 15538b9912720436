namespace QuillmoorGames.Velk.Game.Analytics;

/// <summary>Sends analytics events through the game server, retrying those that fail.</summary>
public interface IAnalyticService
{
    /// <summary>Stamps the payload, which the service then owns, and ends after the first try. It never fails.</summary>
    Task SendAnalyticEvent(string eventName, Dictionary<string, object?> payload);

    Task SendShopFunnelAnalytic(
        string? action,
        string? itemId = null,
        string? purchaseType = null,
        string? transactionId = null,
        string? purchaseScreen = null,
        string? sequenceId = null
    );
}
