/*
 * Stores a finished match's patches as a JSON object under the server's own user id and answers
 * the "find_replay" procedure from those objects. Save writes one and then prunes the collection,
 * so searches reach only what pruning has left. Find returns match ids and creation times, not the
 * patches.
 */
using System.Text.Json;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>Keeps the patches of the latest finished matches, where the client looks for a match that is gone.</summary>
static class Replays
{
    const string Collection = "replay_data";
    const int Kept = 50;

    public static void Register(Backend backend) =>
        backend.Procedures.Add<Search>("find_replay", (_, search) => new { Results = Find(backend, search) });

    public static void Save(Backend backend, MatchTerms terms, PatchLog log)
    {
        // Ids and names go into one flat list, so a single search text can match a player by
        // either.
        var players = terms.Contestants.SelectMany(contestant => new[] { contestant.UserId, contestant.Name });
        backend.Storage.SavePublic(
            Collection,
            terms.Id,
            Json.Write(
                new
                {
                    MatchId = terms.Id,
                    players,
                    StatePatchMessage = JsonElement.Parse(log.MessageFrom(0)),
                }
            )
        );
        // LIMIT -1 means no limit, which SQLite needs before an OFFSET: the newest 50 rows are
        // skipped and the rest deleted, so a 51st replay pushes out the oldest.
        backend.Database.Execute(
            "DELETE FROM objects WHERE rowid IN (SELECT rowid FROM objects WHERE user_id = $1 AND collection = $2 ORDER BY rowid DESC LIMIT -1 OFFSET $3)",
            ObjectStore.Server,
            Collection,
            Kept
        );
    }

    static IEnumerable<object> Find(Backend backend, Search search)
    {
        // A missing or unreadable start time sets no lower bound instead of failing the search.
        var since = DateTimeOffset.TryParse(search.StartTime, out var time) ? time : DateTimeOffset.MinValue;
        return backend
            .Database.Query(
                row => (MatchId: row.GetString(0), CreateTime: row.GetTime(1), Players: row.GetString(2)),
                "SELECT key, create_time, value ->> '$.players' FROM objects WHERE user_id = $1 AND collection = $2",
                ObjectStore.Server,
                Collection
            )
            .Where(replay =>
                replay.CreateTime >= since
                && Mentions(replay.MatchId, search.QueryMatchId)
                && Mentions(replay.Players, search.User)
            )
            .Select(replay => new { replay.MatchId, replay.CreateTime });
    }

    /// <summary>
    /// An omitted criterion becomes the empty string, which every text contains, so it filters
    /// nothing out.
    /// </summary>
    static bool Mentions(string text, string? wanted) =>
        text.Contains(wanted ?? "", StringComparison.OrdinalIgnoreCase);

    sealed record Search(string? QueryMatchId = null, string? StartTime = null, string? User = null);
}
