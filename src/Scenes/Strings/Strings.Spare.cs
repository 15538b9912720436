/*
 * Collects short texts of several features: renaming a deck, linking an e-mail address, finding
 * friends, taking turns to choose before a battle, and explaining the season pass. They are keyed
 * and gathered like the other texts, through Text and EnglishTable.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString DeckRenameTitle => Text("Rename deck");
    public static LocalisedString EmailConnected => Text("E-mail linked");
    public static LocalisedString EmailUnconnected => Text("Link an e-mail address");
    public static LocalisedString FriendOffline => Text("Offline");
    public static LocalisedString FriendOnline => Text("Online");
    /// <summary>
    /// 1 reads "1 player found" and 4 reads "4 players found"; in English 0 takes the plural too.
    /// </summary>
    public static LocalisedString FriendResults => Text("{0} {0:plural:player|players} found");
    public static LocalisedString FriendSearchHint => Text("A player's name");
    public static LocalisedString FriendsNone => Text("Nobody here");
    public static LocalisedString CoinBattle => Text("Battle");
    public static LocalisedString CoinConfirm => Text("Confirm");
    public static LocalisedString CoinOpponentConfirms => Text("Choosing");
    public static LocalisedString CoinOpponentsTurn => Text("Their turn");
    public static LocalisedString CoinReady => Text("Ready");
    public static LocalisedString SeasonInfoEndText => Text("A new season, with new rewards, is about to begin.");
    /// <summary>
    /// Promises a second reward on every level, so it holds only while the pass has one for each.
    /// </summary>
    public static LocalisedString SeasonInfoText =>
        Text("Finish tasks to climb the season's track. The pass adds a second reward to every level.");
    public static LocalisedString SeasonInfoTitle => Text("Season Pass");
}
