/*
 * Builds the event payload of a measurement from the caller's elapsed time, the performance
 * averages and the settings. GetActionString gives the action's name, which subclasses override to
 * add details such as a scene or round.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Metrics;

public partial class Metric
{
    const float UnknownBatteryLevel = -1;

    /// <summary>The measurement with the state of the device. It reads, and so resets, the performance averages.</summary>
    public Dictionary<string, object?> ConvertToAnalyticEvent(
        long elapsedMilliseconds,
        IPerformanceService performance,
        ISettingsService settings
    )
    {
        // Read once for two entries, since reading resets the average. The shift divides by
        // 1,048,576 and drops the remainder: 1,610,612,736 bytes give 1536, which is 0.1875 of a
        // device with 8192 MB.
        var megabytes = performance.GetAverageMemoryUsage() >> 20;
        // Processor time is divided by the core count and 1000, so 16 ms on 8 cores gives 0.002.
        return new()
        {
            ["action"] = GetActionString(),
            ["action_length_ms"] = elapsedMilliseconds,
            ["performance_usage_cpu"] = (float)(performance.GetAverageCpuTime() / (Device.ProcessorCount * 1000)),
            ["performance_usage_ram"] = (float)megabytes / Device.MemoryMegabytes,
            ["performance_usage_ram_flat"] = megabytes,
            ["performance_actual_fps"] = performance.GetAverageFps(),
            ["settings_graphics_fps"] = settings.FpsLimit.Value.ToValue(),
            ["settings_graphics_quality"] =
                QualitySettings.Names.ElementAtOrDefault(settings.QualityPreset.Value) ?? "auto",
            ["connection_is_wifi"] = Reachability.Current != NetworkReachability.ReachableViaCarrierDataNetwork,
            ["server_socket_rpc_latency"] = performance.GetAverageSocketRpcLatency(),
            ["battery_level"] = UnknownBatteryLevel,
            ["battery_status"] = "unknown",
            ["settings_resolution_scale"] =
                settings.ResolutionScale.Value?.ToValue(settings.ResolutionScales.Value)
                ?? ResolutionScaleConverter.NoFactor,
        };
    }
}
