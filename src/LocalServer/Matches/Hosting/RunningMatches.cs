using QuillmoorGames.Velk.LocalServer.Matches.Rules;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>
/// Keeps the terms and the events of every unfinished match, so that it outlives the server. They are enough to rebuild
/// it, since the rules and the computer depend on nothing else.
/// </summary>
sealed class RunningMatches(Database database)
{
    /// <summary>Under other rules or with other cards, the same events would make another match.</summary>
    static readonly string Rules = typeof(MatchRules).Module.ModuleVersionId.ToString();

    public void Add(MatchTerms terms) =>
        database.Execute("INSERT INTO matches VALUES ($1, $2, $3)", terms.Id, Rules, Json.Write(terms));

    public void Add(string matchId, MatchEvent moved) =>
        database.Execute("INSERT INTO match_events (match_id, value) VALUES ($1, $2)", matchId, Json.Write(moved));

    public void Remove(string matchId) => database.Execute("DELETE FROM matches WHERE id = $1", matchId);

    /// <summary>The ids of the matches that this server can go on with. It forgets the others.</summary>
    public List<string> List()
    {
        database.Execute("DELETE FROM matches WHERE rules <> $1", Rules);
        return database.QueryTexts("SELECT id FROM matches");
    }

    public (MatchTerms Terms, IEnumerable<MatchEvent> Events) Read(string matchId) =>
        (
            Json.Read<MatchTerms>(database.QueryTexts("SELECT terms FROM matches WHERE id = $1", matchId).Single()),
            database
                .QueryTexts("SELECT value FROM match_events WHERE match_id = $1 ORDER BY position", matchId)
                .Select(Json.Read<MatchEvent>)
        );
}
