using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>The stages through which a tutorial step leads the player.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtueUiSequence
{
    public string? AnalyticsMajorStepName { get; set; }

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public FtueUiSequenceStage[] Stages { get; set; } = [];
}

/// <summary>One stage of a sequence: what is shown, and what completes it.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtueUiSequenceStage
{
    public string? Id { get; set; }
    public string? ButtonId { get; set; }
    public bool SaveProgress { get; set; }
    public FtuePopup? Popup { get; set; }

    /// <summary>What a reported condition must carry to complete the stage; without it, any report does.</summary>
    public Dictionary<string, string>? PassCondition { get; set; }
    public string? AnalyticsStepName { get; set; }

    /// <summary>Work for other services when the stage begins, such as "save_deck".</summary>
    public string[]? BackgroundActions { get; set; }

    [JsonProperty("delay_seconds")]
    public float Delay { get; set; }
    public string? HighlightId { get; set; }
    public bool AllowOtherInteractions { get; set; }

    /// <summary>Reaching this stage saves the step as completed.</summary>
    public bool CompletedAtThisPoint { get; set; }
    public GameStage SetGameState { get; set; }
    public FtueDarkening? Darkening { get; set; }
    public bool ShowPrompt { get; set; }

    [JsonProperty("force_ftue_button_active_state")]
    public bool ShouldShowCtas { get; set; }

    [JsonIgnore]
    public bool ShouldDarkenScreen => Darkening is { Enabled: true };

    [JsonIgnore]
    public bool ShouldShowPrompt => ShowPrompt || !ShouldDarkenScreen;
}

/// <summary>Darkens the screen during a stage, apart from some objects.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtueDarkening
{
    public bool Enabled { get; set; }
    public string[]? ObjectsToIgnore { get; set; }
}

/// <summary>The running tutorial step, and how far through its sequence the player is.</summary>
public sealed class FtueSequenceStatus(FtueStep ftueStep, FtueUiSequence? ftueUiSequence, int stageIndex = 0)
{
    public FtueStep FtueStep { get; } = ftueStep;
    public FtueUiSequence? FtueUiSequence { get; } = ftueUiSequence;
    public int StageIndex { get; set; } = stageIndex;
    public FtueUiSequenceStage? Stage => FtueUiSequence?.Stages.ElementAtOrDefault(StageIndex);
    public string? ButtonId => Stage?.ButtonId;

    /// <summary>Moves on, and tells whether that finished the sequence.</summary>
    public bool NextStage() => ++StageIndex >= (FtueUiSequence?.Stages.Length ?? 0);
}
