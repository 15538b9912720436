/*
 * Pairs the grid of one game state with the size of its board template, measured in slots.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The board of one state, and its extent in slots.</summary>
public sealed class CardSlotLocatorModel
{
    public CardSlotLocatorModel() { }

    public CardSlotLocatorModel(GameModel game, InputState? inputState)
    {
        var slots = game.State.GameTemplate.BoardLayout.Slots;
        GridSize = new(Extent(slot => slot.PositionX), Extent(slot => slot.PositionY));
        GameGrid = new(game, game.State.BoardState, game.Slots, inputState);

        // Counts both ends: positions -1 to 1 span 3 slots. An empty layout gives 1, so the size
        // can serve as a divisor.
        float Extent(Func<BoardTemplateSlot, float> axis) =>
            slots.Count == 0 ? 1 : slots.Max(axis) - slots.Min(axis) + 1;
    }

    public Vector2 GridSize { get; init; } = Vector2.One;
    public CardGridModel GameGrid { get; init; } = new();
}
