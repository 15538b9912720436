/*
 * Computes a leaderboard from scratch on each call; nothing is stored between calls. Standings
 * gets unplaced entries from Entries, which chooses the source by leaderboard id, then sorts them
 * and numbers the places. Record turns each one into the outgoing shape. PlayersBy supplies the
 * player entries of both boards, with the score measure passed in.
 */
namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>One line of a leaderboard, with its metadata as JSON inside a string.</summary>
public sealed record LeaderboardRecord(
    string LeaderboardId,
    string OwnerId,
    string Username,
    long Rank,
    long Score,
    long Subscore,
    string Metadata
);

/// <summary>The ladder's and the chronicle's leaderboards, made from this server's players and the authored rivals.</summary>
public sealed class Leaderboards(Backend backend)
{
    /// <summary>
    /// The sort is stable and places are plain positions, so equal scores get successive places,
    /// not a shared one.
    /// </summary>
    public List<LeaderboardRecord> Standings(string id) =>
        [
            .. Entries(id)
                .OrderByDescending(entry => (entry.Score, entry.Subscore))
                .Select((entry, index) => Record(id, entry, index + 1)),
        ];

    static LeaderboardRecord Record(string id, Entry entry, int place)
    {
        var metadata = new Dictionary<string, object> { ["DisplayName"] = entry.Name, ["Cosmetics"] = entry.Cosmetics };
        return new(id, entry.OwnerId, entry.Name, place, entry.Score, entry.Subscore, Json.Write(metadata));
    }

    IEnumerable<Entry> Entries(string id)
    {
        // Rivals carry subscore 0 and come first, so a player of equal rank stands above a rival
        // only with favour in that rank.
        if (id == Catalogue.Ladder.Id)
            return Ranked
                .RivalsAt(backend.Clock.GetUtcNow())
                .Select(rival => new Entry(rival.Id, rival.Name, rival.Cosmetics, rival.Rank, 0))
                .Concat(PlayersBy(profile => (profile.Ranked.Rank, profile.Ranked.FavourInRank)));
        // Players who have passed no level are left out here, while the ladder lists rank 0 too.
        if (id == $"chronicle_{Catalogue.Chronicle.Id}")
            return PlayersBy(profile => (profile.Chronicle.LevelsPassed, 0)).Where(entry => entry.Score > 0);

        throw Refusal.NotFound("Leaderboard not found.");
    }

    IEnumerable<Entry> PlayersBy(Func<Profile, (int Score, int Subscore)> measure) =>
        backend
            .Accounts.All()
            .Select(account =>
            {
                var profile = backend.Players.Read(account.Id);
                var (score, subscore) = measure(profile);
                return new Entry(account.Id, account.DisplayName, profile.Equipped, score, subscore);
            });

    sealed record Entry(string OwnerId, string Name, Dictionary<string, string> Cosmetics, int Score, int Subscore);
}
