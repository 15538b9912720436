/*
 * Starts tutorial matches on the server, joins them and records which of their stages are
 * completed. Both play methods run CreateMatch and then Join, one naming a step and the other a
 * match; the second also publishes that it is waiting, through awaitingVisit. Completed stages go
 * out through completedMatchStages, and analytics take their major step from the matches table.
 * Until that table has loaded, GetFtueMatch finds nothing and returns null.
 */
using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Ftue;

public sealed partial class FtueService
{
    /// <summary>
    /// Replaced by a new list at each change, never altered in place, so a list that a subscriber
    /// holds stays as it was.
    /// </summary>
    readonly BehaviorSubject<IReadOnlyList<string>> completedMatchStages = new([]);

    /// <summary>The visit on which the player waits for a match that they have asked to repeat.</summary>
    readonly ReactiveProperty<CancellationToken?> awaitingVisit = new();

    public IObservable<bool> IsMatchAwaited => awaitingVisit.Select(visit => visit is not null);
    public IObservable<IReadOnlyList<string>> CompletedMatchStages => completedMatchStages;
    public string? FtueCustomDeckId { get; set; }

    public FtueMatch? GetFtueMatch(string? matchId) =>
        string.IsNullOrEmpty(matchId) ? null : matches.Value?.GetValueOrDefault(matchId);

    public FtueMatch? GetFtueMatchFromStepId(string? stepId) => GetFtueMatchFromStepId(stepId, out _);

    /// <summary>
    /// matchId is filled from the step even when the table has no such match and the result is
    /// null.
    /// </summary>
    public FtueMatch? GetFtueMatchFromStepId(string? stepId, out string? matchId) =>
        GetFtueMatch(matchId = GetFtueStep(stepId)?.Match);

    /// <summary>
    /// stepId can hold an id although the result is false: that is the case where the step has a
    /// match but its timeline has not been played.
    /// </summary>
    public bool HasFtueMatch([NotNullWhen(true)] out string? stepId)
    {
        var step = status.Value?.FtueStep;
        stepId = GetFtueMatch(step?.Match) is null ? null : step?.Id;

        // The step's cut-scene comes first.
        return stepId is not null && DueTimeline(step) is null;
    }

    public async Task<OpponentInfo?> PlayFtueMatchFromStepId(string stepId, CancellationToken visit = default)
    {
        if (string.IsNullOrEmpty(GetFtueStep(stepId)?.Match))
            throw new MatchNotFound("ftue step does not have a ftue match id");

        var match = await CreateMatch(new() { FtueStepId = stepId, DeckId = FtueCustomDeckId });
        // Cleared only once the server has made the match, so a failed creation keeps the old
        // stages, and before joining, so that none of them count in the new match.
        ClearFtueStages();
        try
        {
            return await Join(match, visit);
        }
        catch (OperationCanceledException) when (visit.IsCancellationRequested)
        {
            // The tutorial itself leads back into its lesson.
            Connection.NoteStanding(UserMatchStates.NotInMatch);
            throw;
        }
    }

    public async Task<OpponentInfo?> PlayFtueMatch(string matchId, CancellationToken visit = default)
    {
        awaitingVisit.Value = visit;
        // Takes the waiting state down as soon as the visit is cancelled, without waiting for the
        // server calls below to return.
        await using var departure = visit.Register(StopWaiting);
        try
        {
            // A new match ends any other of the player's.
            var hasAnother = await Connection.HasMatchToRejoin();
            // Checked first, so that a visit which has ended is reported as cancelled and not as
            // AlreadyInMatch.
            visit.ThrowIfCancellationRequested();
            if (hasAnother)
                throw new AlreadyInMatch();

            var match = await CreateMatch(new() { FtueMatchId = matchId, DeckId = FtueCustomDeckId });
            visit.ThrowIfCancellationRequested();
            return await Join(match, visit);
        }
        finally
        {
            StopWaiting();
        }

        void StopWaiting()
        {
            // A later call may have put its own visit here, and the end of this one must not clear
            // it.
            if (awaitingVisit.Value == visit)
                awaitingVisit.Value = null;
        }
    }

    public IReadOnlyList<string> GetCompletedFtueStages() => completedMatchStages.Value;

    public bool CheckCompletedStage(string stageId) => completedMatchStages.Value.Contains(stageId);

    public void ClearFtueStages() => completedMatchStages.OnNext([]);

    public void CompleteMatchStage(string? matchId, FtueStage stage)
    {
        if (stage.DismissSpeechOnCompletion)
            BaseDialogueSystem.GlobalDismiss();
        CompleteMatchStage(matchId, stage.StageId, stage.TrackingId);
    }

    public void CompleteMatchStage(string? matchId, string stageId, string? trackingId)
    {
        // Completing a stage twice publishes nothing and sends no second event.
        if (CheckCompletedStage(stageId))
            return;

        UpdateUaFtueCompleted();
        completedMatchStages.OnNext([.. completedMatchStages.Value, stageId]);
        TrackFtueMatchStageWithMatchId(matchId, trackingId);
    }

    /// <summary>
    /// Union keeps the order and drops duplicates: [a, b] with b and c skipped becomes [a, b, c].
    /// Skipped stages send no analytics.
    /// </summary>
    public void SkipMatchStages(IEnumerable<FtueStage> stages) =>
        completedMatchStages.OnNext([.. completedMatchStages.Value.Union(stages.Select(stage => stage.StageId))]);

    public void TrackFtueMatchStageWithMatchId(string? matchId, string? trackingId)
    {
        if (string.IsNullOrEmpty(trackingId))
            return;

        UpdateUaFtueCompleted();
        SendMatchAnalytic(matchId, _ => trackingId);
    }

    /// <summary>
    /// A match whose major step is "m1" is reported as "loaded_m1".
    /// </summary>
    public void LoadedFtueMatch(string? matchId) => SendMatchAnalytic(matchId, major => $"loaded_{major}");

    public void ExitedFtueMatch(string? matchId) => SendMatchAnalytic(matchId, major => $"exited_{major}");

    /// <summary>Null when the script is missing or cannot be read.</summary>
    public async Task<FtueIntro?> GetFtueIntro(string introId)
    {
        try
        {
            return await Connection.GetStorageObject<FtueIntro>("ftue_intro", introId, isUser: false);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            return null;
        }
    }

    /// <summary>
    /// An empty reply becomes MatchNotFound, so callers always have a response to join with.
    /// </summary>
    async Task<PlayFtueResponse> CreateMatch(PlayFtueMatchRequest request) =>
        WireJson.Read<PlayFtueResponse>(await Connection.Call("play_ftue_match", request).ConvertExceptions())
        ?? throw new MatchNotFound("there was an error creating the ftue match");

    /// <summary>
    /// The opponent comes from the reply that created the match; joining adds nothing to it.
    /// </summary>
    async Task<OpponentInfo?> Join(PlayFtueResponse match, CancellationToken visit)
    {
        await Connection.JoinMatchWithId(match.MatchId, visit).ConvertExceptions();
        return match.OpponentInfo;
    }

    void SendMatchAnalytic(string? matchId, Func<string?, string> stepName)
    {
        if (GetFtueMatch(matchId) is { } match)
            SendFtueAnalytic(match.AnalyticsMajorStep, stepName(match.AnalyticsMajorStep));
        else
            GameLogger.Error($"Failed to send match analytic because {matchId} could not be found in ftue matches");
    }
}
