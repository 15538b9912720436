/*
 * Passes board models down to the grid view and answers position queries for others. Slot queries
 * go to the grid, while discard, recall, hand and score places come from the transforms of the
 * side asked for. Any of these answers is null when the grid or that side is not assigned.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Owns the board's grid, and answers where its slots and each side's fixed places are.</summary>
public sealed class CardSlotLocatorViewModel : AnimatedViewModel<CardSlotLocatorModel>, ISlotLocator
{
    public TeamTransforms? player;
    public TeamTransforms? opponent;
    public CardGridViewModel? gameGrid;
    public Vector2Int standardGridSize = new(3, 3);

    public static IReadOnlyDictionary<string, CardSlotLocatorModel> StaticTestData =>
        new Dictionary<string, CardSlotLocatorModel>
        {
            ["HostileTakeover"] = new(GameModel.TestData, inputState: null),
        };

    public ISlotPositions? GetSlot(string? slotID) => gameGrid?.GetSlot(slotID);

    public Transform? GetDiscardTransform(bool player) => Side(player)?.DiscardTransform;

    public Transform? GetPreDiscardTransform(bool player) => Side(player)?.PreDiscardTransform;

    public Transform? GetRecallTransform(bool player) => Side(player)?.RecallTransform;

    public Transform? GetFakeHandTransform(bool isPlayer) => Side(isPlayer)?.FakeHandTransform;

    public Transform? GetScoreTransform(bool isPlayer) => Side(isPlayer)?.ScoreTransform;

    /// <summary>
    /// How much the board must shrink or grow to fill the standard area. A board of 3 by 5 against
    /// the standard 3 by 3 gives (1, 0.6). Without a model the divisor is one, so the standard size
    /// itself is returned.
    /// </summary>
    public Vector2 GetScaleAmount() =>
        new Vector2(standardGridSize.X, standardGridSize.Y) / (Model?.GridSize ?? Vector2.One);

    protected override async Task Transition(CardSlotLocatorModel newModel)
    {
        if (gameGrid is not null)
            await gameGrid.TransitionToModel(newModel.GameGrid);
        // Set after the grid's transition, so a board that becomes empty is hidden only once its
        // slots have finished.
        gameGrid?.SetActive(newModel.GameGrid.SlotPositions.Count > 0);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(CardSlotLocatorModel model) => gameGrid?.Model = model.GameGrid;

    TeamTransforms? Side(bool isPlayer) => isPlayer ? player : opponent;

    /// <summary>The fixed places of one side.</summary>
    public sealed record TeamTransforms(
        Transform DiscardTransform,
        Transform PreDiscardTransform,
        Transform RecallTransform,
        Transform FakeHandTransform,
        Transform ScoreTransform
    );
}
