using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>What a navigation asks of the loading screen. The navigator writes the tip and progress into it.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class LoadingScreenOptions
{
    public LocalisedString? LoadingText { get; set; }
    public LocalisedString? LoadingTip { get; set; }

    [JsonProperty]
    public bool ShowCancel { get; set; }
    public Action? OnCancelClicked { get; set; }

    /// <summary>Replaces the default background while the loading screen shows.</summary>
    public ITemplate<ISceneNode>? BackgroundTemplate { get; set; }

    [JsonProperty]
    public float? Progress { get; set; }

    /// <summary>Asks for the spinner while there is no progress.</summary>
    [JsonProperty]
    public bool ShowSpinner { get; set; }
}

/// <summary>A snapshot of <see cref="LoadingScreenOptions"/>.</summary>
public sealed class LoadingScreenModel(LoadingScreenOptions? options = null)
{
    public LocalisedString? LoadingString { get; init; } = options?.LoadingText;
    public LocalisedString? LoadingTip { get; init; } = options?.LoadingTip;
    public ITemplate<ISceneNode>? BackgroundTemplate { get; init; } = options?.BackgroundTemplate;
    public bool ShowCancel { get; init; } = options?.ShowCancel ?? false;
    public float? Progress { get; init; } = options?.Progress;
    public bool ShowSpinner { get; init; } = options?.ShowSpinner ?? false;
    public Action? OnCancelClicked { get; init; } = options?.OnCancelClicked;
}
