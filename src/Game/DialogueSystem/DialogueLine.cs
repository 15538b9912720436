using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.DialogueSystem;

/// <summary>One line that a speaker says.</summary>
public sealed class DialogueLine
{
    [JsonProperty("id")]
    public string? Id { get; set; }

    [JsonProperty("speaker_id")]
    public string? SpeakerId { get; set; }

    [JsonProperty("speech_audio")]
    public SpeechAudio? SpeechAudio { get; set; }

    /// <summary>The key of the text in the server's strings.</summary>
    [JsonProperty("content_loc_string")]
    public string? ContentLocString { get; set; }

    /// <summary>The bubble hides as soon as its hold ends.</summary>
    [JsonProperty("auto_dismiss")]
    public bool AutoDismiss { get; set; }

    /// <summary>Seconds to hold the text; 0 or less works it out from the word count.</summary>
    [JsonProperty("custom_display_duration")]
    public float CustomDisplayDuration { get; set; }

    [JsonProperty("is_skippable")]
    public bool IsSkippable { get; set; }
}
