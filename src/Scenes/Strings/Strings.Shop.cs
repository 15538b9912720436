/*
 * Words for buying: prices, stock, the contents of an offer, and what to say when the player's
 * funds fall short. The price texts take two arguments and write {1} before {0}.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    /// <summary>
    /// An empty {0} picks "Free"; otherwise 500 as {0} and X as {1} read "X 500". ShopBuy makes the
    /// same choice, so both need the same arguments.
    /// </summary>
    public static LocalisedString ShopPrice => Text("{0:choose():Free|{1} {0}}");
    public static LocalisedString ShopBuy => Text("{0:choose():Take it|Buy for {1} {0}}");
    public static LocalisedString ShopHoldToBuy => Text("Press and hold to buy");
    public static LocalisedString ShopStock => Text("{0} left");
    public static LocalisedString ShopRestock => Text("Next in " + TimeLeft);
    /// <summary>
    /// Reads the second argument, so two must be passed even though {0} is not shown.
    /// </summary>
    public static LocalisedString ShopLevelsGained => Text("+{1} collection");
    public static LocalisedString ShopSeeLevel =>
        Text("Your collection level has risen\n<size=34>See it to go on buying</size>");
    public static LocalisedString ShopPossibleCards => Text("Possible cards");
    public static LocalisedString ShopWholeOffer => Text("Everything in this offer");
    public static LocalisedString ShopPartOfOffer => Text("The price is for all of these");
    public static LocalisedString ShopRewardTrack => Text("Yours now, and at these levels of the season");
    /// <summary>
    /// 0 reads "Now" and 12 reads "Level 12".
    /// </summary>
    public static LocalisedString ShopSeasonLevel => Text("{0:choose(0):Now|Level {0}}");
    public static LocalisedString ShopOwned => Text("Owned");
    public static LocalisedString ShopUnderstood => Text("Got it");

    public static LocalisedString ShortfallTitle => Text("Not enough {0}");
    public static LocalisedString ShortfallText => Text("You need {0:N0} more. This will cover it:");
    public static LocalisedString ShortfallSource => Text("{0}");
    public static LocalisedString ShortfallDecline => Text("Not now");

    /// <summary>
    /// These four are in lower case because they name a currency within a sentence, as in "Not
    /// enough gems".
    /// </summary>
    public static LocalisedString CurrencyCoins => Text("coins");
    public static LocalisedString CurrencyGems => Text("gems");
    public static LocalisedString CurrencyTokens => Text("tokens");
    public static LocalisedString CurrencyOther => Text("funds");
}
