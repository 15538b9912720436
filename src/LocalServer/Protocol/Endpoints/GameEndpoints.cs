/*
 * Passes procedure calls, the search for an unfinished match and leaderboard reads to the backend.
 * GET and POST calls share one handler, which adds the caller's session id so that Procedures can
 * leave that session out when it sends updates.
 */
namespace QuillmoorGames.Velk.LocalServer.Protocol.Endpoints;

/// <summary>Procedures, the match list and leaderboards.</summary>
static class GameEndpoints
{
    public static void Map(Routes routes, Backend backend)
    {
        object Call(Request request, Account account) =>
            backend.Procedures.Call(
                account.Id,
                backend.Sessions.IdOf(request.BearerToken),
                new(request.Route("id"), request.HasBody ? request.Body<string>() : null)
            );

        routes.SignedIn("GET /v2/rpc/{id}", Call);
        routes.SignedIn("POST /v2/rpc/{id}", Call);

        // The client's only query asks for its own unfinished match.
        routes.SignedIn(
            "GET /v2/match",
            (_, account) => new { Matches = new[] { backend.Matches.FindOngoing(account.Id) }.OfType<JoinedMatch>() }
        );

        routes.SignedIn(
            "GET /v2/leaderboard/{id}",
            (request, _) =>
            {
                var records = backend.Leaderboards.Standings(request.Route("id"));
                var owners = request.QueryList("owner_ids");
                // The page size limits only the first list; an owner ranked below that page is
                // still found, because the second list searches all standings.
                return new
                {
                    Records = records.Take(request.PageSize),
                    OwnerRecords = records.Where(record => owners.Contains(record.OwnerId)),
                };
            }
        );
    }
}
