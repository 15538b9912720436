using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Metrics;

namespace QuillmoorGames.Velk.Game.Analytics;

/// <summary>Binds what the game reports about itself to its own server.</summary>
public sealed class AnalyticsInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<AnalyticService>();
        bindings.Single<MetricsService>();
        bindings.Single<PerformanceService>();
        bindings.Single<FirstBootService>();
    }
}
