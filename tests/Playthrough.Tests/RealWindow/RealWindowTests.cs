using QuillmoorGames.Velk.LocalServer;
using QuillmoorGames.Velk.LocalServer.Accounts;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

public class RealWindowTests
{
    /// <summary>Needs a display and xdotool, so it runs only when asked for, as <c>.ci/run</c> does.</summary>
    [Fact(Explicit = true)]
    public async Task ANewPlayerReachesAMatchAndPlaysACardThoughTheProgramIsKilledTwice()
    {
        var places = Places.Rehearse();
        using var folder = new TempFolder();
        using var server = await VelkServer.Start(
            new()
            {
                DataFolder = Path.Combine(folder.Path, "server"),
                Port = 0,
                Tutorial = false,
                TrainingSeed = 1,
            }
        );
        var backend = server.Backend;
        var matches = new WatchedMatches(backend.Matches);
        backend.Matches = matches;

        // This run ends among the first downloads and saves.
        using (var window = Open())
            await window.Repeat(
                "sign in",
                () => window.Mouse.Click(places.NewPlayer),
                until: () => Accounts() is not []
            );

        using (var window = Open())
        {
            // A click that comes too soon cancels the search, which the lengthening pauses put right.
            var clicks = 0;
            await window.Repeat(
                "join a match",
                () => window.Mouse.Click(clicks++ % 2 == 0 ? places.Play : places.NewPlayer),
                until: () => backend.Database.Transact(() => matches.FindOngoing(Accounts()[0].Id)) != null
            );
            await window.Repeat(
                "keep the opening hand",
                () => EndTurn(window.Mouse, []),
                until: () => !matches.Answers.IsEmpty
            );
        }

        // The hand is unknown here, so every card is tried, round after round, until one is cheap enough.
        using (var window = Open())
            await window.Repeat(
                "play a card",
                () => EndTurn(window.Mouse, places.Hand),
                until: () => matches.Answers.Any(answer => answer.FullTurn?.Actions is [_, ..])
            );

        Assert.Single(Accounts());

        GameWindow Open() => new(folder.Path, server.Port);

        List<Account> Accounts() => backend.Database.Transact(() => backend.Accounts.All());

        void EndTurn(Mouse mouse, List<Vector2> cards)
        {
            // A click on the table puts the notice about the location away.
            mouse.Click(places.Table);
            cards.ForEach(card => mouse.Drag(card, places.Slot));
            mouse.Click(places.EndTurn);
        }
    }

    [Theory]
    [InlineData("--help", 0, "--data-dir DIR")]
    [InlineData("--colour", 2, "unknown option '--colour'")]
    [InlineData("--size 12", 2, "--size takes a width and a height")]
    [InlineData("--scene Attic", 2, "the scenes are TraitTest, CardViewer")]
    [InlineData("--port", 2, "--port needs a value")]
    [InlineData("--cluster nowhere", 2, "nowhere")]
    public void TheCommandLineAnswersWithoutAWindow(string arguments, int exitCode, string text)
    {
        using var program = new VelkProcess(arguments.Split(' '));
        Assert.Equal(exitCode, program.WaitForExit());
        Assert.Contains(text, program.Output);
    }

    /// <summary>Where things are on the screen, as found by going the same way without a window.</summary>
    sealed record Places(Vector2 NewPlayer, Vector2 Play, Vector2 EndTurn, List<Vector2> Hand, Vector2 Slot)
    {
        public Vector2 Table => Slot with { X = 10 };

        public static Places Rehearse()
        {
            using var game = new TestGame();
            game.Until(() => game.CanClick("New player"), seconds: 60);
            var newPlayer = Find("New player");
            game.ReachHub();
            var play = Find("Play");

            var match = game.StartMatch();
            match.EndTurn();
            List<Vector2> hand = [.. match.Model.PlayerTeam.Hand.Select(card => Find(match.HandCard(card.CardIndex)))];
            while (match.Playable is [])
                match.TakeTurn();
            return new(
                newPlayer,
                play,
                Find("End turn"),
                hand,
                Find(match.Slot(match.FreeSlots(match.Playable[0])[0]))
            );

            Vector2 Find(Target target)
            {
                game.Hover(target);
                return game.PointerPosition;
            }
        }
    }
}
