using System.Globalization;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace QuillmoorGames.Velk.LocalServer.Protocol;

/// <summary>Maps HTTP routes to handlers. A JSON handler runs as one transaction, and a refusal becomes its error answer.</summary>
public sealed class Routes(IEndpointRouteBuilder endpoints, Backend backend)
{
    /// <summary>The answer of a request that has nothing to report.</summary>
    public static readonly object Done = new();

    /// <summary>Maps a route, written like "GET /path", that needs no session.</summary>
    public void Open(string route, Func<Request, object> answer) =>
        Raw(
            route,
            async http =>
            {
                using var reader = new StreamReader(http.Request.Body);
                var request = new Request(http.Request, await reader.ReadToEndAsync(http.RequestAborted));
                await Send(http, backend.Database.Transact(() => Json.WriteAnswer(answer(request))));
            }
        );

    /// <summary>Maps a route that needs a game-server session.</summary>
    public void SignedIn(string route, Func<Request, Account, object> answer) =>
        Open(route, request => answer(request, backend.Sessions.Authenticate(request.BearerToken)));

    public void SignedIn(string route, Action<Request, Account> act) =>
        SignedIn(
            route,
            (request, account) =>
            {
                act(request, account);
                return Done;
            }
        );

    /// <summary>Maps a route whose handler writes its own response.</summary>
    public void Raw(string route, RequestDelegate handle)
    {
        var parts = route.Split(' ');
        endpoints.MapMethods(parts[1], [parts[0]], http => Guard(http, handle));
    }

    public static Task Send(HttpContext http, string json)
    {
        http.Response.ContentType = "application/json";
        return http.Response.WriteAsync(json);
    }

    async Task Guard(HttpContext http, RequestDelegate handle)
    {
        // Clients set their clocks by it.
        http.Response.Headers.Date = backend.Clock.GetUtcNow().ToString("R", CultureInfo.InvariantCulture);
        try
        {
            await handle(http);
        }
        catch (BadHttpRequestException e)
        {
            await Refuse(http, Refusal.Invalid(e.Message), e.StatusCode);
        }
        catch (Exception e)
            when (e is OperationCanceledException or IOException && http.RequestAborted.IsCancellationRequested)
        {
            // The client has gone, so nobody is left to answer.
        }
        catch (Exception e)
        {
            var refusal = backend.RefusalFor(e);
            await Refuse(http, refusal, refusal.HttpStatus);
        }
    }

    static Task Refuse(HttpContext http, Refusal refusal, int status)
    {
        if (http.Response.HasStarted)
            return Task.CompletedTask;

        http.Response.StatusCode = status;
        return Send(http, Json.WriteAnswer(new { Code = (int)refusal.Code, refusal.Message }));
    }
}
