using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

// The tutorial's stages: what they point at, what they hold back, and what completes them.
public sealed partial class MatchLocationLoader
{
    [Inject]
    ISlotLocator slotLocator = null!;

    [Inject]
    IMiscAccountDataService miscAccountDataService = null!;

    readonly BehaviorSubject<IReadOnlyList<CharacterRef>> inspectedCards = new([]);

    bool HasFtueMatchId => !string.IsNullOrEmpty(ftueMatchId);

    FtueStage? FirstOpenStage(GameState? state) =>
        state?.FtueStage.Find(stage => !ftueService.CheckCompletedStage(stage.StageId));

    void CompleteStage(FtueStage stage) => ftueService.CompleteMatchStage(ftueMatchId, stage);

    /// <summary>Holds the loop for a stage's cut-scene or forced stake. False when that took the player out of the match.</summary>
    async Task<bool> PassFtueStage(GameModel game, CancellationToken token)
    {
        if (FirstOpenStage(game.State) is not { } stage)
            return true;

        if (stage.SequenceId is [_, ..] id)
        {
            if (
                !miscAccountDataService.HasPlayedTimeline(id)
                && afterMatchTimelineSequences.Find(sequence => sequence.Id == id) is { } cutScene
            )
            {
                await cutScene.PlayAsync();
                await LeaveGame(game, postExitAnalytic: false);
                Stop();
                return false;
            }

            CompleteStage(stage);
        }

        // The stage may have opened while the last state was shown, and then the next one still has to say so.
        if (stage.ForceStake && !CanTakeState)
        {
            // A player who has staked before being asked has no button left to press.
            await Wait.Until(() => staked, token);
            CompleteStage(stage);
        }
        return true;
    }

    void AddFtuePrompts(MatchScreenModel screen, GameState state, FtueStage? stage)
    {
        var endTurn = screen.PhaseControlsModel.EndTurnButtonModel;
        endTurn.ShowPrompt |= isFtue && state.EndState is not null;
        if (stage is null)
            return;

        if (stage.DelayBlood > 0)
            screen.PlayerBloodModel.DelayBloodGain = stage.DelayBlood;

        var popup = screen.FtuePopupControllerModel;
        popup.OnPopupClosed = RefreshState;
        popup.PromptDelay = stage.DelayPromptSeconds;
        endTurn.PromptDelay = stage.DelayPromptSeconds;
        screen.LocationNameplateModel.PromptDelay = stage.DelayPromptSeconds;
        screen.StakeButtonModel.PromptDelay = stage.DelayPromptSeconds;

        if (stage.ForceCardPlacement)
            PromptPlacement(popup, stage, screen.PlayerHandModel.PlayedCards);
        else if (stage.ForceCardInspection)
            popup.TappingCharacter = stage.ForcedCard;
        else if (stage.LocationInspection)
        {
            screen.LocationNameplateModel.ShowPrompt = true;
            screen.BoardRevealModel.OnLocationDescriptionClosed = () =>
            {
                CompleteStage(stage);
                RefreshState();
            };
        }
        else if (stage.ForceStake)
        {
            screen.StakeButtonModel.ShowPrompt = true;
            screen.StakeButtonModel.OnPressed += () => CompleteStage(stage);
        }
    }

    void PromptPlacement(FtuePopupControllerModel popup, FtueStage stage, Dictionary<int, string?> played)
    {
        var isDone = stage.ForcedCard is { } forced ? played.ContainsKey(forced.Card) : played.Count > 0;
        if (isDone || stage.ForcedPositions.Count == 0)
            return;

        popup.DraggingCharacter = stage.ForcedCard;
        if (stage.ForcedPositions is [var only])
            popup.DraggingSlotId = only;
        else
            popup.DraggingTransform = CalculateFtueDragPosition(stage);
    }

    Vector3 CalculateFtueDragPosition(FtueStage stage) =>
        stage.ForcedPositions.Aggregate(
            Vector3.Zero,
            (sum, slotId) => sum + (slotLocator.GetSlot(slotId)?.GetCardTransform().Position ?? Vector3.Zero)
        ) / stage.ForcedPositions.Count;

    bool FtueHoldsTurn(GameState state, FtueStage? stage) =>
        state.FtueStage is [.., var last]
        && stage is not { ForceEndTurn: true }
        && !ftueService.CheckCompletedStage(last.StageId);

    bool HasForcedPlacement(FtueStage stage) =>
        ForcedActions(stage).Any(action => stage.ForcedPositions.Contains(action.SlotId ?? ""));

    IEnumerable<SingleAction> ForcedActions(FtueStage stage) =>
        Actions.Where(action => action.PlaceCardIndex is { } card && (stage.ForcedCard?.Card ?? card) == card);

    void CheckFtueCardPlacement(FtueStage stage)
    {
        if (
            ForcedActions(stage).LastOrDefault() is { SlotId: { } slotId }
            && (stage.ForcedPositions.Count == 0 || stage.ForcedPositions.Contains(slotId))
            && !ftueService.CheckCompletedStage(stage.StageId)
        )
            CompleteStage(stage);
    }

    void TrackFtueTurn(GameState state, FtueStage? stage)
    {
        if (!HasFtueMatchId)
            return;

        if (stage is { ForceEndTurn: true })
            CompleteStage(stage);
        ftueService.TrackFtueMatchStageWithMatchId(ftueMatchId, $"end_round_{state.RoundNumber + 1}");
    }

    void CheckFtueCardInspection(CharacterRef card, bool opened)
    {
        if (FirstOpenStage(currentState) is not { ForceCardInspection: true } stage)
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
            ftueService.CompleteMatchStage(ftueMatchId, stage.StageId, trackingId);
        else if (opened)
            ftueService.TrackFtueMatchStageWithMatchId(ftueMatchId, trackingId);
    }
}
