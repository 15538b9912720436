/*
 * Plays a match directly on MatchRules, so that a test can write its moves as text and look at the
 * outcome. The constructor starts the match, Round lets both teams answer in turn, and Do replaces
 * State with the last state that a move produced. Played does all of this from one text for each
 * team. Cards leave the hand in its order, so names have to be listed in the order in which they
 * are played.
 */
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>A match played by hand: every card is free and in the hand from the start, and team 0 has the first initiative.</summary>
sealed class Table
{
    public Table(string[] mine, string[] theirs, Func<MatchSetup, MatchSetup>? change = null)
    {
        // TurnOf pairs cards with slots by their position in the hand, so a change that turns
        // shuffling on would break that pairing.
        var setup = new MatchSetup(1, "nowhere", [Free(mine), Free(theirs)])
        {
            Shuffle = false,
            Mulligan = false,
            StartingHandSize = 6,
            Stakes = true,
        };
        State = MatchRules.Start(change?.Invoke(setup) ?? setup)[^1];
    }

    public MatchState State { get; private set; }

    public (int, int) Score => (State.Teams[0].Score, State.Teams[1].Score);

    /// <summary>
    /// Single throws when no character or more than one has the name, so a misspelt card fails at
    /// once.
    /// </summary>
    public static DeckCard Named(string name) => new(Catalogue.Characters.Values.Single(card => card.Name == name).Id);

    /// <summary>A team's slot, named from its own side: "GruntMid", "Prince", "LieutenantLeft".</summary>
    public static Slot SlotOf(int team, string name) =>
        Slot.Find(name) ?? Slot.Find((team == 0 ? "player_" : "opponent_") + name)!;

    public Card? At(int team, string slot) => State.Teams[team][SlotOf(team, slot)];

    /// <summary>Places the next cards of the hand on the slots that the text lists.</summary>
    public Turn TurnOf(int team, string slots) =>
        new([
            .. State
                .Teams[team]
                .In(Zone.Hand)
                .Zip(
                    slots.Split(' ', StringSplitOptions.RemoveEmptyEntries),
                    (card, slot) => new Placement(card.Ref.Index, SlotOf(team, slot))
                ),
        ]);

    /// <summary>
    /// Team 1's turn is built only after team 0's answer has been stored in State, because the
    /// second Do starts when the first has returned.
    /// </summary>
    public Table Round(string mine = "", string theirs = "") =>
        Do(state => MatchRules.Answer(state, 0, TurnOf(0, mine)))
            .Do(state => MatchRules.Answer(state, 1, TurnOf(1, theirs)));

    /// <summary>
    /// Only the last state is kept. A move that yields no states fails the test here instead of
    /// leaving the old state in place.
    /// </summary>
    public Table Do(Func<MatchState, IReadOnlyList<MatchState>> move)
    {
        var states = move(State);
        Assert.NotEmpty(states);
        State = states[^1];
        return this;
    }

    /// <summary>Plays rounds such as "Assayer@GruntMid, Notary@OfficerMid / Nailmaker@Prince", with the cards that they name.</summary>
    public static Table Played(string mine, string theirs, Func<MatchSetup, MatchSetup>? change = null)
    {
        // For "Assayer@GruntMid, Notary@OfficerMid / Nailmaker@Prince" the hand is Assayer,
        // Notary, Nailmaker, and the rounds get "GruntMid OfficerMid" and then "Prince". Nothing
        // between two slashes is a round without moves.
        var rounds = Array.ConvertAll([mine, theirs], moves => Array.ConvertAll(moves.Split('/'), MovesOf));
        var table = new Table(NamesIn(rounds[0]), NamesIn(rounds[1]), change);
        // The side with fewer rounds passes in the rest, since SlotsIn gives an empty text beyond
        // its end.
        for (var round = 0; round < rounds.Max(side => side.Length); round++)
            table.Round(SlotsIn(rounds[0], round), SlotsIn(rounds[1], round));
        return table;

        static string[][] MovesOf(string round) =>
            Array.ConvertAll(
                round.Split(",", StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries),
                move => move.Split('@')
            );

        static string[] NamesIn(string[][][] rounds) => [.. rounds.SelectMany(moves => moves).Select(move => move[0])];

        static string SlotsIn(string[][][] rounds, int round) =>
            string.Join(' ', (rounds.ElementAtOrDefault(round) ?? []).Select(move => move[1]));
    }

    /// <summary>
    /// The negative extra cost equals the most blood there can be, which brings the cost down to
    /// nothing.
    /// </summary>
    static DeckCard[] Free(string[] names) =>
        [.. names.Select(name => Named(name) with { ExtraBlood = -MatchSetup.MaxBlood })];
}
