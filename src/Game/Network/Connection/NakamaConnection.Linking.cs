/*
 * Adds sign-in methods to the current session's account and removes them. The token and Game
 * Center methods hand their server call to Link or Unlink, which run it, refresh the account and
 * keep validAuthenticationTypes in step; the device pair does this itself, without the refresh.
 * Linking records a credential after the server has accepted it, while unlinking drops it before
 * the server is asked.
 */
using QuillmoorGames.Velk.Game.Authentication;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    public async Task LinkWithDevice()
    {
        var deviceId = GetDeviceId(create: true);
        await Client.LinkDeviceAsync(Session, deviceId);
        // Reached only when the link call succeeded, so a refused device is not recorded as a way
        // to sign in.
        validAuthenticationTypes[AuthenticationType.Device] = deviceId;
    }

    public async Task UnlinkDevice()
    {
        // Dropped before the request, so the device stays forgotten locally even if the call below
        // fails.
        validAuthenticationTypes.Remove(AuthenticationType.Device);
        var deviceId = GetDeviceId(create: false);
        // The server is asked only if the last account received lists this device id. With no
        // account yet, or no device list, the comparison is not true and just the local entry
        // goes.
        if (accountUpdated.Value?.Devices?.Any(device => device.Id == deviceId) == true)
            await Client.UnlinkDeviceAsync(Session, deviceId);
    }

    public Task LinkWithGoogle(string token) =>
        Link(AuthenticationType.Google, token, () => Client.LinkGoogleAsync(Session, token));

    public Task UnlinkGoogle(string token) =>
        Unlink(AuthenticationType.Google, () => Client.UnlinkGoogleAsync(Session, token));

    /// <summary>
    /// The false tells Nakama not to import the player's Steam friends.
    /// </summary>
    public Task LinkWithSteam(string token) =>
        Link(AuthenticationType.Steam, token, () => Client.LinkSteamAsync(Session, token, false));

    public Task UnlinkSteam(string token) =>
        Unlink(AuthenticationType.Steam, () => Client.UnlinkSteamAsync(Session, token));

    public Task LinkWithApple(string token) =>
        Link(AuthenticationType.Apple, token, () => Client.LinkAppleAsync(Session, token));

    public Task UnlinkApple(string token) =>
        Unlink(AuthenticationType.Apple, () => Client.UnlinkAppleAsync(Session, token));

    /// <summary>
    /// The server gets the separate fields, while validAuthenticationTypes keeps the credentials as
    /// one string.
    /// </summary>
    public Task LinkWithGameCenter(GameCenterLoginCredentials credentials) =>
        Link(
            AuthenticationType.GameCenter,
            credentials.ToString(),
            () =>
                Client.LinkGameCenterAsync(
                    Session,
                    credentials.BundleID,
                    credentials.PlayerID,
                    credentials.PublicKeyUrl,
                    credentials.Salt,
                    credentials.Signature,
                    credentials.Timestamp
                )
        );

    public Task UnlinkGameCenter(GameCenterLoginCredentials credentials) =>
        Unlink(
            AuthenticationType.GameCenter,
            () =>
                Client.UnlinkGameCenterAsync(
                    Session,
                    credentials.BundleID,
                    credentials.PlayerID,
                    credentials.PublicKeyUrl,
                    credentials.Salt,
                    credentials.Signature,
                    credentials.Timestamp
                )
        );

    async Task Link(AuthenticationType type, string credential, Func<Task> link)
    {
        await link();
        await UpdateAccount();
        // Stored last: if the link or the account refresh throws, the map stays as it was.
        validAuthenticationTypes[type] = credential;
    }

    // Forgotten first: whatever the server answers, the player no longer wants to be signed in with it.
    async Task Unlink(AuthenticationType type, Func<Task> unlink)
    {
        validAuthenticationTypes.Remove(type);
        await unlink();
        // Skipped when the server call throws, so accountUpdated then keeps its earlier account.
        await UpdateAccount();
    }
}
