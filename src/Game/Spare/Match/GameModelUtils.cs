/*
 * Tells whether a slot has any pending card whose index differs from the given one.
 */
namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>Questions about the per-state models.</summary>
public static class GameModelUtils
{
    public static bool OtherCardsArePending(this SlotModel slotModel, int cardID) =>
        slotModel.PendingCards.Exists(card => card.CardIndex != cardID);
}
