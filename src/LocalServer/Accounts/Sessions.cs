namespace QuillmoorGames.Velk.LocalServer.Accounts;

/// <summary>The two tokens of a session.</summary>
public sealed record SessionTokens(string Token = "", string RefreshToken = "", bool Created = false);

/// <summary>Begins, checks, refreshes and ends the sessions of the game server and of live operations.</summary>
public sealed class Sessions(Database database, AccountStore accounts, ServerOptions options)
{
    readonly TokenSigner signer = new(database);

    public SessionTokens Begin(Account account) =>
        Issue(new(Guid.NewGuid().ToString(), Uid: account.Id, Usn: account.Username));

    public SessionTokens BeginLive(string identity) => Issue(new(Guid.NewGuid().ToString(), Iid: identity));

    public Account Authenticate(string token) =>
        Check(token) is { Refresh: false, Uid: { } userId } && accounts.Find(userId) is { } account
            ? account
            : throw BadToken();

    /// <summary>The session of a token that was accepted. Each device has its own, which a refresh keeps.</summary>
    public string IdOf(string token) => signer.Verify(token)!.Tid;

    public void AuthenticateLive(string token)
    {
        if (Check(token) is not { Refresh: false, Iid: not null })
            throw BadToken();
    }

    /// <summary>Gives a new token beside the same refresh token, whose time runs on.</summary>
    public SessionTokens Refresh(string token) =>
        Check(token) is { Refresh: true, Uid: { } userId } claims && accounts.Find(userId) is not null
            ? new(SignSession(claims), token)
            : throw BadRefreshToken();

    /// <inheritdoc cref="Refresh"/>
    public SessionTokens RefreshLive(string token) =>
        Check(token) is { Refresh: true, Iid: not null } claims
            ? new(SignSession(claims), token)
            : throw BadRefreshToken();

    /// <summary>Revokes every token of the session that this token belongs to.</summary>
    public void End(string token)
    {
        var now = options.Clock.GetUtcNow();
        database.Execute("DELETE FROM ended_sessions WHERE forget_time < $1", now);
        if (Check(token) is { } claims)
            database.Execute("INSERT INTO ended_sessions VALUES ($1, $2)", claims.Tid, now + options.RefreshLifetime);
    }

    static Refusal BadToken() => Refusal.Unauthenticated("Auth token invalid");

    static Refusal BadRefreshToken() => Refusal.Unauthenticated("Refresh token invalid or expired.");

    SessionTokens Issue(Claims claims) =>
        new(SignSession(claims), Sign(claims with { Refresh = true }, options.RefreshLifetime));

    string SignSession(Claims claims) => Sign(claims with { Refresh = false }, options.SessionLifetime);

    string Sign(Claims claims, TimeSpan lifetime)
    {
        var now = options.Clock.GetUtcNow();
        return signer.Sign(claims with { Iat = now.ToUnixTimeSeconds(), Exp = (now + lifetime).ToUnixTimeSeconds() });
    }

    Claims? Check(string token) =>
        signer.Verify(token) is { } claims
        && claims.Exp > options.Clock.GetUtcNow().ToUnixTimeSeconds()
        && database.QueryTexts("SELECT id FROM ended_sessions WHERE id = $1", claims.Tid) is []
            ? claims
            : null;
}
