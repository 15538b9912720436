/*
 * Plays matches with scripted decks and checks when an opponent's card comes to count as seen.
 * Each test starts its own game at the hub and sets the opponent's deck with shuffling off, then
 * compares what the match shows with what IMiscAccountDataService has recorded. The two card
 * constants are spliced into the match scripts and are also the keys of those lookups, so a
 * replacement must be a card that no starter deck holds.
 */
using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class FirstSightTests
{
    // In no starter deck.
    const string First = "Card_00038";
    const string Second = "Card_00005";

    [Fact]
    public void AnOpponentsUnknownCardIsPresentedUntilItIsClosedOrItsTimeIsUp()
    {
        using var game = TestGame.AtHub();
        var seen = game.Get<IMiscAccountDataService>();
        var match = game.StartMatch(
            $$"""{ "seed": 7, "mulligan": false, "shuffle": false, "opponent_deck": ["Card_00001", "{{First}}", "{{Second}}"] }"""
        );
        var screen = match.Loader.neverBeforeSeenScreen!;

        PassUntilACardIsPresented();
        game.Screenshot("match/first-sight");
        // Being presented does not yet count as being seen. The record changes when the
        // presentation ends, here by Escape and further down because its time runs out.
        Assert.False(seen.HasSeenCard(First));
        game.PressKey(Key.Escape);
        game.Until(() => seen.HasSeenCard(First), seconds: 2);

        // Kept as a bare point, so that the pointer can already rest there when the presentation
        // ends.
        var retreat = game.PointOn(match.Screen.phaseControls!.resignButton!)!.Value;
        PassUntilACardIsPresented();
        game.Advance(3);
        game.Screenshot("match/first-sight-running-out");

        // A click that comes just too late presses nothing on the board.
        game.MovePointer(retreat);
        game.Until(() => seen.HasSeenCard(Second), seconds: 10);
        game.Press();
        game.Lift();
        game.Advance(1);
        Assert.False(game.Shows("Retreat?"));
        // The same point does open the question now, which shows that the earlier press was
        // swallowed and not merely misplaced.
        game.Click(retreat);
        game.UntilShown("Retreat?", seconds: 1);

        void PassUntilACardIsPresented()
        {
            while (screen.Model is not { Show: true })
            {
                // The wait can end for either of two reasons, so the model is read again below.
                // The turn is confirmed only if the match is asking for input and no card is up.
                game.Until(() => screen.Model is { Show: true } || (match.Loader.IsIdle && match.Request is not null));
                if (screen.Model is not { Show: true })
                    match.Confirm();
            }
            game.Advance(0.8);
        }
    }

    [Fact]
    public void AMaskedCardIsNotPresented()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch(
            $$"""
            {
              "location": "masque_theatre", "mulligan": false, "shuffle": false,
              "opponent_deck": ["Card_00001", "{{First}}"],
              "opponent_turns": [
                [{ "card": "Card_00001", "slot": "opponent_GruntMid" }],
                [],
                [{ "card": "{{First}}", "slot": "opponent_OfficerMid" }]
              ]
            }
            """
        );

        // The rival's third scripted turn holds the card under test, so rounds 1 to 3 are ended
        // and the loop stops when round 4 asks for input.
        while (match.UntilAsked().Round <= 3)
            match.EndTurn();

        // Establishes that the card did reach the board masked. Without this, the next check would
        // also pass if the card had never been played.
        Assert.True(match.Model.OpponentTeam.Cards.Single(card => card.SlotID == "opponent_OfficerMid").IsObscured);
        Assert.False(game.Get<IMiscAccountDataService>().HasSeenCard(First));
    }
}
