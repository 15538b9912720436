/*
 * Maps the routes by which a client signs in, keeps its session, and reads or changes its account.
 * Both kinds of sign-in look up an account by their credential and then share SignIn, which begins
 * a session for a known account, or first creates, links and enrols a new one. The open routes
 * check the server key themselves, while the signed-in ones are handed the caller's account.
 * Platform sign-ins and platform links go through Verify, so the platform id comes from the
 * verifier and not straight from the request.
 */
namespace QuillmoorGames.Velk.LocalServer.Protocol.Endpoints;

/// <summary>Sign-in, sessions, the player's own account and other players' public records.</summary>
static class AccountEndpoints
{
    public static void Map(Routes routes, Backend backend)
    {
        MapSessions(routes, backend);
        MapLinks(routes, backend.Accounts, backend.Options);

        // The wallet is JSON inside a string, and comes from Wallet.View, so it can be lower than
        // the stored balances while season rewards are still to be announced.
        routes.SignedIn(
            "GET /v2/account",
            (_, account) =>
                new
                {
                    User = PublicRecord(backend, account),
                    Wallet = Json.Write(backend.Players.Use(account.Id, Wallet.View)),
                    Devices = backend.Accounts.DevicesOf(account).Select(id => new { id }),
                }
        );
        routes.SignedIn(
            "PUT /v2/account",
            (request, account) =>
            {
                // A body without a display name changes nothing.
                if (request.Body<AccountChange>().DisplayName is { } name)
                    backend.Accounts.Rename(account, name);
            }
        );
        routes.SignedIn("DELETE /v2/account", (_, account) => backend.Accounts.Delete(account));
        // Repeated ids count once, and an id without an account drops out as a null, so the answer
        // can hold fewer users than were asked for.
        routes.SignedIn(
            "GET /v2/user",
            (request, _) =>
                new
                {
                    Users = request
                        .QueryList("ids")
                        .Distinct()
                        .Select(backend.Accounts.Find)
                        .OfType<Account>()
                        .Select(account => PublicRecord(backend, account)),
                }
        );
    }

    static void MapSessions(Routes routes, Backend backend)
    {
        routes.Open("POST /v2/account/authenticate/device", request => SignInByDevice(request, backend));
        // The literal "device" route above outranks this pattern, so "device" never arrives here
        // as a platform.
        routes.Open("POST /v2/account/authenticate/{platform}", request => SignInByPlatform(request, backend));
        routes.Open(
            "POST /v2/account/session/refresh",
            request =>
            {
                request.RequireKey(backend.Options.ServerKey);
                // The session token itself is exchanged here, whereas the live-operations service
                // takes the refresh token.
                return backend.Sessions.Refresh(request.Body<SessionTokens>().Token);
            }
        );
        routes.SignedIn("POST /v2/session/logout", (request, _) => backend.Sessions.End(request.BearerToken));
    }

    static void MapLinks(Routes routes, AccountStore accounts, ServerOptions options)
    {
        routes.SignedIn(
            "POST /v2/account/link/device",
            (request, account) => accounts.Link(account, request.Body<Device>().Id)
        );
        routes.SignedIn(
            "POST /v2/account/unlink/device",
            (request, account) => accounts.Unlink(account, request.Body<Device>().Id)
        );
        routes.SignedIn(
            "POST /v2/account/link/{platform}",
            (request, account) => accounts.Link(account, Verify(request, options))
        );
        // Unlinking needs a valid proof too, since the id to remove is known only from Verify.
        routes.SignedIn(
            "POST /v2/account/unlink/{platform}",
            (request, account) => accounts.Unlink(account, Verify(request, options))
        );
    }

