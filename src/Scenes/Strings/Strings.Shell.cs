/*
 * Supplies the texts around the game's screens: the loading line and its tips, the general
 * confirmation dialogue and the skipping of cut scenes. The tips explain the game in fixed words,
 * so a change to a rule has to be repeated here by hand.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString LoadingDefault => Text("Lighting the lamps…");
    public static LocalisedString LoadingCancel => Text("Cancel");
    public static LocalisedString LoadingTipPrince =>
        Text("The Prince's seat is the richest place on the board. Take it, and hold it.");
    public static LocalisedString LoadingTipSupport =>
        Text("A card lends its influence along the support lines. Few win a conflict alone.");
    public static LocalisedString LoadingTipBusy =>
        Text("A card lends its influence to each conflict that its lines lead to, unless it has one of its own.");
    /// <summary>
    /// The hand size is written out, with no placeholder to fill it from the rules: with 7 cards
    /// held, an eighth stays on top of the deck.
    /// </summary>
    public static LocalisedString LoadingTipHand =>
        Text("A hand holds 7 cards. Whatever would come to a full one waits on top of the deck.");
    public static LocalisedString LoadingTipReveal =>
        Text("A card has no abilities before it is revealed, so look who reveals first.");
    public static LocalisedString LoadingTipBlood =>
        Text("Every card costs blood. Carry some cheap ones for the early rounds.");
    /// <summary>
    /// Reaching 15 is not enough by itself: 15 against 12 wins, but 15 against 16 does not, since
    /// both scores are counted before the round ends.
    /// </summary>
    public static LocalisedString LoadingTipGoal =>
        Text("Both sides score before a round ends, so 15 points win only with the lead.");
    public static LocalisedString LoadingTipInspect => Text("Click a card to read what it does.");
    public static LocalisedString LoadingTipThreats =>
        Text("In a match, hold the eye to see where your rival can play.");
    public static LocalisedString LoadingTipPadlock =>
        Text("A padlocked card is in a stand-off, and gives no support. Replace yours to open the way.");
    public static LocalisedString LoadingTipReplace =>
        Text("You may play a card onto one of your own, which it replaces.");
    public static LocalisedString LoadingTipAdjacent =>
        Text("Adjacent slots lie directly ahead, behind or beside, whatever the lines between them.");
    public static LocalisedString LoadingTipGuard =>
        Text("A card with a small shield cannot be weakened, transformed or destroyed.");
    public static LocalisedString LoadingTipUpgrade =>
        Text("Upgrading cards raises your collection level, and its rewards bring new cards.");
    public static LocalisedString LoadingTipTasks =>
        Text("The harbour has fresh work every day. Look in on your tasks.");

    /// <summary>
    /// Names no action, so what is being confirmed has to be clear from the rest of the dialogue.
    /// </summary>
    public static LocalisedString DialogTitle => Text("Are you sure?");
    public static LocalisedString DialogConfirm => Text("Confirm");
    public static LocalisedString DialogCancel => Text("Cancel");

    public static LocalisedString Skip => Text("Skip");
    /// <summary>
    /// Asks for a second press, so the first one must not end the scene yet.
    /// </summary>
    public static LocalisedString CutScenePressAgain => Text("Press again to skip");
    public static LocalisedString CutSceneContinue => Text("Click to continue");
}
