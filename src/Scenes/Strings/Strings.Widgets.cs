/*
 * Gives the words for small parts of the interface that recur: tabs, countdowns, rewards and
 * ranks. TimeLeft is a shared pattern and not a text of its own; countdown, chronicle and shop
 * texts build on it. Reward texts with placeholders read them by position, {1} for the amount and
 * {2} for the name, and leave {0} unused.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    /// <summary>
    /// Tests Days before Hours and shows two units: 2 days 4 hours reads "2d 4h", 3 hours 5 minutes
    /// reads "3h 5m", and with Days and Hours both 0 it reads like "5m 9s". EnglishTable gathers
    /// public properties, so this private constant has no key, and each text that uses it carries
    /// its own copy.
    /// </summary>
    const string TimeLeft =
        "{Days:choose(0):{Hours:choose(0):{Minutes}m {Seconds}s|{Hours}h {Minutes}m}|{Days}d {Hours}h}";

    public static LocalisedString Copied => Text("Copied.");
    public static LocalisedString TabShop => Text("Shop");
    public static LocalisedString TabCollection => Text("Cards");
    public static LocalisedString TabHome => Text("City");
    public static LocalisedString TabDecks => Text("Decks");
    public static LocalisedString TabSeason => Text("Season");
    public static LocalisedString TabPrivateGame => Text("Duel");
    public static LocalisedString TabNews => Text("News");

    /// <summary>
    /// The four texts from here on have fixed pairs of units, in contrast to TimeLeft, so the
    /// calling code must choose the one that suits the time left.
    /// </summary>
    public static LocalisedString CountdownWeeks => Text("{Weeks}w {Days}d");
    public static LocalisedString CountdownDays => Text("{Days}d {Hours}h");
    public static LocalisedString CountdownHours => Text("{Hours}h {Minutes}m");
    public static LocalisedString CountdownMinutes => Text("{Minutes}m {Seconds}s");
    public static LocalisedString CountdownLeft => Text(TimeLeft);
    public static LocalisedString CountdownEndsIn => Text("Ends in " + TimeLeft);
    public static LocalisedString CountdownEnded => Text("Ended");
    public static LocalisedString CountdownInactive => Text("–");

    public static LocalisedString RewardAmount => Text("{1:N0}");
    public static LocalisedString RewardCoins => Text("{1:N0} coins");
    public static LocalisedString RewardGems => Text("{1:N0} gems");
    public static LocalisedString RewardTokens => Text("{1:N0} tokens");
    public static LocalisedString RewardBells => Text("{1:N0} bells");
    public static LocalisedString RewardSeasonExperience => Text("{1:N0} season XP");
    /// <summary>
    /// Without N0 the digits are not grouped: 1500 reads "1500 XP" here, where RewardCoins reads
    /// "1,500 coins" in English.
    /// </summary>
    public static LocalisedString RewardExperience => Text("{1} XP");
    public static LocalisedString RewardCards => Text("{1} {1:plural:card|cards}");
    public static LocalisedString RewardName => Text("{2}");
    public static LocalisedString RewardTitle => Text("Title");
    public static LocalisedString RewardAvatar => Text("Avatar");
    public static LocalisedString RewardCardBack => Text("Card back");
    public static LocalisedString RewardOneOfThese => Text("One of these");
    public static LocalisedString RewardOneCard => Text("1 card");
    public static LocalisedString RewardThreeCards => Text("3 cards");
    public static LocalisedString RewardPack => Text("Pack");
    public static LocalisedString RankNew => Text("A new rank");
    public static LocalisedString RankNameAhead => Text("Next: {0} at rank {1}");
    public static LocalisedString RankReached => Text("Your new rank: {0}");
}
