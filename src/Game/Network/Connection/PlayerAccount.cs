using Nakama;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The player's account: its record as last fetched, its name, and the credentials that lead to it.</summary>
sealed class PlayerAccount(PlayerSession session, DeviceIdentity device, RealtimeSocket socket)
{
    const int MaxNameLength = 25;

    [Inject]
    IErrorService errorService = null!;

    readonly BehaviorSubject<IApiAccount?> updated = new(null);
    Task deletion = Task.CompletedTask;

    public IObservable<IApiAccount?> Updated => updated;

    public async Task Update()
    {
        if (session.Current is null)
            return;

        await MainThread.Switch();
        updated.OnNext(await session.Client.GetAccountAsync(session.Required));
    }

    public async Task SetName(string? name)
    {
        name = StringUtils.RemoveRichText(name)?.Trim();
        if (string.IsNullOrEmpty(name))
            return;

        if (name.Length > MaxNameLength)
            name = name[..(char.IsHighSurrogate(name[MaxNameLength - 1]) ? MaxNameLength - 1 : MaxNameLength)];
        await session.Client.UpdateAccountAsync(
            session.Required,
            session.Required.Username,
            name,
            retryConfiguration: ServerCluster.Retries(0)
        );
        await Update().WarnOnFailure();
    }

    public async Task Link(Credential credential)
    {
        await credential.Link(session.Client, session.Required);
        await Update().WarnOnFailure();
        session.Remember(credential);
    }

    // Forgotten first: whatever the server answers, the player no longer wants to be signed in with it. Until then, the
    // session may need it for its renewal.
    public async Task Unlink(Credential credential)
    {
        var current = await session.GetConnected();
        session.Forget(credential.Type);
        await credential.Unlink(session.Client, current);
        await Update().WarnOnFailure();
    }

    public async Task LinkDevice()
    {
        var credential = Credential.Device(device.GetDeviceId(create: true));
        await credential.Link(session.Client, session.Required);
        session.Remember(credential);
    }

    public async Task UnlinkDevice()
    {
        var current = await session.GetConnected();
        session.Forget(AuthenticationType.Device);
        var deviceId = device.GetDeviceId(create: false);
        if (updated.Value?.Devices?.Any(linked => linked.Id == deviceId) == true)
            await Credential.Device(deviceId).Unlink(session.Client, current);
    }

    /// <summary>Deletes the account. Asked for again meanwhile, it is still the same deletion.</summary>
    public Task Delete() => deletion.IsCompleted ? deletion = DeleteOnce() : deletion;

    async Task DeleteOnce()
    {
        var wasMeantToBeConnected = socket.ShouldBeConnected.Value;
        try
        {
            // A renewal may connect.
            var current = await session.GetConnected();

            // The server closes the socket of a deleted account, and there is nothing to reconnect to.
            socket.ShouldBeConnected.Value = false;

            // Whatever else the player asks for is answered until the account has gone.
            await session.Client.DeleteAccountAsync(current);
        }
        catch (Exception e)
        {
            socket.ShouldBeConnected.Value = wasMeantToBeConnected;

            // It may have been deleted all the same, which the next connection finds out.
            if (e.ConvertToClientException() is NoAnswer)
                throw;
            throw new ClientException("delete_account_failed", "failed to delete account", e);
        }

        session.Current = null;
        await errorService
            .ReportException(new ClientException("account_deleted", "the account was deleted"))
            .FirstValue(socket.Lifetime);
        GameUtils.RestartGame("account_deleted");
    }
}
