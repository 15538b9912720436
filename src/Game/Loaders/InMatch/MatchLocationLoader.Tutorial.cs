/*
 * Runs the tutorial's side of a match around the first open stage that stages reports for a state.
 * PassFtueStage can hold its caller for a cut-scene or a stake, and its result says whether the
 * match goes on. AddFtuePrompts writes the stage's hints and callbacks into a screen model, and
 * those callbacks complete the stage or queue the state again through RefreshState.
 */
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

    /// <summary>Holds the loop for a stage's cut-scene or forced stake. False when that took the player out of the match.</summary>
    async Task<bool> PassFtueStage(GameModel game, CancellationToken token)
    {
        if (stages.FirstOpen(game.State) is not { } stage)
            return true;

        // The pattern needs at least one character, so a null or empty id skips the cut-scene.
        if (stage.SequenceId is [_, ..] id)
        {
            // When the sequence has been played, or none in the list has this id, the stage is
            // completed below and the match goes on.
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

            stages.Complete(stage);
        }

        // The stage may have opened while the last state was shown, and then the next one still has to say so.
        if (stage.ForceStake && !CanTakeState)
        {
            // A player who has staked before being asked has no button left to press.
            await Wait.Until(() => staked, token);
            stages.Complete(stage);
        }
        return true;
    }

    void AddFtuePrompts(MatchScreenModel screen, GameState state, FtueStage? stage)
    {
        var endTurn = screen.PhaseControlsModel.EndTurnButtonModel;
        // The OR keeps a prompt that is already set. It stands before the null check because the
        // match's end needs it even with no stage open.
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

        // Only the first kind that matches gets its prompt, so a stage that forces both placement
        // and stake prompts for placement alone.
        if (stage.ForceCardPlacement)
            PromptPlacement(popup, stage, screen.PlayerHandModel.PlayedCards);
        else if (stage.ForceCardInspection)
            popup.TappingCharacter = stage.ForcedCard;
        else if (stage.LocationInspection)
        {
            screen.LocationNameplateModel.ShowPrompt = true;
            screen.BoardRevealModel.OnLocationDescriptionClosed = () =>
            {
                stages.Complete(stage);
                // Queues the displayed state again with only the player's picks, after the stage
                // is completed.
                RefreshState();
            };
        }
        else if (stage.ForceStake)
        {
            screen.StakeButtonModel.ShowPrompt = true;
            screen.StakeButtonModel.OnPressed += () => stages.Complete(stage);
        }
    }

    void PromptPlacement(FtuePopupControllerModel popup, FtueStage stage, Dictionary<int, string?> played)
    {
        // With a forced card only that card counts: if card 7 is forced and card 3 is played, the
        // prompt stays. Without one, any played card will do.
        var isDone = stage.ForcedCard is { } forced ? played.ContainsKey(forced.Card) : played.Count > 0;
        if (isDone || stage.ForcedPositions.Count == 0)
            return;

        popup.DraggingCharacter = stage.ForcedCard;
        if (stage.ForcedPositions is [var only])
            popup.DraggingSlotId = only;
        else
            popup.DraggingTransform = CalculateFtueDragPosition(stage);
    }

    /// <summary>
    /// Averages the slots' positions: x of 2 and 6 gives 4. The caller has ruled out an empty list,
    /// which would divide by zero.
    /// </summary>
    Vector3 CalculateFtueDragPosition(FtueStage stage) =>
        stage.ForcedPositions.Aggregate(
            Vector3.Zero,
            (sum, slotId) => sum + (slotLocator.GetSlot(slotId)?.GetCardTransform().Position ?? Vector3.Zero)
        ) / stage.ForcedPositions.Count;
}
