/*
 * Gathers what the grid view needs to draw one board state. The constructor walks the board
 * state's slots for positions, definitions and worth, then the slot models for the card seats, so
 * the two sets of keys come from different sources. The parameterless constructor leaves an empty
 * grid.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The board's slots in one state, turned to the player's side.</summary>
public sealed class CardGridModel
{
    public CardGridModel() { }

    public CardGridModel(
        GameModel game,
        BoardState boardState,
        Dictionary<string, SlotModel> slotModels,
        InputState? inputState
    )
    {
        var reader = new SlotReader(game, inputState);
        // Player index 0 sees the board as stored; any other index has Y negated, so a slot at (1,
        // 2) lies at (1, -2).
        var facing = new Vector2(1, game.PlayerIndex == 0 ? 1 : -1);
        foreach (var (id, slot) in boardState.Slots)
        {
            SlotPositions[id] = slot.Position.ToVector2() * facing;
            SlotDefinitions[id] = reader.Define(id, slot);
            // The lieutenant value is passed for each slot, but SlotScoring uses it for Knight
            // slots alone.
            SlotScoring[id] = new(slot.Type, game.State.GameTemplate.LieutenantValue);
        }

        foreach (var (id, slot) in slotModels)
            CardSlotModels[id] = new(game, slot, inputState);
        FtueStages = game.State.FtueStage;
        CardIsDragging = game.InputState?.CardToDrag is not null;
    }

    public Dictionary<string, Vector2> SlotPositions { get; } = [];
    public Vector2 MaxGridSize { get; init; } = Vector2.One;
    public Dictionary<string, CardSlotModel> CardSlotModels { get; } = [];
    public Dictionary<string, SlotDefinition> SlotDefinitions { get; } = [];
    public Dictionary<string, SlotScoring> SlotScoring { get; } = [];
    public IReadOnlyList<FtueStage> FtueStages { get; } = [];
    public bool CardIsDragging { get; }
}
