/*
 * Plays ranked searches over a line that fails once in each, and checks that the player then gets
 * back to where the server has them. One seed sets an Outage's choices: Run starts the search,
 * breaks the line, mends it and waits. Meanwhile Pass moves the game on in half-second steps,
 * notes what has been seen and lets Act click something. IsInPlace judges the outcome by comparing
 * the route with the server's own database. The outages share one TestGame, so each has to leave
 * it at the hub without an ongoing match.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.LocalServer.Protocol;
using Routes = QuillmoorGames.Velk.Game.Navigation.Routes;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>The line fails at any moment of a search or a match, and for any time.</summary>
public sealed class RandomOutageTests
{
    /// <summary>
    /// Counted in game time, one Pass(1) for each turn of the waiting loop, so the test fails once
    /// 61 of them have not been enough.
    /// </summary>
    const double SecondsToReturn = 60;

    static readonly int[] Lengths = [5, 20, 60, 150];

    /// <summary>VELK_SEED and VELK_OUTAGES ask for another round, or a longer one.</summary>
    [Fact]
    public void ThePlayerEndsUpInTheMatchOrAtItsResult()
    {
        var (seed, outages) = (RandomInputTests.Setting("VELK_SEED", 17), RandomInputTests.Setting("VELK_OUTAGES", 3));
        using var game = TestGame.AtHub(new() { Line = true, Seed = seed });
        game.ExpectError("");
        var start = game.Clock.GetUtcNow();
        for (; outages > 0; outages--)
        {
            new Outage(game, seed).Run();

            // Neighbouring seeds begin alike.
            seed = new Random(seed).Next();
        }

        TestContext.Current.TestOutputHelper?.WriteLine($"Played for {game.Clock.GetUtcNow() - start}");
    }

    /// <summary>One search, and the match that may come of it, with one failure of the line.</summary>
    sealed class Outage(TestGame game, int seed)
    {
        /// <summary>
        /// Run, Pass and Act all draw from this one sequence, so an added, removed or reordered
        /// draw changes what a known seed plays.
        /// </summary>
        readonly Random dice = new(seed);
        /// <summary>
        /// This and sawResult are only ever switched on, by Pass, because the match and its result
        /// may both be gone by the time IsInPlace asks.
        /// </summary>
        bool hadMatch;
        bool sawResult;
        bool wasCutOff;

        /// <summary>
        /// Read straight from the server's database, so the answer does not depend on the state of
        /// the line.
        /// </summary>
        JoinedMatch? Ongoing =>
            game.Server.Backend.Database.Transact(() => game.Server.Backend.Matches.FindOngoing(game.PlayerId));

        MatchLocationLoader? Table =>
            Sight
                .ActiveObjects()
                .Select(found => found.GetComponent<MatchLocationLoader>())
                .FirstOrDefault(found => found is not null);

        /// <summary>
        /// The result counts as seen on its own screen, or already at the table once the match
        /// state has an end.
        /// </summary>
        bool IsAtResult => game.Route == Routes.PostMatch || Table is { CurrentModel.State.EndState: not null };

        /// <summary>Whether the player is back, and where the server has them.</summary>
        bool IsInPlace =>
            game.Get<INakamaConnection>().Connected.Current()
            && (
                Ongoing is { } match
                    ? game.Route == Routes.Match && match.Presences.Any(one => one.UserId == game.PlayerId)
                : hadMatch ? sawResult
                : game.Route == Routes.Matchmaking || game.CanClick("Play")
            );

        public void Run()
        {
            using var friend = new Friend(game);
            var search = new MatchMakingOptions(
                GameMode.Ranked,
                game.Get<IDeckService>().GetSelectedDeckId()!,
                new() { AiAllowed = dice.Next(3) == 0 },
                MatchMakingOptions.HostileTakeover
            );
            // The moment is 0 to 9 and stretches the wait before the failure: 0 gives none, 9 up
            // to 72 seconds.
            var (isFirst, moment, length) = (dice.Next(2) == 0, dice.Next(10), Lengths[dice.Next(Lengths.Length)]);
            var story =
                $"Seed {seed}: {(isFirst ? "first" : "second")} to search, {length} s offline at moment {moment}";
            TestContext.Current.TestOutputHelper?.WriteLine(story);

            if (!isFirst)
                friend.Search(search);
            game.Get<INavigationService>().OpenMatchmaking(search);
            Pass(dice.NextDouble() * 4);
            if (isFirst && moment > 1)
                friend.Search(search);
            Pass(moment * dice.NextDouble() * 8);

            game.Line!.State = dice.Next(2) == 0 ? LineState.Silent : LineState.LosingReplies;
            // At moments 0 and 1 the friend begins only now, so that a rival can turn up while the
            // player is cut off.
            if (isFirst && moment <= 1)
                friend.Search(search);
            Pass(length);
            game.Line.State = LineState.Working;
            wasCutOff = true;

            for (var waited = 0; !IsInPlace; waited++)
            {
                if (waited > SecondsToReturn)
                    Assert.Fail($"{story}, and then lost at {game.Route}; see {game.Screenshot($"outage-{seed}")}");
                Pass(1);
            }

            // The next outage opens its search from the hub, and a match still running would be
            // taken for its own.
            new Monkey(game, seed).ReturnToHub();
            game.Until(() => Ongoing is null);

            void Pass(double seconds)
            {
                // Time is rounded up to half seconds: 0.2 takes one step, and 0 takes none.
                for (var passed = 0.0; passed < seconds; passed += 0.5)
                {
                    game.Advance(0.5);
                    hadMatch |= Ongoing is not null;
                    sawResult |= IsAtResult;
                    // The friend joins late at random, with three chances in four at each step.
                    if (friend is { IsMatched: true, HasJoined: false } && dice.Next(4) > 0)
                        friend.Join();
                    Act();
                }
            }
        }

        /// <summary>Does something that a player might, who reads what is shown and does not sit still.</summary>
        void Act()
        {
            List<Target> wishes = ["OK", "Rejoin", "Stop waiting", "End turn", "Stake", "Cards", "Shop", "City"];
            if (dice.Next(50) == 0 && Table?.matchScreen?.phaseControls?.resignButton is { } retreat)
                wishes = [retreat];
            else if (game.CanClick("Stay"))
                wishes = ["Stay", "Retreat"];

            // Whoever stopped waiting has to go back by themselves.
            var wish = wasCutOff && game.CanClick("Rejoin") ? "Rejoin" : wishes[dice.Next(wishes.Count)];
            // A wish that is not on the screen is passed over, so many steps go by without a
            // click.
            if (game.PointOn(wish) is { } seen)
                game.Click(seen);
        }
    }
}
