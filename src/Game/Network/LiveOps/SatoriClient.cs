/*
 * Turns each call of the interface into one HTTP request with a JSON body and reads the JSON
 * reply. The public methods choose path, body and credentials and hand them to Send, which runs
 * its local Ask through Persist for the repeats and then sorts replies from refusals. Signing in
 * and renewing use the application's key; the other calls carry the session's own token.
 */
using System.Net.Http.Headers;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Network.LiveOps;

/// <summary>Speaks the live-operations service's HTTP interface.</summary>
/// <remarks>
/// The game goes by some answers, such as the tutorial's flag, until it ends. So a request whose answer is lost, on the line
/// or behind a gateway, is repeated a few times, and none does harm twice. A refusal is taken at its word, and so is a
/// connection that cannot be made.
/// </remarks>
public sealed class SatoriClient(string scheme, string host, int port, string apiKey) : ISatoriClient
{
    /// <summary>
    /// Repeats come on top of the first request, so a call sends at most three.
    /// </summary>
    const int Repeats = 2;

    /// <summary>
    /// Serves both as the patience with a slow answer and as the least time between two requests.
    /// </summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(2);

    /// <summary>
    /// The closing slash matters: "flag" resolves to "/v1/flag", but against "v1" without it, it
    /// would replace that segment.
    /// </summary>
    readonly Uri address = new UriBuilder(scheme, host, port, "v1/").Uri;
    readonly AuthenticationHeaderValue asApplication = new(
        "Basic",
        Convert.ToBase64String(Encoding.UTF8.GetBytes(apiKey + ":"))
    );

    public async Task<SatoriSession> Authenticate(
        string identityId,
        IReadOnlyDictionary<string, string> defaultProperties
    ) =>
        ToSession(
            await Send(
                HttpMethod.Post,
                "authenticate",
                asApplication,
                new { id = identityId, @default = defaultProperties }
            )
        );

    public async Task<SatoriSession> RefreshSession(SatoriSession session) =>
        ToSession(
            await Send(
                HttpMethod.Post,
                "authenticate/refresh",
                asApplication,
                new { refresh_token = session.RefreshToken }
            )
        );

    public Task LogOut(SatoriSession session) =>
        Send(
            HttpMethod.Post,
            "authenticate/logout",
            As(session),
            new { token = session.AuthToken, refresh_token = session.RefreshToken }
        );

    public Task UpdateProperties(
        SatoriSession session,
        IReadOnlyDictionary<string, string> defaultProperties,
        bool recompute
    ) => Send(HttpMethod.Put, "properties", As(session), new { @default = defaultProperties, recompute });

    public async Task<Flag> GetFlag(SatoriSession session, string name, string? defaultValue = null)
    {
        var reply = await Send(HttpMethod.Get, "flag" + Query([name]), As(session));
        // A flag that is found is returned even if its value is null; the default stands in only
        // for a missing one.
        return reply["flags"]?.ToObject<Flag[]>()?.FirstOrDefault(flag => flag.Name == name)
            ?? new Flag(name, defaultValue ?? throw new KeyNotFoundException($"The flag '{name}' is not defined."));
    }

    public async Task<IReadOnlyList<LiveEvent>> GetLiveEvents(SatoriSession session, IEnumerable<string>? names = null)
    {
        var reply = await Send(HttpMethod.Get, "live-event" + Query(names ?? []), As(session));
        return reply["live_events"]?.ToObject<LiveEvent[]>() ?? [];
    }

    async Task<JObject> Send(
        HttpMethod method,
        string path,
        AuthenticationHeaderValue authorisation,
        object? body = null
    )
    {
        var response = await Persist(Ask);
        var text = Encoding.UTF8.GetString(response.Body);
        // Checked after Persist, so a refusal is not repeated.
        if (response.ResponseCode is < 200 or >= 300)
            throw Refusal(response.ResponseCode, text);
        return text.Length == 0 ? [] : JObject.Parse(text);

        async Task<HttpResponse> Ask()
        {
            // Built anew for each attempt, because HttpClient messages cannot be sent twice.
            using var request = new HttpRequestMessage(method, new Uri(address, path));
            request.Headers.Authorization = authorisation;
            if (body is not null)
                request.Content = new StringContent(
                    JsonConvert.SerializeObject(body),
                    Encoding.UTF8,
                    "application/json"
                );
            var answer = await WebRequests.Send(request);
            // Thrown rather than returned, so that Persist sees a lost answer and not a refusal by
            // the service.
            return Utils.IsFromGateway(answer.ResponseCode) ? throw new NoAnswer() : answer;
        }
    }

    /// <summary>
    /// Asks again while no usable answer has come. On a silent line, requests go out at 0, 2 and 4
    /// seconds, and the earlier ones stay in the running. If the first fails at 0.5 seconds with
    /// its answer lost, the second still waits until 2 seconds. After the last repeat, it waits for
    /// whatever comes, and a failure reaches the caller.
    /// </summary>
    static async Task<HttpResponse> Persist(Func<Task<HttpResponse>> ask)
    {
        var answer = ask();
        for (var repeats = 0; repeats < Repeats; repeats++)
        {
            var pause = Wait.For(Pause);
            await Task.WhenAny(answer, pause);
            // A completed task ends the loop unless its failure counts as lost, so success and
            // other failures leave at once.
            if (answer.IsCompleted && !IsLost(answer, repeats))
                break;

            await pause;
            answer = FirstOf(answer, ask());
        }
        return await answer;
    }

    /// <summary>Once the line has lost something, it may be down for a while.</summary>
    static bool IsLost(Task answer, int repeats) =>
        answer.Exception?.InnerException is { } failure
        && (repeats > 0 ? failure.IsOffline() : failure.HasLostAnswer());

    /// <summary>On a slow line, the first answer may still be on its way.</summary>
    static async Task<HttpResponse> FirstOf(Task<HttpResponse> earlier, Task<HttpResponse> later)
    {
        // If the earlier task has already failed, WhenAny gives it at once, and the later one then
        // decides. When both fail, the caller sees the failure of the one that finished last.
        var first = await Task.WhenAny(earlier, later);
        var other = first == earlier ? later : earlier;
        return await (first.IsFaulted ? other : first);
    }

    static SatoriApiException Refusal(int status, string text)
    {
        // Used when the error names no message or is not JSON; a status of 500 gives "The
        // live-operations service answered 500".
        var unexplained = $"The live-operations service answered {status}";
        try
        {
            var error = JObject.Parse(text);
            return new SatoriApiException(
                (string?)error["message"] ?? unexplained,
                (int?)error["code"] ?? (int)Utils.GRPCStatusCodes.Unknown
            );
        }
        catch (JsonException)
        {
            // A gateway in front of the service answers in HTML.
            return new SatoriApiException(unexplained, (int)Utils.GRPCStatusCodes.Unknown);
        }
    }

    static AuthenticationHeaderValue As(SatoriSession session) => new("Bearer", session.AuthToken);

    /// <summary>
    /// Repeats the parameter for each name, escaped: "a b" and "c" give "?names=a%20b&amp;names=c".
    /// With no names, only the question mark is left.
    /// </summary>
    static string Query(IEnumerable<string> names) =>
        "?" + string.Join('&', names.Select(name => "names=" + Uri.EscapeDataString(name)));

    static SatoriSession ToSession(JObject reply) =>
        new((string?)reply["token"] ?? "", (string?)reply["refresh_token"] ?? "");
}
