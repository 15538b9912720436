using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>A signed change of each of some currencies.</summary>
public sealed class WalletUpdate
{
    public Dictionary<string, int> Changeset { get; set; } = [];
}

/// <summary>The player's balances. Local changes show at once and last until the server's next figures.</summary>
public interface IWalletService
{
    /// <summary>The current table, then every change. The same table may be published again.</summary>
    IObservable<IReadOnlyDictionary<string, int>> Wallet { get; }

    void ApplyWalletUpdatesLocal(IEnumerable<WalletUpdate>? walletUpdates);

    /// <summary>Spends locally, or throws <see cref="NotEnoughFunds"/>.</summary>
    bool MakeDummyPurchase(string currencyId, int amount);
    void ProcessDummyAward(IReadOnlyCollection<SingleRewardData> rewards);
    int GetCurrencyAmount(string currencyId);

    /// <summary>
    /// Until it is disposed, the balances stay as the client has them, and the server's wait: they may not know yet what the
    /// player has just bought.
    /// </summary>
    IDisposable HoldBalances();

    /// <summary>Takes the balances from an answer before the other services hear of it.</summary>
    void ProcessServerResponse(ServerResponse response);
}
