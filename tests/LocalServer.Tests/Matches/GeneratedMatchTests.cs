using System.Diagnostics;
using QuillmoorGames.Velk.LocalServer.Content;
using QuillmoorGames.Velk.LocalServer.Matches;
using QuillmoorGames.Velk.LocalServer.Matches.Computer;
using QuillmoorGames.Velk.LocalServer.Matches.Rules;
using QuillmoorGames.Velk.LocalServer.Progression;
using QuillmoorGames.Velk.Tests;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

public sealed class GeneratedMatchTests
{
    static readonly Entrant Beginner = new(
        "beginner",
        "Beginner",
        Rank: 0,
        Cosmetics: new Dictionary<string, string>(),
        [.. Rulebook.StarterDecks[0].Cards.Select(id => new DeckEntry(id, new(id)))]
    );

    [Fact]
    public void EveryMatchEndsSoundlyAndBetweenThemEveryAbilityActs()
    {
        var acted = new HashSet<Ability>();
        foreach (var states in Enumerable.Range(0, 2000).AsParallel().Select(RandomMatches.Play))
        {
            foreach (var state in states)
                Assert.True(
                    state.Teams.All(IsSound) && (state.Prompt is not TurnPrompt || !Slot.All.Any(state.IsContested)),
                    $"Seed {state.Setup.Seed}"
                );
            Assert.DoesNotContain(states[^1].OnBoard(), card => card.Spent);
            acted.UnionWith(
                states[^1]
                    .Teams.SelectMany(team => team.Cards)
                    .SelectMany(card => card.Rules.Abilities.Where((_, index) => card.Tallies[index].Successes > 0))
            );
        }

        Assert.Empty(
            Rulebook
                .Cards.Values.SelectMany(card => card.Abilities)
                .Where(ability => !ability.IsContinuous)
                .Except(acted)
        );

        static bool IsSound(Team team) =>
            team.Blood >= 0
            && team.Count(Zone.Hand) <= MatchSetup.MaxHandSize
            && team.Cards.All(card => card.Zone == Zone.Active ? team[card.Slot!] == card : card.Slot is null);
    }

    [Fact]
    public void TheComputerBeatsRandomPlayEvenAtItsMostCareless()
    {
        var wins = Enumerable
            .Range(0, 100)
            .AsParallel()
            .Count(seed =>
                RandomMatches
                    .Play(
                        RandomMatches.Setup(seed),
                        new RandomPlayer(seed),
                        new Tactician(seed, Tactician.MostCareless)
                    )[^1]
                    .Ending!.Winner == 1
            );

        Assert.InRange(wins, 75, 100);
    }

