/*
 * Turns the stage it is given into prompts on the screen's models: the delays first, then the
 * prompt for the first demand that matches, with a forced placement ahead of the others. Closing
 * the popup or the location description shows the state again. Without a stage, only the end-turn
 * button can be prompted.
 */
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Points at what the tutorial's open stage asks for.</summary>
public sealed class TutorialPrompts(TutorialStages stages, MatchStateQueue states) : IMatchControl
{
    [Inject]
    ISlotLocator slotLocator = null!;

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        var endTurn = screen.PhaseControlsModel.EndTurnButtonModel;
        // Comes before the stage check, since a finished lesson prompts the button with or without
        // an open stage.
        endTurn.ShowPrompt |= stages.IsLesson && game.State.EndState is not null;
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
                // The stage is completed before the refresh, so that the state is shown again with
                // this one already answered.
                stages.Complete(stage);
                RefreshState();
            };
        }
        else if (stage.ForceStake)
            screen.StakeButtonModel.ShowPrompt = true;
    }

    /// <summary>Shows the state again, keeping of the player's input only what has been picked.</summary>
    void RefreshState() => states.Show(states.Input.PicksOnly());

    void PromptPlacement(FtuePopupControllerModel popup, FtueStage stage, Dictionary<int, string?> played)
    {
        // A forced card has to be played itself; without one, any played card will do.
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
    /// The caller has dealt with zero and one position, so the division is by two or more. Slots at
    /// x 2 and 6 give 4, the midpoint.
    /// </summary>
    Vector3 CalculateFtueDragPosition(FtueStage stage) =>
        stage.ForcedPositions.Aggregate(
            Vector3.Zero,
            (sum, slotId) => sum + (slotLocator.GetSlot(slotId)?.GetCardTransform().Position ?? Vector3.Zero)
        ) / stage.ForcedPositions.Count;
}
