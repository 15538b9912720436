using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Who speaks, and what they say, before the first pack is opened.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtueAfterMatch1Config
{
    /// <summary>Without one, the pack opens at once.</summary>
    public string? FullscreenCardId { get; set; }
    public int FullscreenCardLevel { get; set; }

    [JsonProperty("fullscreen_card_dialogue", NullValueHandling = NullValueHandling.Ignore)]
    public FtueSpeech[] FullscreenCardIdDialogueLines { get; set; } = [];
    public float DelayBeforeStart { get; set; }
}
