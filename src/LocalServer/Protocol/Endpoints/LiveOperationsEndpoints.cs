/*
 * Answers the live-operations client, whose sessions are begun, refreshed and checked by live
 * methods of their own. Signing in and refreshing need the live-operations key; the other routes
 * go through the local SignedIn, which checks the bearer token first. Flags and live events are
 * name and value pairs that Named filters for the answer.
 */
namespace QuillmoorGames.Velk.LocalServer.Protocol.Endpoints;

/// <summary>The live-operations service: its sessions, flags and live events.</summary>
static class LiveOperationsEndpoints
{
    public static void Map(Routes routes, Backend backend)
    {
        var sessions = backend.Sessions;
        routes.Open(
            "POST /v1/authenticate",
            request =>
            {
                request.RequireKey(backend.Options.LiveOperationsKey);
                return sessions.BeginLive(request.Body<Identity>().Id);
            }
        );
        routes.Open(
            "POST /v1/authenticate/refresh",
            request =>
            {
                request.RequireKey(backend.Options.LiveOperationsKey);
                return sessions.RefreshLive(request.Body<SessionTokens>().RefreshToken);
            }
        );

        // The result of AuthenticateLive is dropped, so only an exception from it keeps the answer
        // from running.
        void SignedIn(string route, Func<Request, object> answer) =>
            routes.Open(
                route,
                request =>
                {
                    sessions.AuthenticateLive(request.BearerToken);
                    return answer(request);
                }
            );

        SignedIn(
            "POST /v1/authenticate/logout",
            request =>
            {
                sessions.End(request.BearerToken);
                return Routes.Done;
            }
        );

        // Every player gets the same flags, so their properties decide nothing.
        SignedIn("PUT /v1/properties", _ => Routes.Done);
        SignedIn("GET /v1/flag", request => new { Flags = Named(backend.Flags, request) });
        SignedIn(
            "GET /v1/live-event",
            request => new { LiveEvents = Named(News.LiveEvents(backend.Clock.GetUtcNow(), request.Origin), request) }
        );
    }

    /// <summary>
    /// An empty list of names selects everything; otherwise only the listed names are returned, and
    /// a name without a value is simply absent.
    /// </summary>
    static IEnumerable<object> Named(IEnumerable<KeyValuePair<string, string>> values, Request request)
    {
        var names = request.QueryList("names");
        return values
            .Where(value => names is [] || names.Contains(value.Key))
            .Select(value => new { Name = value.Key, value.Value });
    }

    sealed record Identity(string Id);
}
