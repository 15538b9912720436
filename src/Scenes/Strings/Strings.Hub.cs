/*
 * Supplies the wording of the main screen: the play button in its various states, deck warnings
 * and the message for reaching a rank. Text is called on each read. Two labels carry their own
 * size tags, which any replacement wording has to keep balanced.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString HubPlay => Text("Play");
    public static LocalisedString HubPlayLevel => Text("Play level {0}");
    public static LocalisedString HubCreateDuel => Text("Host a duel");
    public static LocalisedString HubJoinDuel => Text("Join the duel");
    public static LocalisedString HubEnter => Text("<size=76>Enter chronicle</size>");
    public static LocalisedString HubClaim => Text("Claim");
    public static LocalisedString HubRejoin => Text("Rejoin");
    public static LocalisedString HubStarting => Text("Starting…");
    public static LocalisedString HubOffline => Text("<size=76>No connection</size>");
    public static LocalisedString HubDeckInvalid => Text("Deck not ready");
    /// <summary>
    /// {0} is used twice, once as the number and once to choose the noun: 1 gives "1 card missing"
    /// and 3 gives "3 cards missing".
    /// </summary>
    public static LocalisedString HubCardsMissing => Text("{0} {0:plural:card|cards} missing");
    public static LocalisedString HubTasks => Text("Tasks");
    public static LocalisedString HubPlaces => Text("Places");
    public static LocalisedString HubChooseDeck => Text("Choose a deck");
    public static LocalisedString HubEditDeckHint =>
        Text("Press and hold a deck to edit it. Build new ones under Cards.");
    public static LocalisedString HubRankMessageTitle => Text("The city is yours");
    /// <summary>
    /// Addresses the whole city as open to the player, so it suits only the rank that unlocks the
    /// last place.
    /// </summary>
    public static LocalisedString HubRankMessage => Text("Word of you has spread. Every door in Velk now stands open.");
    public static LocalisedString HubRankMessageConfirm => Text("Onward");
}
