using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.TraitTestScene;

/// <summary>Takes cards out of a state. Cards are addressed by index, so all that names a later card is renumbered.</summary>
sealed class CardRemoval(GameState state, Func<CharacterState, bool> isRemoved)
{
    /// <summary>For each team, the former indexes of the cards that stay.</summary>
    readonly List<List<int>> kept = state.Teams.ConvertAll(team =>
        team.Cards.Index().Where(card => !isRemoved(card.Item)).Select(card => card.Index).ToList()
    );

    public void Apply()
    {
        foreach (var (team, staying) in state.Teams.Zip(kept))
            Renumber(team, staying);

        foreach (var conflict in state.ConflictStates)
        {
            conflict.Characters = Renumber(conflict.Characters);
            conflict.BackUpCharacters = Renumber(conflict.BackUpCharacters);
        }

        state.ConflictStates.RemoveAll(conflict => conflict.Characters.Count < state.Teams.Count);
        state.RevealOrder = Renumber(state.RevealOrder);

        // These have been played already, and would only play again on other cards.
        state.ActiveAbilityStack.Clear();
        state.ChannellingAbilities.Clear();
    }

    public List<CharacterRef> Renumber(List<CharacterRef> cards) =>
        [
            .. cards
                .Select(card => new CharacterRef(card.Team, kept[card.Team].IndexOf(card.Card)))
                .Where(card => card.Card >= 0),
        ];

    static void Renumber(TeamState team, List<int> staying)
    {
        team.Cards = staying.ConvertAll(card => team.Cards[card]);
        team.ActiveCards = new(team.ActiveCards.ToDictionary(slot => slot.Key, slot => staying.IndexOf(slot.Value)));
        team.TransitioningCards = team
            .TransitioningCards.Where(move => staying.Contains(move.Key))
            .ToDictionary(move => staying.IndexOf(move.Key), move => move.Value);

        List<int>[] piles =
        [
            team.Hand,
            team.Deck,
            team.DiscardPile,
            team.DeadPile,
            team.SeducedPile,
            team.PlacementOrder,
        ];
        foreach (var pile in piles)
        {
            pile.RemoveAll(card => !staying.Contains(card));
            for (var i = 0; i < pile.Count; i++)
                pile[i] = staying.IndexOf(pile[i]);
        }
    }
}
