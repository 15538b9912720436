/*
 * Drags cards between hand and board with the pointer and checks where they end up, and which
 * reason is shown when a move is refused. A drag has two halves: the card is carried over its
 * target with the button held, then let go with success or in vain. The state is compared only
 * after the match has settled, because views are still moving until then.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class BoardTests
{
    const string Home = "player_GruntMid";
    const string Beside = "player_GruntLeft";

    [Fact]
    public void ACardIsCarriedPlacedMovedAndTakenBack()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch("early_conflict");
        var card = match.Playable[0];
        var view = match.HandCard(card);
        // The resting place in the hand, which the card must regain after a refusal and after
        // being taken back.
        var inHand = view.VisualsTransform.Position;

        Carry(view, match.Slot("Prince"));
        // Sorted because the order of the slot keys is no part of the rule. Prince is not among
        // the lit slots, so letting go there is refused.
        Assert.Equal([Beside, Home, "player_GruntRight"], LitSlots().Order());
        game.Screenshot("board/carried");
        LetGoInVain();
        game.Screenshot("board/refused");
        match.Settle();
        Assert.Empty(LitSlots());
        Assert.True(Vector3.Distance(inHand, view.VisualsTransform.Position) < 0.1f);

        match.Play(card, Home);
        var placed = match.BoardCard(new(match.Model.PlayerIndex, card));
        Carry(placed, match.Slot(Beside));
        LetGo();
        Assert.Equal(card, match.Player.CardIn(Beside));
        Assert.True((placed.VisualsTransform.Position - match.Slot(Beside).Transform.Position).Length() < 0.1f);

        Carry(placed, match.Slot("Prince"));
        LetGoInVain();
        match.Settle();
        Assert.Equal(card, match.Player.CardIn(Beside));

        // Dropping a placed card onto any card in the hand takes it back.
        Carry(placed, match.HandCard(match.Player.Hand[0]));
        game.Screenshot("board/taking-back");
        LetGo();
        Assert.Contains(card, match.Player.Hand);
        Assert.Empty(match.Screen.boardCards!.GetCards());
        game.Advance(1);
        Assert.True(Vector3.Distance(inHand, match.HandCard(card).VisualsTransform.Position) < 0.1f);

        match.EndTurn();
        var first = match.Playable[^1];
        match.Play(first, Home);
        Carry(match.HandCard(match.Playable[^1]), match.Slot(Home));
        LetGoInVain("You have placed a card there this turn");
        match.Settle();

        // Cards come back in reverse order of placement: with a second card on the board, the
        // first one cannot be taken back.
        match.Play(match.Playable[^1], Beside);
        Carry(match.BoardCard(new(match.Model.PlayerIndex, first)), match.HandCard(match.Player.Hand[0]));
        LetGoInVain("Take back the card that you placed last, then this one");
        game.Screenshot("board/placed-earlier");
        match.Settle();

        game.Hold(match.HandCard(match.Player.Hand[0]), seconds: 1);
        game.Until(() => match.Loader.detailCardScreen!.Model?.Show == true);

        IEnumerable<string> LitSlots() =>
            match.State.BoardState.Slots.Keys.Where(id => match.Slot(id).slotHighlight!.IsActiveAndEnabled);

        // Leaves the button pressed, so every call must be followed by LetGo or LetGoInVain.
        void Carry(Component from, Component to)
        {
            game.Hover(from);
            game.Press();
            game.Glide(Camera.Main!.WorldToScreenPoint(to.Transform.Position).XY);
            match.Settle();
        }

        // Does not settle the match, so a caller can take a picture while the reason is still on
        // screen.
        void LetGoInVain(string reason = "None of your cards supports that slot")
        {
            game.Lift();
            game.UntilShown(reason);
            game.Advance(0.3);
        }

        void LetGo()
        {
            game.Lift();
            match.Settle();
        }
    }

    /// <summary>
    /// The Prince slot is tried with a second supporter either in OfficerMid or in GruntLeft.
    /// Card_00043 gives both answers: with OfficerMid filled the support exists but is blocked,
    /// with GruntLeft there is none at all. The enemy alone therefore does not decide the reason.
    /// </summary>
    [Theory]
    [InlineData("Card_00020", "player_OfficerMid", "Your support for that slot is blocked")]
    [InlineData("Card_00043", "player_OfficerMid", "Your support for that slot is blocked")]
    [InlineData("Card_00043", Beside, "None of your cards supports that slot")]
    public void ASupporterThatIsHeldIsGivenAsTheReason(string enemy, string secondSlot, string reason)
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch(
            $$"""
            { "shuffle": false, "mulligan": false, "player_deck": ["Card_00012", "Card_00012", "Card_00012"],
              "opponent_deck": ["Card_00012", "Card_00003", "{{enemy}}"], "opponent_turns": [
                [{ "card": "Card_00012", "slot": "opponent_GruntMid" }],
                [{ "card": "Card_00003", "slot": "opponent_OfficerMid" }],
                [{ "card": "{{enemy}}", "slot": "Prince" }], []] }
            """
        );
        // Two turns are played here and a third is passed below, which lets the opponent's third
        // scripted turn put the enemy on Prince. The player's third card is still in hand for the
        // attempt.
        foreach (var slot in new[] { Home, secondSlot })
        {
            match.Play(match.Playable[0], slot);
            match.EndTurn();
        }
        match.EndTurn();

        game.Hover(match.HandCard(match.Playable[0]));
        game.Press();
        game.Glide(Camera.Main!.WorldToScreenPoint(match.Slot("Prince").Transform.Position).XY);
        game.Lift();
        game.UntilShown(reason);
        game.Advance(0.3);
        game.Screenshot($"board/held-{enemy}-{secondSlot}");
    }
}
