/*
 * Tests the server as a process on a machine: claiming its port, starting and stopping, surviving
 * damaged or copied data files, and withstanding bad requests and clients. Each test builds its
 * own TestServer, because several need special options, a second server on copied data, or a
 * server that has been stopped. Options callbacks run before the server opens its data folder, and
 * two tests use that moment to place files there. Requests are mostly written by hand over HTTP or
 * a raw socket, since a regular client would not send them.
 */
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text.Json.Nodes;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class HostTests
{
    [Fact]
    public async Task ASecondStartUsesTheServerThatAlreadyAnswers()
    {
        await using var host = new TestServer();

        // Reserve gives no socket when a server of this kind already answers on the port, which
        // tells the second start to use that one.
        Assert.Null(VelkServer.Reserve(host.Server.Port));

        // The port of a server that has stopped may be another's by now, but nobody can take one that is held.
        using var silent = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        // Port 0 lets the system pick a free port. The socket is bound but never listens, so the
        // port is held and yet nothing answers on it.
        silent.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        Assert.False(await VelkServer.IsRunning(((IPEndPoint)silent.LocalEndPoint!).Port));
    }

    [Fact]
    public async Task AClientThatComesBeforeTheServerIsKeptWaiting()
    {
        await using var host = new TestServer();
        // Only the options and data folder of this host are wanted; its server must let go of them
        // before another can start with the same ones.
        await host.Server.DisposeAsync();
        var reserved = VelkServer.Reserve(0)!;

        // Deliberately not awaited: no server exists yet, so the answer can come only after Start
        // below.
        var asking = VelkServer.IsRunning(((IPEndPoint)reserved.LocalEndPoint!).Port);
        // A listening socket becomes readable when a connection is waiting. This proves that the
        // client arrived before the server started, and fails after 10 seconds if none comes.
        Assert.True(reserved.Poll(TimeSpan.FromSeconds(10), SelectMode.SelectRead));
        await using var server = await VelkServer.Start(host.Options, reserved);

        Assert.True(await asking);
    }

    [Fact]
    public async Task APortHeldByAnotherProgramIsNamedInTheError()
    {
        await using var host = new TestServer();
        // Unlike the silent socket above, this one really listens, as another program would.
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        var port = ((IPEndPoint)other.LocalEndpoint).Port;

        var error = await Assert.ThrowsAsync<PortInUseException>(() =>
            VelkServer.Start(host.Options with { Port = port })
        );

        Assert.Contains($"{port}", error.Message);
    }

    [Fact]
    public async Task ListensOnLoopbackOnly()
    {
        await using var host = new TestServer();

        var listeners = System
            .Net.NetworkInformation.IPGlobalProperties.GetIPGlobalProperties()
            .GetActiveTcpListeners();

        // The list covers the whole machine, so it is filtered by port. Listening on all
        // addresses, or on IPv6 as well, would change the result from the single loopback address.
        Assert.Equal(
            [IPAddress.Loopback],
            listeners.Where(listener => listener.Port == host.Server.Port).Select(listener => listener.Address)
        );
    }

    [Fact]
    public async Task PurchasesAndSessionsSurviveAKill()
    {
        await using var host = new TestServer();
        var player = await host.SignIn();
        await player.Call("buy_shop_items", new { Id = "offer_coins_150" });
        var wallet = await player.Wallet();

        // The files of a server that is still running are what a kill would leave.
        await using var revived = new TestServer(options =>
        {
            // The -shm file is SQLite's shared-memory index, which it rebuilds from the
            // write-ahead log. The log itself is copied, as it can hold commits that have not
            // reached the main file.
            foreach (var file in Directory.GetFiles(host.Options.DataFolder).Where(file => !file.EndsWith("-shm")))
                CopyWhileOpen(file, Path.Combine(options.DataFolder, Path.GetFileName(file)));
            return options;
        });

        // Uses the session issued by the first server, so the check covers the sign-in as well as
        // the balances.
        Assert.True(JsonNode.DeepEquals(wallet, await new TestPlayer(revived.NewClient(), player.Session).Wallet()));
    }

    [Fact]
    public async Task ClientsAreToldWhichFileIsDamaged()
    {
        // Set inside the callback, where the data folder is known, and read by the assertions
        // afterwards.
        var file = "";
        await using var host = new TestServer(options =>
        {
            file = Path.Combine(options.DataFolder, "server.db");
            File.WriteAllText(file, new('x', 5000));
            // The fault is expected here, so its report is discarded.
            return options with { ReportFault = _ => { } };
        });

        var notice = JsonNode.Parse(await host.Http.GetStringAsync("/maintenance_mode"));

        Assert.Contains(file, notice.Text("reason"));
        // The unchanged length shows that the damaged file was left in place and not replaced by a
        // new database.
        Assert.Equal(5000, new FileInfo(file).Length);
    }

    [Fact]
    public async Task AClientThatNeverReadsIsCutOff()
    {
        await using var host = new TestServer();
        var player = await host.SignIn();
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(
            new($"ws://127.0.0.1:{host.Server.Port}/ws?token={player.Session.AuthToken}"),
            TestContext.Current.CancellationToken
        );
        // Each request is small but asks for a reply that this test never receives, so unsent
        // replies pile up on the server's side.
        var request = """{"cid":"1","rpc":{"id":"get_locations"}}"""u8.ToArray();
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(60));

        // The loop can end only by an exception, either because the connection was cut or because
        // 60 seconds ran out. The check on patience below tells the two apart.
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            while (true)
                await socket.SendAsync(request, WebSocketMessageType.Text, endOfMessage: true, patience.Token);
        });

        Assert.False(patience.IsCancellationRequested);
        // Losing the socket must not harm the player's session or the server, so an ordinary
        // request still has to work.
        Assert.Equal("COINS", (await player.Wallet()).AsObject().First().Key);
    }

    /// <summary>
    /// Several storage cases put a valid object a/b before an invalid one. The whole request must
    /// then be refused, and a/b must not have been written.
    /// </summary>
    [Theory]
    [InlineData("PUT", "/v2/storage", "{")]
    [InlineData("PUT", "/v2/storage", "null")]
    [InlineData("PUT", "/v2/storage", """{"objects":[{"collection":"a","key":"b","value":"{}"},null]}""")]
    [InlineData(
        "PUT",
        "/v2/storage",
        """{"objects":[{"collection":"a","key":"b","value":"{}"},{"collection":"a","key":"c","value":"[]"}]}"""
    )]
    [InlineData("PUT", "/v2/account", """{"display_name":7}""")]
    [InlineData("POST", "/v2/rpc/buy_shop_items", """ "{\"Id\":null}" """)]
    [InlineData("POST", "/v2/rpc/claim_collection_reward", """ "{\"level_index\":-1}" """)]
    [InlineData("POST", "/v2/rpc/unlock_cards", """ "{\"full_card_ids\":[null]}" """)]
    [InlineData("POST", "/v2/rpc/upgrade_card", """ "not JSON" """)]
    [InlineData("POST", "/v2/rpc/no_such_procedure", "\"\"")]
    [InlineData("GET", "/v2/notification?limit=many", "")]
    [InlineData("PUT", "/v2/storage", "oversized")]
    public async Task ABadRequestIsRefusedAndChangesNothing(string method, string path, string body)
    {
        await using var host = new TestServer();
        var player = await host.SignIn();
        // Attribute arguments must be constants, so the case passes a marker and the body of over
        // 300,000 characters is built here.
        if (body == "oversized")
            body =
                $$"""{"objects":[{"collection":"a","key":"b","value":"{\"x\":\"{{new string('x', 300_000)}}\"}"}]}""";
        using var request = new HttpRequestMessage(new(method), path) { Content = new StringContent(body) };
        request.Headers.Authorization = new("Bearer", player.Session.AuthToken);
        // Makes the client wait for the server's consent before sending the body. An early refusal
        // then arrives as a response, not as a connection broken in the middle of sending.
        request.Headers.ExpectContinue = true;

        var response = await host.Http.SendAsync(request);

        Assert.InRange((int)response.StatusCode, 400, 499);
        Assert.Null(await player.Read("a", "b", player.Id));
    }

    [Fact]
    public async Task LiveOperationsServeFlagsAndNewsToTheirOwnSessionsOnly()
    {
        await using var host = new TestServer(options =>
            options with
            {
                Flags = new Dictionary<string, string> { ["ShowCardLore"] = "false" },
            }
        );
        // Returns the parsed body whatever the status code, so that refusals can be examined too.
        async Task<JsonNode> Ask(HttpMethod method, string path, string scheme, string credentials, string body = "")
        {
            using var request = new HttpRequestMessage(method, path)
            {
                Content = new StringContent(body),
                Headers = { Authorization = new(scheme, credentials) },
            };
            return JsonNode.Parse(await (await host.Http.SendAsync(request)).Content.ReadAsStringAsync())!;
        }

        // Basic credentials are "user:password" in Base64; the key is the user name and the
        // password is left empty.
        var key = Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes($"{host.Options.LiveOperationsKey}:"));
        var token = (await Ask(HttpMethod.Post, "/v1/authenticate", "Basic", key, """{"id":"someone"}""")).Text(
            "token"
        );

        var flags = await Ask(HttpMethod.Get, "/v1/flag?names=ShowCardLore&names=Undefined", "Bearer", token);
        // Two names were asked for but one is defined. Single requires that the undefined one is
        // left out and not returned with a made-up value.
        Assert.Equal("false", flags.At("flags").Each().Single().Text("value"));
        Assert.StartsWith(
            "news",
            (await Ask(HttpMethod.Get, "/v1/live-event", "Bearer", token)).Text("live_events/0/name")
        );
        // The token from /v1/authenticate is valid for flags and events but must not open a game
        // account. The next line checks that a made-up token does not open the flags either.
        Assert.Equal(16, (await Ask(HttpMethod.Get, "/v2/account", "Bearer", token)).Int("code"));
        Assert.Equal(16, (await Ask(HttpMethod.Get, "/v1/flag", "Bearer", "forged")).Int("code"));
    }

    /// <summary>
    /// Sharing must include writing because the running server still has the file open for writing;
    /// on Windows, an open that shares only reading would fail.
    /// </summary>
    static void CopyWhileOpen(string from, string to)
    {
        using var source = new FileStream(from, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        using var copy = File.Create(to);
        source.CopyTo(copy);
    }
}
