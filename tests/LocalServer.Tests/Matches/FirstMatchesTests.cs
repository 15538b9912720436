using QuillmoorGames.Velk.LocalServer.Matches;
using QuillmoorGames.Velk.LocalServer.Matches.Computer;
using QuillmoorGames.Velk.LocalServer.Progression;
using QuillmoorGames.Velk.Tests;

namespace QuillmoorGames.Velk.LocalServer.Tests.Matches;

/// <summary>
/// Follows new players of all kinds through their first matches against the computer. Takes minutes, so run it after a change
/// of how the computer plays, or of what a match does to a player's form.
/// </summary>
public sealed class FirstMatchesTests : IAsyncDisposable
{
    const int Players = 400;

    /// <summary>In points of a hundred.</summary>
    const int Tolerance = 5;

    static readonly Dictionary<string, Func<int, IComputerPlayer>> Kinds = new()
    {
        ["newcomer"] = seed => new Newcomer(seed),
        ["dabbler"] = seed => new Dabbler(seed),
        ["climber"] = seed => new Climber(seed),
        ["good player"] = seed => new Tactician(~seed),
    };

    readonly TestServer host = new();

    MatchParticipation Participation => host.Server.Backend.MatchParticipation;

    public ValueTask DisposeAsync() => host.DisposeAsync();

    [Theory(Explicit = true)]
    [InlineData("newcomer", 62, 56)]
    [InlineData("dabbler", 39, 53)]
    [InlineData("climber", 83, 61)]
    [InlineData("good player", 89, 64)]
    public async Task TheRivalsSoonMatchThePlayer(string kind, int winsOfTheFirst, int winsOfTheSeventhToTenth)
    {
        var careers = await Follow(kind, matches: 10);

        Assert.InRange(Wins(..1) - winsOfTheFirst, -Tolerance, Tolerance);
        Assert.InRange(Wins(6..) - winsOfTheSeventhToTenth, -Tolerance, Tolerance);

        double Wins(Range matches) =>
            100 * careers.SelectMany(career => career[matches]).Average(result => result == MatchResult.Won ? 1 : 0);
    }

    [Fact(Explicit = true)]
    public async Task FewLoseFiveInARow()
    {
        var careers = await Follow("dabbler", matches: 20);
        var unlucky = careers.Count(career =>
            Enumerable.Range(0, 16).Any(from => career[from..(from + 5)].All(result => result == MatchResult.Lost))
        );
        Assert.InRange(100 * unlucky / Players, 0, 10);
    }

    async Task<List<MatchResult[]>> Follow(string kind, int matches)
    {
        var players = await Task.WhenAll(Enumerable.Range(0, Players).Select(_ => host.SignIn()));
        return
        [
            .. players
                .Index()
                .AsParallel()
                .Select(player =>
                    Enumerable
                        .Range(0, matches)
                        .Select(match => Play(player.Item.Id, Kinds[kind], seed: 100 * player.Index + match))
                        .ToArray()
                ),
        ];
    }

    MatchResult Play(string userId, Func<int, IComputerPlayer> kind, int seed)
    {
        var terms = Fixtures.Training(Participation.Enter(userId, deckId: null), default, seed);
        var rival = new Tactician(terms.Computer!.Seed, terms.Computer.Carelessness);
        var end = RandomMatches.Play(terms.Setup, kind(seed), rival)[^1];
        var result = end.Ending!.Winner switch
        {
            null => MatchResult.Drawn,
            0 => MatchResult.Won,
            _ => MatchResult.Lost,
        };
        Participation.Settle(userId, new(result, terms.Setup.LocationId) { Stake = end.Stake, CountsForForm = true });
        return result;
    }
}
