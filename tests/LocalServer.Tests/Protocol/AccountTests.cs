/*
 * Exercises sign-in, sessions, device links, profiles and the realtime socket through the Nakama
 * client, as a game would use them. Each test starts from an account made by host.SignIn or from a
 * bare client, performs a chain of calls, and matches refusals by their message. Many checks
 * depend on order: a call is first shown to work, or to be refused, so that a later change in the
 * result can only come from the step between. Where an account must be found again or shared
 * between players, the tests use the fixed Device id.
 */
using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Nakama;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class AccountTests : IAsyncDisposable
{
    /// <summary>
    /// Can be reused across tests because each one runs against its own server.
    /// </summary>
    const string Device = "a-device-of-ours";

    readonly TestServer host = new();

    public ValueTask DisposeAsync() => host.DisposeAsync();

    [Fact]
    public async Task OnlyASignInThatAsksForItMakesAnAccount()
    {
        var client = host.NewClient();

        // Account creation is on by default in the client, so it is the version_check variable
        // that must stop this call from making one.
        await client
            .AuthenticateDeviceAsync(Device, vars: new() { ["version_check"] = "true" })
            .ShouldBeRefused("valid client version");
        await client.AuthenticateDeviceAsync(Device, create: false).ShouldBeRefused("User account not found");
        await host.NewClient("wrong key").AuthenticateDeviceAsync(Device).ShouldBeRefused("Server key invalid");

        // Created being true also proves that the three refused calls above left no account
        // behind.
        var created = await client.AuthenticateDeviceAsync(Device);
        Assert.True(created.Created);
        Assert.Equal(created.UserId, (await client.AuthenticateDeviceAsync(Device, create: false)).UserId);
    }

    [Fact]
    public async Task ASessionIsRefreshedUntilItsFirstRefreshTokenHasRunOut()
    {
        // Hides the field of the same name with a server whose lifetimes are short enough to step
        // through: 1 minute for a session, 3 for its refresh token.
        await using var host = new TestServer(options =>
            options with
            {
                SessionLifetime = TimeSpan.FromMinutes(1),
                RefreshLifetime = TimeSpan.FromMinutes(3),
            }
        );
        var player = await host.SignIn();
        ISession refreshed = player.Session;
        // Runs at minutes 1 and 2. Each time the session has expired, the refresh token still
        // works, and the wallet can be read again.
        for (var minutes = 1; minutes < 3; minutes++)
        {
            host.Skip(TimeSpan.FromMinutes(1));
            await player.Wallet().ShouldBeRefused("Auth token invalid");
            refreshed = await player.Client.SessionRefreshAsync(player.Session);
            // The player was given no new session here; the refresh renews the object passed to
            // it.
            await player.Wallet();
        }
        // Minute 3 counts from sign-in. The last refresh was only a minute ago, so its refusal
        // shows that refreshing does not extend the first token's lifetime.
        host.Skip(TimeSpan.FromMinutes(1));
        await player.Client.SessionRefreshAsync(refreshed).ShouldBeRefused("Refresh token invalid or expired");
    }

    [Fact]
    public async Task ASessionEndsAtLogOut()
    {
        var player = await host.SignIn();
        var refreshed = await player.Client.SessionRefreshAsync(player.Session);
        // Shows that the session works before the logout, so the refusals below can only be due to
        // it.
        await player.Client.GetAccountAsync(refreshed);

        await player.Client.SessionLogoutAsync(refreshed);
        await player.Client.GetAccountAsync(refreshed).ShouldBeRefused("Auth token invalid");
        await player.Client.SessionRefreshAsync(refreshed).ShouldBeRefused("Refresh token invalid or expired");
    }

    [Fact]
    public async Task ATokenWithAnotherPlayersClaimsIsRefused()
    {
        // A token has three parts separated by dots: header, claims and signature.
        var (victim, forger) = (
            (await host.SignIn()).Session.AuthToken.Split('.'),
            (await host.SignIn()).Session.AuthToken.Split('.')
        );

        // Joins one player's header and claims to the signature of another player's token. Each
        // part is genuine and well formed, so only checking the signature against the claims can
        // refuse it.
        await host.NewClient()
            .GetAccountAsync(Session.Restore($"{victim[0]}.{victim[1]}.{forger[2]}"))
            .ShouldBeRefused("Auth token invalid");
    }

    [Fact]
    public async Task APlatformTokenThatNobodyVouchesForOpensNothing()
    {
        var player = await host.SignIn();

        // Covers both ways in: signing in with a platform token, and linking one to an account
        // that already exists.
        await host.NewClient().AuthenticateGoogleAsync("any token").ShouldBeRefused("cannot verify");
        await player.Client.LinkSteamAsync(player.Session, "any token", false).ShouldBeRefused("cannot verify");
    }

    [Fact]
    public async Task DevicesLinkToOneAccountAndTheLastOneStays()
    {
        var (player, other) = (await host.SignIn(Device), await host.SignIn());

        await other.Client.LinkDeviceAsync(other.Session, Device).ShouldBeRefused("Device ID already in use.");
        // Device is the account's only identifier at this point, and removing it would leave no
        // way to sign in. Once a second device is linked, the same call succeeds.
        await player
            .Client.UnlinkDeviceAsync(player.Session, Device)
            .ShouldBeRefused("Cannot unlink last account identifier");
        await player.Client.LinkDeviceAsync(player.Session, "a-second-device");
        await player.Client.UnlinkDeviceAsync(player.Session, Device);

        Assert.Equal(
            ["a-second-device"],
            (await player.Client.GetAccountAsync(player.Session)).Devices.Select(device => device.Id)
        );
    }

    [Fact]
    public async Task OthersSeeANameAndCosmeticsUntilTheAccountIsDeleted()
    {
        var (player, other) = (await host.SignIn(Device), await host.SignIn());
        await player.Client.UpdateAccountAsync(player.Session, null, "Zoë");
        await player.Call("equip_cosmetics", new { avatar = "AVATAR_FALCONER" });
        // A refused change must leave the avatar equipped above as it was, which the comparison
        // below confirms.
        await player.Call("equip_cosmetics", new { title = "TITLE_PRINCE" }).ShouldBeRefused("not owned");

        var seen = (await other.Client.GetUsersAsync(other.Session, [player.Id])).Users.Single();
        // Metadata arrives as a string of JSON inside the reply, so it has to be parsed before its
        // members can be read.
        Assert.Equal(
            ("Zoë", "AVATAR_FALCONER"),
            (seen.DisplayName, JsonNode.Parse(seen.Metadata).Text("equipped_cosmetics/avatar"))
        );

        await player.Client.DeleteAccountAsync(player.Session);
        Assert.Empty((await other.Client.GetUsersAsync(other.Session, [player.Id])).Users);
        // With create off, the device finds an account only if one is still linked to it, so
        // deletion must have removed the link too.
        await other.Client.AuthenticateDeviceAsync(Device, create: false).ShouldBeRefused("User account not found");
    }

    [Fact]
    public async Task TheSocketAnswersProceduresAndCarriesNotifications()
    {
        var player = await host.SignIn();
        var socket = await player.Connect();
        // TrySetResult keeps the first notification and ignores later ones. The handler is
        // attached before the purchase, since a note sent earlier would be missed.
        var heard = new TaskCompletionSource<IApiNotification>();
        socket.ReceivedNotification += note => heard.TrySetResult(note);

        Assert.True(
            (bool)JsonNode.Parse((await socket.RpcAsync("get_cosmetics")).Payload).At("avatar/DEFAULT_AVATAR/unlocked")
        );
        // An unknown procedure fails that call alone: the same socket must still deliver the
        // notification below.
        Assert.Contains(
            "RPC function not found",
            (await Assert.ThrowsAsync<WebSocketException>(() => socket.RpcAsync("nothing"))).Message
        );

        await player.Call(
            "buy_shop_items",
            new
            {
                Id = "offer_card_pack",
                Notify = true,
                TransactionId = "mine",
            }
        );
        // The limit turns a notification that never comes into a failure instead of a hang.
        var live = await heard.Task.WaitAsync(TimeSpan.FromSeconds(30));
        Assert.Equal((1, "mine"), (live.Code, JsonNode.Parse(live.Content).Text("transaction_id")));

        var stored = await player.Client.ListNotificationsAsync(player.Session, 100);
        // The live notification and the stored one share an id, so a client can recognise one it
        // has already seen.
        Assert.Equal(live.Id, stored.Notifications.Single().Id);
        // Listing from the cursor of the previous reply returns only what came after it, which is
        // nothing here.
        Assert.Empty(
            (await player.Client.ListNotificationsAsync(player.Session, 100, stored.CacheableCursor)).Notifications
        );

        // The repeated id checks that a duplicate in the list does not make the deletion fail.
        await player.Client.DeleteNotificationsAsync(player.Session, [live.Id, live.Id]);
        Assert.Empty(await player.Notified("bundle_awarded"));
        await socket.CloseAsync();
    }
}
