/*
 * Tells a control whether the tutorial's next stage concerns it, and after how long. The
 * constructors run a rule over the stages and keep two things: the ids of all of them in order,
 * and the relevant ones by id. A query takes the completed ids, finds the first stage that isn't
 * among them, and looks it up among the relevant. MakeActiveObservable turns that into a stream
 * that follows the completed list. An instance doesn't change once built, so None can be shared.
 */
using System.Collections.Immutable;
using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>The stages of a tutorial match that concern one control, and whether one of them is up next.</summary>
public sealed class FtueStagesModel
{
    /// <summary>
    /// Holds the irrelevant stages as well, because they hold up those after them: with a, b and c,
    /// of which a is completed and only c relevant, the next stage is b, so c has to wait.
    /// </summary>
    readonly string[] allFtueStages = [];
    readonly ImmutableDictionary<string, object> extraValues = [];
    readonly ImmutableDictionary<string, FtueStageValidity> relevantFtueStages = [];

    public FtueStagesModel() { }

    public FtueStagesModel(IReadOnlyList<FtueStage>? ftueStages, IsStageValid getStageValidity)
    {
        if (ftueStages is null or [])
            return;

        allFtueStages = [.. ftueStages.Select(stage => stage.StageId)];
        relevantFtueStages = Relevant(ftueStages, getStageValidity);
    }

    public FtueStagesModel(IReadOnlyList<FtueStage>? ftueStages, Func<FtueStage, bool> stageIsValid)
        : this(ftueStages, stage => new FtueStageValidity(stage, stageIsValid(stage))) { }

    public FtueStagesModel(
        IReadOnlyList<FtueStage>? ftueStages,
        Func<FtueStage, bool> stageIsValid,
        Func<FtueStage, object?> valueFunc
    )
        : this(ftueStages, stageIsValid)
    {
        foreach (var (id, validity) in relevantFtueStages)
        {
            // A stage without a value gets no entry but stays relevant, so
            // IsNextStageWithExtraValue can return true with a null value.
            if (valueFunc(validity.FtueStage) is { } value)
                extraValues = extraValues.SetItem(id, value);
        }
    }

    /// <summary>Narrows another model's relevant stages by a further rule.</summary>
    public FtueStagesModel(FtueStagesModel? template, IsStageValid getStageValidity)
    {
        if (template is null || template == None)
            return;

        // Takes the whole order over, so that a stage dropped by the narrower rule still holds up
        // later ones.
        allFtueStages = template.allFtueStages;
        relevantFtueStages = Relevant(
            template.relevantFtueStages.Values.Select(validity => validity.FtueStage),
            getStageValidity
        );
    }

    /// <summary>What every control has outside the tutorial.</summary>
    public static FtueStagesModel None { get; } = new();

    /// <summary>A control's rule for whether a stage concerns it.</summary>
    public delegate FtueStageValidity IsStageValid(FtueStage stage);

    public float GetDelayForStage(string id) => relevantFtueStages.GetValueOrDefault(id)?.Delay ?? 0;

    public bool TryGetFtueStageValidity(
        IEnumerable<string>? completed,
        [NotNullWhen(true)] out FtueStageValidity? validity
    )
    {
        validity = NextStage(completed) is { } id ? relevantFtueStages.GetValueOrDefault(id) : null;
        return validity is not null;
    }

    public bool IsNextStage(IEnumerable<string>? completed) => TryGetFtueStageValidity(completed, out _);

    public bool IsNextStageWithExtraValue(IEnumerable<string>? completed, out object? extraValue)
    {
        extraValue = null;
        if (NextStage(completed) is not { Length: > 0 } id)
            return false;

        extraValue = extraValues.GetValueOrDefault(id);
        return relevantFtueStages.ContainsKey(id);
    }

    /// <summary>
    /// Ignores the order, unlike IsNextStage: a relevant stage counts from the start until it is
    /// completed.
    /// </summary>
    public bool IsUpcomingStage(IEnumerable<string>? completed) =>
        relevantFtueStages.Keys.Except(completed ?? []).Any();

    /// <summary>True, after the stage's delay, while the next stage is relevant. A new list cancels a flag that still waits.</summary>
    public IObservable<bool> MakeActiveObservable(IObservable<IEnumerable<string>?>? completedStagesObservable) =>
        completedStagesObservable is null || allFtueStages is []
            ? Observable.Return(false)
            : completedStagesObservable.Select(ActiveFlag).Switch();

    /// <summary>
    /// With a delay of 2 nothing is sent for two seconds, so the subscriber's last flag stands
    /// until then; without a delay, or if the stage isn't relevant, the answer comes at once.
    /// </summary>
    IObservable<bool> ActiveFlag(IEnumerable<string>? completed) =>
        TryGetFtueStageValidity(completed, out var validity) && validity.Delay > 0
            ? Streams.Timer(TimeSpan.FromSeconds(validity.Delay)).Select(_ => true)
            : Observable.Return(validity is not null);

    string? NextStage(IEnumerable<string>? completed) =>
        Array.Find(allFtueStages, id => completed?.Contains(id) != true);

    static ImmutableDictionary<string, FtueStageValidity> Relevant(
        IEnumerable<FtueStage> stages,
        IsStageValid getStageValidity
    )
    {
        ImmutableDictionary<string, FtueStageValidity> relevant = [];
        foreach (var stage in stages)
        {
            // Keeps only valid stages, so being in the dictionary is what makes a stage relevant;
            // of two with one id the later wins.
            if (getStageValidity(stage) is { IsValid: true } validity)
                relevant = relevant.SetItem(stage.StageId, validity);
        }
        return relevant;
    }

    /// <summary>Whether a stage concerns a control, and how many seconds the control waits before it reacts.</summary>
    public sealed record FtueStageValidity(FtueStage FtueStage, bool IsValid, float Delay = 0);
}

/// <summary>The usual relevance rule: a stage concerns the controls that it highlights.</summary>
public static class FtueStagesModelExtensions
{
    /// <summary>
    /// Takes the shortest delay: 2 and 0.5 give 0.5. The cast to a nullable float makes Min return
    /// null for an empty sequence instead of throwing, so no highlights means not relevant.
    /// </summary>
    public static FtueStagesModel.FtueStageValidity MakeFtueStageValidityFromHighlights(
        this FtueStage ftueStage,
        IEnumerable<State.FtueHighlight>? highlights
    ) =>
        highlights?.Min(highlight => (float?)highlight.DelaySeconds) is { } delay
            ? new(ftueStage, true, delay)
            : new(ftueStage, false);
}
