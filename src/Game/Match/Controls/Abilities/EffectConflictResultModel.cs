/*
 * Picks out of a game state the conflicts that have a result, and keeps the winner, the losers and
 * the effect ids of each. The constructor does all the work, and the parameterless one leaves the
 * list empty.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The conflicts that one state has settled.</summary>
public sealed class EffectConflictResultModel
{
    public EffectConflictResultModel() { }

    public EffectConflictResultModel(GameModel game)
    {
        foreach (var conflict in game.State.ConflictStates)
        {
            if (conflict.Result is not { DefeatedCharacters: var defeated })
                continue;

            // The first character not among the defeated wins: if A meets B and only B is
            // defeated, that is A.
            var winner = conflict.Characters.Find(card => !defeated.Contains(card));
            List<string?> vfxIds = game.State.TryGetCharacter(winner, out var card)
                ? [card.Id, .. card.TraitStates.Values.Select(trait => trait.Vfx)]
                : [];
            ConflictStates.Add(new(conflict.Id ?? "", vfxIds, winner, defeated));
        }
    }

    public List<ConflictResultModel> ConflictStates { get; } = [];
}

/// <summary>One settled conflict. A tie has no winner.</summary>
public sealed record ConflictResultModel(
    string Id,
    List<string?> VfxId,
    CharacterRef? WinningCharacter,
    List<CharacterRef> LosingCharacters
);
