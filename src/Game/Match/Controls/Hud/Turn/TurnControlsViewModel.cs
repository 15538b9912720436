/*
 * Shows the undo button while the turn can be undone and has something to undo. The model's
 * constructor settles the first from the game, while HasActionsToUndo and OnUndoClicked are set
 * afterwards by its user. A press is forwarded to the handler of the view's model.
 */
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Whether the player may take back this turn's placements.</summary>
public sealed class TurnControlsModel : IDisposable
{
    public TurnControlsModel() { }

    /// <summary>
    /// False in tutorial matches, while the player has no input, and during the mulligan.
    /// </summary>
    public TurnControlsModel(GameModel game) =>
        CanUndoTurn = !game.IsFtue && game.HasInput(game.PlayerIndex) && game.State.Phase != GamePhase.Mulligan;

    public bool CanUndoTurn { get; init; }
    public bool HasActionsToUndo { get; set; }
    public Action? OnUndoClicked { get; set; }

    /// <summary>
    /// Drops the handler, so a disposed model no longer holds on to its owner.
    /// </summary>
    public void Dispose() => OnUndoClicked = null;
}

/// <summary>The undo button, which is there only while there is something to undo.</summary>
public sealed class TurnControlsViewModel : AnimatedViewModel<TurnControlsModel>
{
    public Button? undoAllButton;
    public SceneObject? undoAllButtonContainer;

    public static IReadOnlyDictionary<string, TurnControlsModel> StaticTestData =>
        new Dictionary<string, TurnControlsModel>
        {
            ["Example"] = new() { CanUndoTurn = true, HasActionsToUndo = true },
        };

    protected override void OnStart() => Forward(undoAllButton, model => model.OnUndoClicked);

    protected override void OnModelChanged(TurnControlsModel model)
    {
        undoAllButtonContainer.DoTweenSetActive(model.CanUndoTurn && model.HasActionsToUndo).Forget();
        undoAllButton?.Interactable = model.HasActionsToUndo;
    }
}
