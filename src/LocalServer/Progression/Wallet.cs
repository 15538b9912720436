namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A player's currencies. An owned season pass is a key of the wallet too.</summary>
public static class Wallet
{
    const int MaxBalance = 999_999_999;

    public static void Register(Features features) =>
        features.Command<Price>("add_currency", (player, added) => player.Earn(added.Id, added.Amount));

    /// <summary>The balances as the player knows them: what the end of a season paid has yet to come until they are told of it.</summary>
    public static Dictionary<string, int> View(Player player)
    {
        var yetToCome = player.Profile.SeasonTransition?.Rewards.Currencies ?? [];
        return player.Profile.Wallet.ToDictionary(
            balance => balance.Key,
            balance => Math.Max(balance.Value - yetToCome.GetValueOrDefault(balance.Key), 0)
        );
    }

    public static void Earn(this Player player, string currency, long amount)
    {
        var balance = player.Profile.Wallet.GetValueOrDefault(currency) + amount;
        if (balance < 0)
            throw Refusal.NotNow($"wallet update rejected negative value at path '{currency}'");

        player.Profile.Wallet[currency] = (int)Math.Min(balance, MaxBalance);
    }

    public static void Pay(this Player player, Price price) => player.Earn(price.Id, -price.Amount);
}
