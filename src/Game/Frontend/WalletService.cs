/*
 * Holds the player's balances and publishes them to the UI. Account changes and wallet updates in
 * server responses go through Replace, which swaps the whole set of balances on the main thread,
 * while local purchases and awards go through Change, which adds to the current set. HoldBalances
 * delays the server's balances, not the local changes. The cheat panel grants currency on the
 * server and then rereads the account, so the result comes back by the same route.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Takes the balances from the account and from server responses, and lets features change them locally in between.</summary>
public sealed class WalletService : IWalletService, IServerResponseHandler, IDisposable
{
    const string UpdateType = "wallet";

    readonly BehaviorSubject<Dictionary<string, int>> wallet = new([]);

    [Inject]
    INakamaConnection connection = null!;

    IDisposable? accountSubscription;
    int holds;
    /// <summary>
    /// The latest server balances that came during a hold. Earlier ones are overwritten, as each
    /// set is complete in itself.
    /// </summary>
    Dictionary<string, int>? heldBack;

    public IObservable<IReadOnlyDictionary<string, int>> Wallet => wallet;

    public int GetCurrencyAmount(string currencyId) => wallet.Value.GetValueOrDefault(currencyId);

    public void ApplyWalletUpdatesLocal(IEnumerable<WalletUpdate>? walletUpdates)
    {
        if (walletUpdates is null)
            GameLogger.Warning("wallet updates were null!");
        else
            Change(walletUpdates.SelectMany(update => update.Changeset).Select(change => (change.Key, change.Value)));
    }

    /// <summary>
    /// Changes the local balance and sends nothing to the server. With a balance of 30, a price of
    /// 30 passes and leaves 0, while 31 throws instead of returning false. A zero amount passes
    /// even for a currency that the wallet lacks.
    /// </summary>
    public bool MakeDummyPurchase(string currencyId, int amount)
    {
        if (amount == 0)
            return true;
        if (!wallet.Value.TryGetValue(currencyId, out var balance) || balance < amount)
            throw new NotEnoughFunds();

        Change([(currencyId, -amount)]);
        return true;
    }

    public void ProcessDummyAward(IReadOnlyCollection<SingleRewardData> rewards)
    {
        if (rewards.Count > 0)
            Change(rewards.Select(reward => (reward.Id, reward.Amount)));
    }

    /// <summary>
    /// Holds are counted, so they may overlap. If 50 and then 80 arrive during two holds, 80 is
    /// kept; ending the first hold stores it again, and ending the second publishes it. It then
    /// replaces local changes made in the meantime.
    /// </summary>
    public IDisposable HoldBalances()
    {
        holds++;
        return Disposable.Create(() =>
        {
            holds--;
            Publish(heldBack);
        });
    }

    /// <summary>The wallet only listens, so it has no use for the dispatcher.</summary>
    public void RegisterResponseService(IServerResponseService service) { }

    public void ProcessServerResponse(ServerResponse response)
    {
        // Payloads replace the wallet and are not added to it, so a currency missing from one
        // reads as 0 afterwards, and the last of several wins.
        foreach (var update in response.Updates?.Where(update => update.EventType == UpdateType) ?? [])
            Replace(update.Payload);
    }

    public Task Reread() => connection.UpdateAccount();

    public void Dispose() => accountSubscription?.Dispose();

    static Dictionary<string, int>? Parse(string? json)
    {
        try
        {
            // Text that deserializes to null gives an empty wallet. Malformed text gives null
            // instead, which makes Replace keep the present balances.
            return JsonConvert.DeserializeObject<Dictionary<string, int>>(json ?? "") ?? [];
        }
        catch (JsonException exception)
        {
            GameLogger.Exception(exception);
            return null;
        }
    }

    [Inject]
    void Initialise() => accountSubscription = connection.Account.Subscribe(account => Replace(account?.Wallet));

    // Updates also arrive on the socket's thread.
    void Replace(string? json)
    {
        if (Parse(json) is { } balances)
            MainThread.Run(() => Publish(balances));
    }

    void Publish(Dictionary<string, int>? balances)
    {
        // Also clears the stored balances once no hold is left, so they are not published a second
        // time.
        heldBack = holds > 0 ? balances : null;
        if (holds == 0 && balances is not null)
            wallet.OnNext(balances);
    }

    void Change(IEnumerable<(string Id, int Amount)> changes)
    {
        // The balance is read again for each change, so repeated ids add up: 10 with two changes
        // of 5 becomes 20. The published dictionary is edited in place and sent out again, so a
        // subscriber that needs the old amounts must copy them. Subscribers hear of the whole
        // batch once.
        foreach (var (id, amount) in changes)
            wallet.Value[id] = GetCurrencyAmount(id) + amount;
        wallet.OnNext(wallet.Value);
    }
}

/// <summary>The developer panel that grants currency.</summary>
public static class WalletCheats
{
    static readonly string[] CurrencyIds = ["COINS", "GEMS", "TOKENS"];
    static string currencyId = CurrencyIds[0];
    static int currencyAmount;

    [CheatGUI("Wallet")]
    public static void CheatGUI(INakamaConnection nakamaConnection, IErrorService errorService)
    {
        using (Gui.Row())
        {
            foreach (var id in CurrencyIds)
                currencyId = Gui.Button(id) ? id : currencyId;
        }
        using (Gui.Row())
        {
            Gui.Label("Currency ID:");
            currencyId = Gui.TextField(currencyId);
        }
        using (Gui.Row())
        {
            // Text that is not a whole number leaves the last valid amount in place.
            if (int.TryParse(Gui.TextField($"{currencyAmount}"), out var amount))
                currencyAmount = amount;
            if (Gui.Button("Gain"))
                AddCurrency(nakamaConnection, currencyId, currencyAmount)
                    .Forget(exception => errorService.ReportException(exception));
        }
    }

    /// <summary>
    /// The account is reread only after the grant has been answered, as an earlier read could miss
    /// it.
    /// </summary>
    public static async Task AddCurrency(INakamaConnection nakamaConnection, string id, int amount)
    {
        await nakamaConnection.SendRpc("add_currency", JsonConvert.SerializeObject(new { id, amount }));
        await nakamaConnection.UpdateAccount();
    }
}
