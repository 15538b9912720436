using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>The steps of the tutorial, as live operations configures them.</summary>
public sealed class FtueConfig
{
    /// <summary>In the order in which they are considered.</summary>
    [JsonProperty("ftue_steps", NullValueHandling = NullValueHandling.Ignore)]
    public FtueStep[] Steps { get; set; } = [];

    /// <summary>The match that the settings screen replays.</summary>
    [JsonProperty("tutorial_match")]
    public string? TutorialMatch { get; set; }

    [JsonProperty("ua_steps")]
    public UAStep[]? UASteps { get; set; }
}

/// <summary>A milestone that is reported for attribution once a step is completed.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class UAStep
{
    public decimal Index { get; set; }
    public string? FtueStepId { get; set; }
}

/// <summary>One step of the tutorial: when it starts, and what it plays.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtueStep
{
    public string Id { get; set; } = "";

    /// <summary>All must pass for the step to start.</summary>
    public FtueStepRequirement[]? Requirements { get; set; }

    /// <summary>When all pass, the step is completed without being played.</summary>
    public FtueStepRequirement[]? CompleteWhen { get; set; }

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string[] RequiredSteps { get; set; } = [];

    [JsonProperty("ftue_match_id")]
    public string? Match { get; set; }

    [JsonProperty("ftue_ui_sequence_id")]
    public string? UiSequence { get; set; }

    /// <summary>The route patterns on which the step may start.</summary>
    public string[]? ValidNavigationUrls { get; set; }
    public FtueForceNavigation? FtueForceNavigation { get; set; }
    public string? FrontendTimelineSequence { get; set; }
}

/// <summary>Redirects the player from one route to another while a step is current.</summary>
public sealed class FtueForceNavigation
{
    [JsonProperty("from")]
    public string? FromPath { get; set; }

    [JsonProperty("to")]
    public string? ToPath { get; set; }
}

/// <summary>A test of one tutorial parameter, which <see cref="Type"/> names.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class FtueStepRequirement
{
    public string? Type { get; set; }
    public double NumberValue { get; set; }
    public string? StringValue { get; set; }
    public bool BooleanValue { get; set; }
    public bool Invert { get; set; }
}

/// <summary>The steps that the server lists as completed.</summary>
public sealed class UserFtueProgress
{
    [JsonProperty("steps_completed", NullValueHandling = NullValueHandling.Ignore)]
    public string[] StepsCompleted { get; set; } = [];
}

/// <summary>A place within a step, saved so that a restart resumes there.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class MidFtueSaveProgress
{
    public string? FtueStepId { get; set; }
    public int StageIndex { get; set; }

    /// <summary>The saved navigation history; none once the step is complete.</summary>
    public string? NavigationState { get; set; }
    public bool StepIsComplete { get; set; }
}

/// <summary>Tells the server that steps are completed.</summary>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy))]
public sealed class CompleteFtueStepsRequest
{
    public string[] StepIds { get; set; } = [];
}
