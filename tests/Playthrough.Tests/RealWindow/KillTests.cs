/*
 * Kills the real program in the middle of a turn, a save, a download and a purchase, and checks
 * what the next run over the same data folder makes of it. Each test first rehearses without a
 * window, which yields the cues to look for, the points to press and the turns to expect. It then
 * opens one window after another, each talking to the server process through the relay, where a
 * hold stops the traffic at a chosen message. Leaving a window's using block kills the program and
 * resets the relay, so holds and noted messages belong to one run.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;
using QuillmoorGames.Velk.LocalServer.Protocol;
using Routes = QuillmoorGames.Velk.Game.Navigation.Routes;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>These need a display and xdotool, so they run only when asked for, as <c>.ci/run</c> does.</summary>
public sealed class KillTests : IDisposable
{
    const string Purchase = "/buy_shop_items";
    const string Offer = "offer_coins_150";

    /// <summary>All of the match screen above the player's name, which is drawn by lot.</summary>
    static readonly Rect Table = new(new(0, 100), new(GameWindow.Width, GameWindow.Height - 100));

    readonly TempFolder folder = new();
    readonly ServerProcess server = new();
    readonly Relay relay;

    public KillTests() => relay = new(server.Port);

    public void Dispose()
    {
        relay.Dispose();
        server.Dispose();
        folder.Dispose();
    }

    [Fact(Explicit = true)]
    public async Task AMatchGoesOnAfterAKillWithNoTurnLostOrPlayedTwice()
    {
        var (way, turns) = RehearseMatch();
        var (first, second, third) = (turns[0], turns[1], turns[2]);
        // If two successive boards looked alike, waiting for the later one could succeed on the
        // earlier, and the test would prove nothing.
        Assert.False(second.Board.IsIn(first.Board.Picture) || third.Board.IsIn(second.Board.Picture));

        // The server takes this turn, but the program never hears so.
        using (var window = Open())
        {
            await window.Follow("keep the opening hand", way, () => relay.Passed(Way.Out, Op.Input) is not []);
            await Plan(window, first);
            // The opening hand goes out as an input too, so a hold set before planning could stop
            // at its answer instead of this turn's.
            var answer = relay.Hold(Way.Back, Op.Ack);
            await End(window, first, () => answer.IsReached);
        }

        // This one never reaches the server.
        using (var window = Open())
        {
            await Plan(window, second);
            var request = relay.Hold(Way.Out, Op.Input);
            await End(window, second, () => request.IsReached);
        }

        // Its card was placed before the kill, and lies there again.
        using (var window = Open())
        {
            // Waits for the picture taken after the card was played, without dragging anything, so
            // it fails unless the placed card came back by itself.
            await Show(window, second.Planned);
            await End(window, second, () => relay.Passed(Way.Back, Op.Ack) is not []);
            // The relay has forgotten the earlier runs, so these are the inputs of this run, and
            // the last must carry the rehearsed prompt and place.
            AssertHolds(second, relay.Passed(Way.Out, Op.Input));
            await window.Until("show the third round", () => window.Shows(third.Board));
        }
    }

    [Fact(Explicit = true)]
    public async Task AKillDuringASaveADownloadOrAPurchaseLosesNothing()
    {
        const int savedBytes = 16;
        var (newPlayer, toTheTill) = RehearsePurchase();

        // With no downloads, and none from before, the next file to be written is the save or its copy.
        using (var window = Open())
        {
            relay.Hold(Way.Out, "/Manifest.json");
            var signIn = relay.Hold(Way.Out, "/account/authenticate/device");
            await window.Follow("sign in", [newPlayer], () => signIn.IsReached);
            // The order matters: the sign-in waits at the relay while the program is told where to
            // die, and is let go afterwards, so the save cannot slip by first.
            window.Program.DieWhileWriting(savedBytes);
            signIn.Lift();
            await window.Until("die while saving", () => window.Program.HasExited);
        }
        var draft = Assert.Single(Directory.GetFiles(folder.Path, "savedata.sav*.tmp", SearchOption.AllDirectories));
        Assert.Equal(savedBytes, new FileInfo(draft).Length);

        using (var window = Open())
        {
            // Half of the file gets through before the hold, so the kill leaves a download cut in
            // two.
            var download = relay.Hold(Way.Back, "/card-art-config.bin");
            await window.Follow("begin to download", [newPlayer], () => download.IsReached && server.Players.Count > 0);
        }
        server.KillAndRestart();
        var (player, before) = Assert.Single(server.Players);

        using (var window = Open())
        {
            // The server has handled the purchase once its answer reaches this hold; the program
            // dies having been sent half of it.
            var receipt = relay.Hold(Way.Back, Purchase);
            await window.Follow("pay", toTheTill, () => receipt.IsReached);
        }
        server.KillAndRestart();
        AssertBought(1);

        using (var window = Open())
        {
            await window.Follow("buy again", toTheTill, () => relay.Passed(Way.Out, Purchase) is not []);
            // Watches without clicking, since a further click could buy a third time.
            await window.Until("get the goods", () => relay.Passed(Way.Back, Purchase) is not []);
        }
        AssertBought(2);

        void AssertBought(int times)
        {
            var (id, now) = Assert.Single(server.Players);
            // Gems fall by 60 and coins rise by 150 a time, so two purchases make 120 and 300; a
            // lost or doubled one would miss these sums. The id shows that it is still the same
            // player.
            Assert.Equal(
                (player, before.Wallet["GEMS"] - 60 * times, before.Wallet["COINS"] + 150 * times),
                (id, now.Wallet["GEMS"], now.Wallet["COINS"])
            );
        }
    }

    /// <summary>Plays the same match without a window, and without interruption.</summary>
    static (Cue[] Way, List<Turn> Turns) RehearseMatch()
    {
        // The relay gives the window's match the seed of a default game setup, which is why cards,
        // slots and boards can be compared with these.
        using var game = new TestGame();
        List<Cue> way = [Cue.NewPlayer(game), Cue.Click(game, "play", "Play")];
        game.UntilRoute(Routes.Match, seconds: 60);
        game.Until(() => game.CanClick("Close location"));
        way.Add(Cue.Rehearse(game, "location", Mouse.RestingPlace, new(new(100, 380), new(340, 200))));
        var match = game.Match.UntilAsked();
        way.Add(Cue.Rehearse(game, "keep", "End turn"));
        match.EndTurn();

        List<Turn> turns = [];
        // The board is pictured before the card is played and the plan after it; ending the turn
        // leads to the next board. The third turn is needed for its board, which shows that the
        // second went through.
        while (turns.Count < 3)
        {
            var board = Cue.Rehearse(game, $"round-{match.Round}", "End turn", Table);
            var card = match.Playable[0];
            var slot = match.FreeSlots(card)[0];
            var (from, to) = (Cue.Find(game, match.HandCard(card)), Cue.Find(game, match.Slot(slot)));
            var prompt = match.State.InputRequired!.Id!;
            match.Play(card, slot);
            var planned = Cue.Rehearse(game, $"plan-{match.Round}", "End turn", Table);
            turns.Add(new(board, planned, prompt, new(card, slot), from, to));
            match.EndTurn();
        }
        return ([.. way], turns);
    }

    static (Cue NewPlayer, Cue[] ToTheTill) RehearsePurchase()
    {
        using var game = new TestGame();
        var newPlayer = Cue.NewPlayer(game);
        var tab = Cue.Click(game, "shop", "Shop");
        game.UntilRoute(Routes.Shop);
        var shop = game.View<ShopScreenViewModel>();
        var shelf = Cue.Click(game, "shelf", shop.quickCategoryContainer!.ActiveViewModels[^1]);
        var tile = shop.GetComponentsInChildren<ShopItemViewModel>().Single(tile => tile.Model!.ShopItemId == Offer);
        var offer = Cue.Click(game, "offer", tile.buyButton);
        game.Advance(1);
        var till = game.BuyButton;
        return (newPlayer, [tab, shelf, offer, Cue.Rehearse(game, "till", till)]);
    }

    GameWindow Open() => new(folder.Path, relay);

    /// <summary>Waits for the board that the rehearsal had, and drags the same card to the same slot.</summary>
    async Task Plan(GameWindow window, Turn turn)
    {
        await Show(window, turn.Board);
        await window.Repeat(
            "drag a card",
            () => window.Mouse.Drag(turn.From, turn.To),
            () => relay.Passed(Way.Out, Op.Backup) is not []
        );
        AssertHolds(turn, relay.Passed(Way.Out, Op.Backup));
    }

    /// <summary>A click on the table puts the notice about the location away.</summary>
    static Task Show(GameWindow window, Cue board) =>
        window.Repeat($"show {board.Name}", () => window.Mouse.Click(Mouse.RestingPlace), () => window.Shows(board));

    static void AssertHolds(Turn turn, List<string> messages)
    {
        // A drag or click may have been repeated, so the last message counts. It must hold a
        // single action.
        var sent = Json.Read<InputMessage>(messages[^1]);
        Assert.Equal(turn.PromptId, sent.Id);
        Assert.Equal(turn.Place, Assert.Single(sent.FullTurn!.Actions)!.Place);
    }

    static Task End(GameWindow window, Turn turn, Func<bool> until) =>
        window.Repeat("end the turn", () => window.Mouse.Click(turn.Board.Point), until);

    sealed record Turn(Cue Board, Cue Planned, string PromptId, InputMessage.Place Place, Vector2 From, Vector2 To);
}
