/*
 * Reads, renames and deletes the player's account and looks up other users, all through the shared
 * client. UpdateAccount fetches the account and publishes it to those who observe Account, and
 * SetAccountName ends with it so that they see the new name. DeleteAccount first takes down the
 * session and the wish to be connected, which it shares with the rest of the class, and restarts
 * the game once the deletion has gone through.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    const int MaxNameLength = 25;

    readonly BehaviorSubject<IApiAccount?> accountUpdated = new(null);

    public IObservable<IApiAccount?> Account => accountUpdated;

    /// <summary>
    /// Without a session it returns quietly, and observers keep the last account they were given.
    /// </summary>
    public async Task UpdateAccount()
    {
        if (session.Value is null)
            return;

        await MainThread.Switch();
        accountUpdated.OnNext(await Client.GetAccountAsync(Session));
    }

    public async Task SetAccountName(string? name)
    {
        name = StringUtils.RemoveRichText(name)?.Trim();
        if (string.IsNullOrEmpty(name))
            return;

        // Length counts UTF-16 units, so a cut at 25 could split a surrogate pair. If the 25th
        // unit is the first half of a pair, only 24 are kept.
        if (name.Length > MaxNameLength)
            name = name[..(char.IsHighSurrogate(name[MaxNameLength - 1]) ? MaxNameLength - 1 : MaxNameLength)];
        // The username is sent back unchanged; the new name becomes the display name.
        await Client.UpdateAccountAsync(Session, Session.Username, name, retryConfiguration: Retries(0));
        await UpdateAccount();
    }

    public async Task DeleteAccount()
    {
        // The server closes the socket of a deleted account, and there is nothing to reconnect to.
        var wasMeantToBeConnected = shouldBeConnected.Value;
        shouldBeConnected.Value = false;
        var held = session.Value;
        try
        {
            // The session goes at once, or the socket's closing would be reported with a token that is no longer good.
            var deletion = Client.DeleteAccountAsync(Session);
            session.Value = null;
            await deletion;
        }
        catch (Exception e)
        {
            // The player is still signed in after a failure, so both values return to what they
            // were; the flag is not simply set to true, as it may have been off before.
            session.Value = held;
            shouldBeConnected.Value = wasMeantToBeConnected;
            throw new ClientException("delete_account_failed", "failed to delete account", e);
        }

        await errorService
            .ReportException(new ClientException("account_deleted", "the account was deleted"))
            .FirstValue(lifetime.Token);
        GameUtils.RestartGame("account_deleted");
    }

    /// <summary>
    /// An id the server does not know gives an empty list, and so null.
    /// </summary>
    public async Task<IApiUser?> GetUserFromId(string userId)
    {
        try
        {
            return await GetUsersFromId([userId]) is [var user, ..] ? user : null;
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
            return null;
        }
    }

    public async Task<IReadOnlyList<IApiUser>> GetUsersFromId(IEnumerable<string> userIds) =>
        [.. (await Client.GetUsersAsync(await GetConnectedSession(), userIds)).Users];
}
