namespace QuillmoorGames.Velk.Game.Metrics;

/// <summary>Times what the player waits for, and reports each measurement as an analytics event.</summary>
public interface IMetricsService
{
    void StartTimer(Metric metric);

    /// <summary>Reports the metric, if its timer is running.</summary>
    void StopTimer(Metric? metric);

    void CancelTimer(Metric metric);

    void StartMatchmakingTimer(string? gameMode);

    void StopMatchmakingTimer();

    /// <summary>Times a claim until the reward notification that carries the metric's id arrives.</summary>
    void StartRedeemTimer(Metric? metric);

    void StartLoadingTimer(string? startLocation);

    void StopLoadingTimer(string? endLocation);

    /// <summary>Reports the time since the application started; only the first call counts.</summary>
    void StopFirstLoadTimer();
}
