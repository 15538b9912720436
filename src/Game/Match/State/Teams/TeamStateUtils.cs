namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>Read-only questions about where a team's cards are.</summary>
public static class TeamStateUtils
{
    public static CardLocation GetCardLocation(this TeamState team, int cardIndex) =>
        cardIndex >= 0 && team.ActiveCards.ContainsValue(cardIndex) ? CardLocation.Active
        : team.Hand.Contains(cardIndex) ? CardLocation.Hand
        : team.Deck.Contains(cardIndex) ? CardLocation.Deck
        : team.DiscardPile.Contains(cardIndex) ? CardLocation.Discard
        : team.DeadPile.Contains(cardIndex) ? CardLocation.Dead
        : team.SeducedPile.Contains(cardIndex) ? CardLocation.Seduced
        : CardLocation.None;

    public static string? GetCardSlotID(this TeamState team, int cardIndex) =>
        team.ActiveCards.FirstOrDefault(slot => slot.Value == cardIndex).Key;

    /// <summary>The index of the card that the team holds in a slot.</summary>
    public static int? CardIn(this TeamState team, string slotId) =>
        team.ActiveCards.TryGetValue(slotId, out var card) && card >= 0 ? card : null;

    /// <summary>The index of the team's card that is on its way into a slot.</summary>
    public static int? CardMovingInto(this TeamState team, string slotId)
    {
        foreach (var (card, move) in team.TransitioningCards)
        {
            if (move.ToSlot == slotId)
                return card;
        }
        return null;
    }
}
