using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>
/// Runs the tutorial. Screens never decide its flow: they report conditions, set parameters and follow the
/// published status. Every stream replays its latest value.
/// </summary>
public interface IFtueService
{
    /// <summary>The highest attribution milestone reached.</summary>
    IObservable<decimal?> UaFtueStepCompleted { get; }

    /// <summary>The ids of the stages completed in the current tutorial match.</summary>
    IObservable<IReadOnlyList<string>> CompletedMatchStages { get; }
    IObservable<IReadOnlyDictionary<string, FtueMatch>?> FtueMatches { get; }
    IObservable<IReadOnlyDictionary<string, FtueUiSequence>?> FtueUiSequences { get; }

    /// <summary>Null while no step runs.</summary>
    IObservable<FtueSequenceStatus?> FtueSequenceStatus { get; }

    /// <summary>Also publishes when only the stage has changed.</summary>
    IObservable<FtueStep?> CurrentFtueStep { get; }
    IObservable<UserFtueProgress?> FtueProgress { get; }
    IObservable<bool> HideFtuePopups { get; }
    IObservable<string?> CurrentTimelineToPlay { get; }

    /// <summary>The deck sent with a request for a tutorial match.</summary>
    string? FtueCustomDeckId { get; set; }

    /// <summary>Reloads the configuration, the progress, the matches and the sequences.</summary>
    Task UpdateFtueData();

    /// <summary>Resumes a step that was saved half way, and tells whether there was one.</summary>
    Task<bool> CheckAndLoadProgress();
    FtueConfig? GetFtueConfig();
    UserFtueProgress? GetFtueProgress();
    FtueStep? GetFtueStep(string? stepId);

    FtueMatch? GetFtueMatch(string? matchId);
    FtueMatch? GetFtueMatchFromStepId(string? stepId);
    FtueMatch? GetFtueMatchFromStepId(string? stepId, out string? matchId);

    /// <summary>Whether the current step's match is due now.</summary>
    bool HasFtueMatch([NotNullWhen(true)] out string? stepId);

    /// <summary>Creates a step's match, and joins it unless the player ends the visit in which they asked for it.</summary>
    Task<OpponentInfo?> PlayFtueMatchFromStepId(string stepId, CancellationToken visit = default);

    /// <summary>The same for a tutorial match by its own id, unless it would end another match.</summary>
    Task<OpponentInfo?> PlayFtueMatch(string matchId, CancellationToken visit = default);

    /// <summary>Whether such a match is on its way to the player.</summary>
    IObservable<bool> IsMatchAwaited { get; }
    void LoadedFtueMatch(string? matchId);
    void ExitedFtueMatch(string? matchId);

    IReadOnlyList<string> GetCompletedFtueStages();
    bool CheckCompletedStage(string stageId);
    void CompleteMatchStage(string? matchId, string stageId, string? trackingId);
    void CompleteMatchStage(string? matchId, FtueStage stage);

    /// <summary>Counts stages as completed that the player was led through before an interruption.</summary>
    void SkipMatchStages(IEnumerable<FtueStage> stages);
    void ClearFtueStages();

    void TrackFtueMatchStageWithMatchId(string? matchId, string? trackingId);
    void SendFtueAnalytic(string? majorStepName, string? stepName);

    /// <summary>Reports something that happened, which completes the current stage if that waits for it.</summary>
    void RegisterPotentialStageConditionPassed(
        string conditionType,
        IReadOnlyDictionary<string, string>? arguments = null
    );

    /// <summary>Sets a value that step requirements read.</summary>
    void SetParameter(string key, int value);

    /// <inheritdoc cref="SetParameter(string, int)"/>
    void SetParameter(string key, string? value);

    /// <inheritdoc cref="SetParameter(string, int)"/>
    void SetParameter<T>(string key, T value);
    void RemoveParameter(string key);
    void UpdateLoadedNavigationUrl(Uri uri);

    /// <summary>Hides tutorial popups until the result is disposed.</summary>
    IDisposable CreateHideFtuePopupsDisposable();

    /// <summary>Announces that a timeline is in a loaded scene, until the result is disposed.</summary>
    IDisposable SetTimelineAvailable(string id);
    void CompleteTimeline(string id);
}
