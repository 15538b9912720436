using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Data;

/// <summary>What the game remembers on this device. A member that a file lacks keeps the value it has here.</summary>
public sealed class LocalGameData
{
    /// <summary>The credential of the device login. It must never be logged.</summary>
    public string? DeviceId { get; set; }

    /// <summary>The next start lets the player choose how to log in.</summary>
    public bool ManualLogin { get; set; }

    public float MusicVolume { get; set; } = 0.7f;
    public bool MusicEnabled { get; set; } = true;
    public float SfxVolume { get; set; } = 0.7f;
    public bool SfxEnabled { get; set; } = true;
    public float MasterVolume { get; set; } = 1;
    public int PlatformLoginsShown { get; set; }
    public string? Cluster { get; set; }
    public string? Locale { get; set; }
    public List<string> SeenSeasonPopups { get; set; } = [];

    [JsonProperty("fpsLimit")]
    public FpsLimit FpsLimit { get; set; }

    /// <summary>-1 until one is chosen.</summary>
    public int QualityPreset { get; set; } = -1;
    public bool? HapticsEnabled { get; set; }

    [JsonConverter(typeof(EnumKeyedMapConverter<ResolutionScale, float>))]
    public Dictionary<ResolutionScale, float>? ResolutionScales { get; set; } = [];

    [JsonProperty("ResolutionMultiplier")]
    public ResolutionScale? ResolutionScale { get; set; }
    public ScreenResolution? PcResolution { get; set; }
    public bool VsyncOn { get; set; }
    public string? AppleSignInUserId { get; set; }

    /// <summary>Read from old files so that it can move to the secure store; never written.</summary>
    public string? AppleSignInUserToken { get; set; }

    [JsonConverter(typeof(EnumKeyedMapConverter<CosmeticType, List<string>>))]
    public Dictionary<CosmeticType, List<string>> NewCosmetics { get; set; } = [];
    public Dictionary<string, int> LastCollectionLevelSeenForUserId { get; set; } = [];
    public bool? FtueEnabled { get; set; } = true;
    public bool? SeasonTransitionEnabled { get; set; } = true;
    public bool? FirstOpenTriggered { get; set; } = false;

    /// <summary>How often each attribution event has been sent.</summary>
    public Dictionary<string, int> UaEventSends { get; set; } = [];
    public DeviceScore? DeviceScore { get; set; } = new();
    public DefaultSettings? DefaultSettings { get; set; }

    /// <summary>The last tutorial step reported to attribution.</summary>
    public decimal? UaFtueStep { get; set; }

    /// <summary>Found by name by the JSON writer.</summary>
    public bool ShouldSerializeAppleSignInUserToken() => false;
}
