using System.Diagnostics;
using QuillmoorGames.Velk.LocalServer;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

public class RealWindowTests
{
    const int Width = 540;
    const int Height = 960;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(75);

    /// <summary>Needs a display and xdotool, so it runs only when asked for, as <c>.ci/run</c> does.</summary>
    [Fact(Explicit = true)]
    public async Task ANewPlayerReachesAMatchAndPlaysACard()
    {
        var places = Places.Rehearse();
        using var folder = new TempFolder();
        using var server = await VelkServer.Start(
            new()
            {
                DataFolder = Path.Combine(folder.Path, "server"),
                Port = 0,
                Tutorial = false,
            }
        );
        var backend = server.Backend;
        var matches = new WatchedMatches(backend.Matches);
        backend.Matches = matches;

        using var program = new VelkProcess(
            "--data-dir",
            folder.Path,
            "--port",
            $"{server.Port}",
            "--size",
            $"{Width}x{Height}"
        );
        var mouse = Mouse.InWindowOf(program, Height);
        await Repeat(
            "sign in",
            () => mouse.Click(places.NewPlayer),
            until: () => backend.Database.Transact(() => backend.Accounts.All()) is not []
        );
        await Repeat("search", () => mouse.Click(places.Play), until: () => matches.HasSearched);
        await Repeat(
            "join",
            () => { },
            until: () =>
                backend.Database.Transact(() =>
                    backend.Accounts.All().Exists(account => matches.FindOngoing(account.Id) != null)
                )
        );
        await Repeat("keep the opening hand", KeepHand, until: () => !matches.Answers.IsEmpty);
        await Repeat(
            "play a card",
            TakeTurn,
            until: () => matches.Answers.Any(answer => answer.FullTurn?.Actions is [_, ..])
        );
        Assert.DoesNotContain("exception", program.Output, StringComparison.OrdinalIgnoreCase);

        // A click on the table puts the notice about the location away.
        void KeepHand()
        {
            mouse.Click(places.Slot);
            mouse.Click(places.EndTurn);
        }

        // The hand is unknown here, so every card is tried, round after round, until one is cheap enough.
        void TakeTurn()
        {
            places.Hand.ForEach(card => mouse.Drag(card, places.Slot));
            mouse.Click(places.EndTurn);
        }

        async Task Repeat(string what, Action action, Func<bool> until)
        {
            for (
                var watch = Stopwatch.StartNew();
                !until();
                await Task.Delay(TimeSpan.FromSeconds(1.5), TestContext.Current.CancellationToken)
            )
            {
                Assert.False(program.HasExited || watch.Elapsed > Patience, $"Could not {what}.\n{program.Output}");
                action();
            }
        }
    }

    [Theory]
    [InlineData("--help", 0, "--data-dir DIR")]
    [InlineData("--colour", 2, "unknown option '--colour'")]
    [InlineData("--size 12", 2, "--size takes a width and a height")]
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
