using System.Globalization;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>Words prices, so that one beyond the player's means stands out wherever it is shown.</summary>
public static class Prices
{
    /// <summary>The text style of a price that the player cannot pay.</summary>
    public const string BeyondMeansStyle = "Beyond means";

    /// <summary>A sum with its thousands apart.</summary>
    public static string Group(int sum) => sum.ToString("N0", CultureInfo.InvariantCulture);

    public static string Word(int cost, int balance) =>
        balance >= cost ? Group(cost) : $"<style=\"{BeyondMeansStyle}\">{Group(cost)}</style>";

    /// <summary>The price, and again whenever the balance changes how it is worded.</summary>
    public static IObservable<string> WordPrice(this IWalletService wallet, string? currencyId, int cost) =>
        wallet
            .Wallet.Select(balances => Word(cost, balances.GetValueOrDefault(currencyId ?? "")))
            .DistinctUntilChanged();
}
