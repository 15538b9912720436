using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>The manifest that a cluster publishes: every live asset by file name.</summary>
public sealed record AssetList([property: JsonProperty("FileEntries")] Dictionary<string, AssetEntry>? Files);

/// <summary>What the cluster's manifest says about one file.</summary>
/// <param name="ETag">The entity tag of the current version. If empty, any version will do.</param>
/// <param name="RequiredStage">The <see cref="GameStage"/> from which the file is required; negative for never.</param>
/// <param name="Size">The length in bytes; 0 if unknown.</param>
/// <param name="StaleTime">Seconds after which a copy that nobody asks for is deleted; 0 for never.</param>
/// <param name="BackgroundPriority">Higher is fetched sooner; negative is fetched only on demand.</param>
public readonly record struct AssetEntry(
    [property: JsonProperty("Etag")] string? ETag,
    int RequiredStage,
    int Size,
    int StaleTime,
    int BackgroundPriority
);
