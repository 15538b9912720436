/*
 * Ties device ids and platform users to accounts, so that either can lead to the account it signs
 * in to. Linking first looks up the present holder and refuses an identity that belongs to another
 * account. Unlinking passes through one shared check, which keeps an account from losing its last
 * identity.
 */
namespace QuillmoorGames.Velk.LocalServer.Accounts;

/// <summary>A user of a platform such as "google", whom that platform has vouched for.</summary>
public sealed record PlatformUser(string Platform, string Id);

public sealed partial class AccountStore
{
    public Account? FindByDevice(string deviceId) =>
        Query($"{Select} JOIN devices ON user_id = accounts.id WHERE devices.id = $1", deviceId).SingleOrDefault();

    public Account? FindByPlatform(PlatformUser user) =>
        Query(
                $"{Select} JOIN platform_users ON user_id = accounts.id WHERE platform = $1 AND platform_users.id = $2",
                user.Platform,
                user.Id
            )
            .SingleOrDefault();

    public List<string> DevicesOf(Account account) =>
        database.QueryTexts("SELECT id FROM devices WHERE user_id = $1", account.Id);

    public List<PlatformUser> PlatformUsersOf(Account account) =>
        database.Query(
            row => new PlatformUser(row.GetString(0), row.GetString(1)),
            "SELECT platform, id FROM platform_users WHERE user_id = $1",
            account.Id
        );

    public void Link(Account account, string deviceId)
    {
        if (deviceId.Length is < 10 or > 128)
            throw Refusal.Invalid("Device ID invalid, must be 10-128 bytes.");
        if (FindByDevice(deviceId) is { } holder && holder.Id != account.Id)
            throw new Refusal(GrpcCode.AlreadyExists, "Device ID already in use.");

        // A device that this account already holds passes the check above, and OR IGNORE skips the
        // conflicting row instead of failing.
        database.Execute("INSERT OR IGNORE INTO devices VALUES ($1, $2)", deviceId, account.Id);
    }

    /// <summary>Takes the place of the account's earlier user of that platform.</summary>
    public void Link(Account account, PlatformUser user)
    {
        if (FindByPlatform(user) is { } holder && holder.Id != account.Id)
            throw new Refusal(GrpcCode.AlreadyExists, $"The {user.Platform} ID is already in use.");

        // REPLACE deletes the rows it conflicts with, so the holder check has to come before it.
        database.Execute(
            "INSERT OR REPLACE INTO platform_users VALUES ($1, $2, $3)",
            user.Platform,
            user.Id,
            account.Id
        );
    }

    public void Unlink(Account account, string deviceId)
    {
        RequireSpareLink(account, holder: FindByDevice(deviceId));
        // No account id is needed here, since the check has just shown that this account holds the
        // device.
        database.Execute("DELETE FROM devices WHERE id = $1", deviceId);
    }

    public void Unlink(Account account, PlatformUser user)
    {
        RequireSpareLink(account, holder: FindByPlatform(user));
        database.Execute("DELETE FROM platform_users WHERE platform = $1 AND id = $2", user.Platform, user.Id);
    }

    /// <summary>
    /// An unknown identity has a null holder and is refused like another account's. Devices and
    /// platform users count together: with one of each, either may go, and the one left may not.
    /// </summary>
    void RequireSpareLink(Account account, Account? holder)
    {
        if (holder?.Id != account.Id || DevicesOf(account).Count + PlatformUsersOf(account).Count < 2)
            throw new Refusal(
                GrpcCode.PermissionDenied,
                "Cannot unlink last account identifier. Check profile exists and is not last link."
            );
    }
}