    [Theory]
    [InlineData(0, 55, 65, 30, 50)]
    [InlineData(10, 40, 55, 20, 35)]
    [InlineData(20, 15, 30, 5, 20)]
    public void TheFirstRivalsCanBeBeatenAndTheyGetBetter(
        int rank,
        int fewestWins,
        int mostWins,
        int fewestOfADabbler,
        int mostOfADabbler
    )
    {
        Assert.InRange(WinsOf(seed => new Newcomer(seed)), fewestWins, mostWins);
        Assert.InRange(WinsOf(seed => new Dabbler(seed)), fewestOfADabbler, mostOfADabbler);

        int WinsOf(Func<int, IComputerPlayer> player) =>
            WinsInAHundred(seed => Fixtures.Training(Beginner with { Rank = rank }, default, seed), player);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void NoCardOfTheFirstRivalsIsNew(int rank) =>
        Assert.All(
            Enumerable.Range(0, 20),
            seed =>
            {
                var decks = Fixtures.Training(Beginner with { Rank = rank }, default, seed).Setup.Decks;
                Assert.Subset(decks[0].ToHashSet(), decks[1].ToHashSet());
            }
        );

    [Fact]
    public void HalfTheMatchesAwayFromTheFeaturedPlaceAreWhereATaskLeads()
    {
        var seeker = Beginner with { SoughtLocations = ["great_forge"] };
        var places = Enumerable
            .Range(0, 2000)
            .Select(_ => Fixtures.Duel(Beginner, seeker, isRanked: true, DateTimeOffset.UnixEpoch).Setup.LocationId)
            .ToLookup(id => id == "great_forge");

        // A third is at the featured place, and the lot falls on the forge by itself now and then.
        Assert.InRange(places[true].Count(), 700, 900);
        Assert.All(
            Enumerable.Range(0, 20),
            seed =>
                Assert.Equal(
                    Fixtures.Training(Beginner, default, seed).Setup.LocationId,
                    Fixtures.Training(seeker, default, seed).Setup.LocationId
                )
        );
    }

    [Fact]
    public void NeitherSeatIsFavoured()
    {
        var winners = Enumerable
            .Range(0, 200)
            .AsParallel()
            .Select(seed =>
                RandomMatches
                    .Play(RandomMatches.Setup(seed), new Tactician(seed), new Tactician(~seed))[^1]
                    .Ending!.Winner
            )
            .ToList();

        Assert.All(Team.Both, team => Assert.InRange(winners.Count(winner => winner == team), 0, 120));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0, 2)]
    [InlineData(1, 2)]
    public void TheStarterDecksAreAnEvenMatch(params int[] pair)
    {
        List<DeckCard[]> decks =
        [
            .. pair.Select(index => Rulebook.StarterDecks[index].Cards.Select(id => new DeckCard(id)).ToArray()),
        ];
        var wins = Enumerable
            .Range(0, 200)
            .AsParallel()
            .Count(seed =>
            {
                var setup = RandomMatches.Setup(seed) with { Decks = decks };
                return RandomMatches.Play(setup, new Tactician(seed), new Tactician(~seed))[^1].Ending!.Winner == 0;
            });

        Assert.InRange(wins, 80, 120);
    }

    [Theory]
    [InlineData(1, 75, 95)]
    [InlineData(4, 45, 65)]
    [InlineData(7, 20, 40)]
    public void TheChronicleRisesFromAnEasyMatchToARealOne(int level, int fewestWins, int mostWins)
    {
        var wins = WinsInAHundred(seed => Fixtures.Chronicle(Beginner, level, seed), seed => new Newcomer(seed));
        Assert.InRange(wins, fewestWins, mostWins);
    }

    [Fact]
    public void ABeginnersDeckHoldsItsOwnAgainstAFullCollection()
    {
        var wins = Enumerable
            .Range(0, 200)
            .AsParallel()
            .Count(seed =>
            {
                DeckCard[] own = [.. Rulebook.StarterDecks[0].Cards.Select(id => new DeckCard(id))];
                var (beginner, setup) = (seed % 2, RandomMatches.Setup(seed));
                setup = setup with { Decks = [.. setup.Decks.Select((deck, team) => team == beginner ? own : deck)] };
                return RandomMatches.Play(setup, new Tactician(seed), new Tactician(~seed))[^1].Ending!.Winner
                    == beginner;
            });

        Assert.InRange(wins, 80, 140);
    }

    [Fact]
    public void TheComputerAnswersAtOnce()
    {
        var turns = Enumerable
            .Range(0, 5)
            .SelectMany(RandomMatches.Play)
            .Where(state => state.Prompt is TurnPrompt && state.WaitsFor(0));

        // The best of a few tries, so that a busy machine is not taken for a slow computer.
        Assert.All(
            turns,
            state => Assert.Contains(Enumerable.Range(0, 10), _ => TimeToAnswer(state) < TimeSpan.FromMilliseconds(100))
        );

        static TimeSpan TimeToAnswer(MatchState state)
        {
            var watch = Stopwatch.StartNew();
            new Tactician(1).Answer(state, 0);
            return watch.Elapsed;
        }
    }

    /// <summary>How many in a hundred matches against the computer somebody wins.</summary>
    static int WinsInAHundred(Func<int, MatchTerms> match, Func<int, IComputerPlayer> player)
    {
        const int matches = 200;
        return Enumerable.Range(1, matches).AsParallel().Count(HasWon) * 100 / matches;

        bool HasWon(int seed)
        {
            var terms = match(seed);
            var rival = new Tactician(terms.Computer!.Seed, terms.Computer.Carelessness);
            return RandomMatches.Play(terms.Setup, player(seed), rival)[^1].Ending!.Winner == 0;
        }
    }
}
