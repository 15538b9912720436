/*
 * Wraps each way of signing in as three functions, so that a caller can authenticate, link or
 * unlink without knowing the provider. Each factory captures its id, token or player data in
 * closures over the matching Nakama calls, and nothing is sent until one of them is invoked.
 * Records compare their delegates, so two credentials made from the same id are not equal.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Authentication;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Something that an account can be reached by, as the server's calls for it. It never shows its secret.</summary>
sealed record Credential(
    AuthenticationType Type,
    Func<IClient, bool, Dictionary<string, string>, Task<ISession>> Authenticate,
    Func<IClient, ISession, Task> Link,
    Func<IClient, ISession, Task> Unlink
)
{
    /// <summary>
    /// The bool given to Authenticate becomes Nakama's create flag, which says whether a missing
    /// account may be made. The null is the username, which leaves the server to generate one for a
    /// new account.
    /// </summary>
    public static Credential Device(string id) =>
        new(
            AuthenticationType.Device,
            (client, create, variables) => client.AuthenticateDeviceAsync(id, null, create, variables),
            (client, session) => client.LinkDeviceAsync(session, id),
            (client, session) => client.UnlinkDeviceAsync(session, id)
        );

    /// <summary>
    /// The token is fixed when the credential is made, so a renewed token needs a new credential.
    /// </summary>
    public static Credential Google(string token) =>
        new(
            AuthenticationType.Google,
            (client, create, variables) => client.AuthenticateGoogleAsync(token, null, create, variables),
            (client, session) => client.LinkGoogleAsync(session, token),
            (client, session) => client.UnlinkGoogleAsync(session, token)
        );

    /// <summary>
    /// Signing in also imports the player's Steam friends, while linking passes false for the same
    /// switch and does not.
    /// </summary>
    public static Credential Steam(string token) =>
        new(
            AuthenticationType.Steam,
            (client, create, variables) => client.AuthenticateSteamAsync(token, null, create, import: true, variables),
            (client, session) => client.LinkSteamAsync(session, token, false),
            (client, session) => client.UnlinkSteamAsync(session, token)
        );

    public static Credential Apple(string token) =>
        new(
            AuthenticationType.Apple,
            (client, create, variables) => client.AuthenticateAppleAsync(token, null, create, variables),
            (client, session) => client.LinkAppleAsync(session, token),
            (client, session) => client.UnlinkAppleAsync(session, token)
        );

    /// <summary>
    /// Game Center gives no single token. Its signature covers the player, bundle, timestamp and
    /// salt, so these values must come from the same login and travel together.
    /// </summary>
    public static Credential GameCenter(GameCenterLoginCredentials player) =>
        new(
            AuthenticationType.GameCenter,
            (client, create, variables) =>
                client.AuthenticateGameCenterAsync(
                    player.BundleID,
                    player.PlayerID,
                    player.PublicKeyUrl,
                    player.Salt,
                    player.Signature,
                    player.Timestamp,
                    null,
                    create,
                    variables
                ),
            (client, session) =>
                client.LinkGameCenterAsync(
                    session,
                    player.BundleID,
                    player.PlayerID,
                    player.PublicKeyUrl,
                    player.Salt,
                    player.Signature,
                    player.Timestamp
                ),
            (client, session) =>
                client.UnlinkGameCenterAsync(
                    session,
                    player.BundleID,
                    player.PlayerID,
                    player.PublicKeyUrl,
                    player.Salt,
                    player.Signature,
                    player.Timestamp
                )
        );
}
