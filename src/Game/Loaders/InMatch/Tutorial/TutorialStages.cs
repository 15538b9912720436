using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The stages of a tutorial match: which one is open, what it holds back, and what completes it.</summary>
public sealed class TutorialStages(string? matchId, bool isLesson)
{
    readonly BehaviorSubject<IReadOnlyList<CharacterRef>> inspectedCards = new([]);

    [Inject]
    IFtueService ftueService = null!;

    public string? MatchId => matchId;

    /// <summary>The player came here to learn, and plays for nothing.</summary>
    public bool IsLesson => isLesson;

    public FtueMatch? Match { get; private set; }

    /// <summary>The cards that the player has read while a stage asks for it.</summary>
    public IObservable<IReadOnlyList<CharacterRef>> InspectedCards => inspectedCards;

    bool IsTutorial => !string.IsNullOrEmpty(matchId);

    public void Load()
    {
        if (!IsTutorial)
            return;

        ftueService.LoadedFtueMatch(matchId);
        Match = ftueService.GetFtueMatch(matchId);
    }

    /// <summary>
    /// Goes on with the first stage that a player who returns has yet to answer. They have had the rounds before, and what
    /// led up to the last of the cards that they had placed in this one.
    /// </summary>
    public void Resume(IReadOnlyList<GameState> states)
    {
        var present = states[^1];
        var past =
            states
                .LastOrDefault(state => state.RoundNumber >= 0 && state.RoundNumber < present.RoundNumber)
                ?.FtueStage.Count
            ?? 0;
        var placed = present.FtueStage.FindLastIndex(stage => IsPlaced(stage, present.CurrentActions ?? []));
        if (Math.Max(past, placed + 1) is > 0 and var answered)
            ftueService.SkipMatchStages(present.FtueStage.Take(answered));
    }

    public FtueStage? FirstOpen(GameState? state) => ftueService.FirstOpenStage(state?.FtueStage ?? []);

    public void Complete(FtueStage stage) => ftueService.CompleteMatchStage(matchId, stage);

    /// <summary>Whether the player has something else to do before ending the turn.</summary>
    public bool HoldsTurn(GameState state, FtueStage? stage) =>
        state.FtueStage is [.., var last]
        && stage is not { ForceEndTurn: true }
        && !ftueService.CheckCompletedStage(last.StageId);

    public void OnTurnTaken(GameState state, FtueStage? stage)
    {
        if (!IsTutorial)
            return;

        if (stage is { ForceEndTurn: true })
            Complete(stage);
        ftueService.TrackFtueMatchStageWithMatchId(matchId, $"end_round_{state.RoundNumber + 1}");
    }

    public static bool HasForcedPlacement(FtueStage stage, IEnumerable<SingleAction> actions) =>
        ForcedActions(stage, actions).Any(action => stage.ForcedPositions.Contains(action.SlotId ?? ""));

    public void CheckCardPlacement(FtueStage stage, IEnumerable<SingleAction> actions)
    {
        if (IsPlaced(stage, actions) && !ftueService.CheckCompletedStage(stage.StageId))
            Complete(stage);
    }

    public void CheckCardInspection(FtueStage? stage, CharacterRef card, bool opened)
    {
        if (stage is not { ForceCardInspection: true })
        {
            if (inspectedCards.Value.Count > 0)
                inspectedCards.OnNext([]);
            return;
        }

        inspectedCards.OnNext([.. inspectedCards.Value.Union([card])]);
        List<CharacterRef> targets = [.. stage.ForcedCards.Append(stage.ForcedCard).OfType<CharacterRef>()];
        if (!targets.Contains(card))
            return;

        var trackingId =
            string.IsNullOrEmpty(stage.TrackingId) ? null
            : opened ? $"tap_{stage.TrackingId}"
            : $"fullscreen_{stage.TrackingId}_closed";
        if (targets.All(inspectedCards.Value.Contains) && (stage.CompleteOnInspection || !opened))
            ftueService.CompleteMatchStage(matchId, stage.StageId, trackingId);
        else if (opened)
            ftueService.TrackFtueMatchStageWithMatchId(matchId, trackingId);
    }

    static bool IsPlaced(FtueStage stage, IEnumerable<SingleAction> actions) =>
        stage.ForceCardPlacement
        && ForcedActions(stage, actions).LastOrDefault() is { SlotId: { } slotId }
        && (stage.ForcedPositions.Count == 0 || stage.ForcedPositions.Contains(slotId));

    static IEnumerable<SingleAction> ForcedActions(FtueStage stage, IEnumerable<SingleAction> actions) =>
        actions.Where(action => action.PlaceCardIndex is { } card && (stage.ForcedCard?.Card ?? card) == card);
}