    static SessionTokens SignInByDevice(Request request, Backend backend)
    {
        request.RequireKey(backend.Options.ServerKey);
        var device = request.Body<Device>();

        // The version check is a sign-in that is refused either way, so that it never makes an account.
        if (device.Vars?.GetValueOrDefault("version_check") == "true")
        {
            // Versions compare number by number, so 1.9.0 is below a minimum of 1.10.0. A missing
            // or unreadable version is not too old and gets the "valid" refusal.
            var isTooOld =
                Version.TryParse(device.Vars.GetValueOrDefault("app_version"), out var version)
                && version < backend.Options.MinimumClientVersion;
            throw Refusal.NotNow(isTooOld ? "failed minimum client version" : "valid client version");
        }

        // The link callback and the tutorial choice matter only when no account has this device
        // yet.
        return SignIn(
            request,
            backend,
            backend.Accounts.FindByDevice(device.Id),
            account => backend.Accounts.Link(account, device.Id),
            skipsTutorial: device.Vars?.GetValueOrDefault("skip_tutorial") == "true"
        );
    }

    static SessionTokens SignInByPlatform(Request request, Backend backend)
    {
        request.RequireKey(backend.Options.ServerKey);
        var user = Verify(request, backend.Options);
        return SignIn(
            request,
            backend,
            backend.Accounts.FindByPlatform(user),
            account => backend.Accounts.Link(account, user)
        );
    }

    /// <summary>
    /// Only the exact query value "false" forbids a new account; without the parameter, an unknown
    /// credential creates one.
    /// </summary>
    static SessionTokens SignIn(
        Request request,
        Backend backend,
        Account? known,
        Action<Account> link,
        bool skipsTutorial = false
    )
    {
        if (known is not null)
            return backend.Sessions.Begin(known);
        if (request.Query("create") == "false")
            throw Refusal.NotFound("User account not found.");

        // The credential must be linked to the new account, or the next sign-in with it would find
        // nothing and create another. Enrolment needs the new id and comes before the session
        // begins.
        var account = backend.Accounts.Create();
        link(account);
        backend.Players.Enrol(account.Id, skipsTutorial);
        return backend.Sessions.Begin(account) with { Created = true };
    }

    /// <summary>
    /// Pairs the platform named in the route with the id that the verifier reads from the proof; a
    /// null id refuses the request.
    /// </summary>
    static PlatformUser Verify(Request request, ServerOptions options)
    {
        var platform = request.Route("platform");
        return options.VerifyPlatformProof(platform, request.Body<Proof>().Text) is { } id
            ? new(platform, id)
            : throw Refusal.NotNow($"The local server cannot verify this {platform} account.");
    }

    static object PublicRecord(Backend backend, Account account)
    {
        // ToDictionary throws on a repeated key, so an account may have at most one user per
        // platform.
        var platformIds = backend
            .Accounts.PlatformUsersOf(account)
            .ToDictionary(user => user.Platform, user => user.Id);
        return new
        {
            account.Id,
            account.Username,
            account.DisplayName,
            account.CreateTime,
            LangTag = "en",
            AppleId = platformIds.GetValueOrDefault("apple"),
            GamecenterId = platformIds.GetValueOrDefault("gamecenter"),
            GoogleId = platformIds.GetValueOrDefault("google"),
            SteamId = platformIds.GetValueOrDefault("steam"),
            Online = backend.Connections.Of(account.Id).Any(),
            Metadata = Json.Write(new { EquippedCosmetics = backend.Players.Read(account.Id).Equipped }),
        };
    }

    /// <summary>Game Center sends a signature and the others a token, which a link to Steam wraps once more.</summary>
    sealed record Proof(string? Token = null, string? Signature = null, Proof? Account = null)
    {
        /// <summary>
        /// The first text that is not null wins, in this order, and the nested proof is searched
        /// the same way: an account holding only the token "t" gives "t".
        /// </summary>
        public string Text => Token ?? Signature ?? Account?.Text ?? "";
    }

    sealed record Device(string Id, Dictionary<string, string?>? Vars = null);

    sealed record AccountChange(string? DisplayName = null);
}
