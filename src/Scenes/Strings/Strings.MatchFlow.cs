/*
 * Supplies the wording from the search for a rival to the result and the card upgrades that follow
 * a match. Most strings are plain, but the retreat question, the two sets of closing remarks and
 * the experience line choose their wording from their arguments. In those, the order of the
 * options and the argument positions are part of the behaviour, and the last text is the fallback.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString SearchPreparing => Text("Getting ready…");
    public static LocalisedString SearchRunning => Text("Waiting for a rival…");
    public static LocalisedString SearchCancelling => Text("Calling it off…");
    public static LocalisedString SearchCancel => Text("Cancel");
    public static LocalisedString SearchHosting => Text("Your friend joins with this code");
    public static LocalisedString SearchJoining =>
        Text("Looking for your friend's duel. If it does not begin, check the code with them.");

    public static LocalisedString MatchPlayOneCard => Text("Play at least one card first.");
    public static LocalisedString RetreatTitle => Text("Retreat?");
    /// <summary>
    /// {1} is tested first: when True, a life is at stake and {0} is ignored. Otherwise {0} is the
    /// favour to be lost: 0 gives "You lose the match, but no favour." and 3 gives "You lose the
    /// match and 3 favour."
    /// </summary>
    public static LocalisedString RetreatQuestion =>
        Text(
            "{1:choose(True):You lose the match and a life.|{0:choose(0):You lose the match, but no favour.|You lose the match and {0} favour.}}"
        );
    public static LocalisedString RetreatConfirm => Text("Retreat");
    public static LocalisedString RetreatCancel => Text("Stay");

    public static LocalisedString OtherDeviceTitle => Text("Playing elsewhere");
    public static LocalisedString OtherDeviceText => Text("You have gone on with this match on another device.");
    public static LocalisedString OtherDeviceTakeBack => Text("Play here");
    public static LocalisedString OtherDeviceLeave => Text("To the city");

    public static LocalisedString ResultRetreated => Text("You retreated");
    public static LocalisedString ResultRivalLeft => Text("Your rival left the match");
    public static LocalisedString ResultLeft => Text("You left the match");
    /// <summary>
    /// States the rule for duels: both players must have played at least one card, so one active
    /// player is not enough for a reward.
    /// </summary>
    public static LocalisedString ResultUnpaid => Text("A duel pays nothing unless both of you have played a card");
    public static LocalisedString ResultPastSeason => Text("This match counts for the season that has ended");
    /// <summary>
    /// Nine options stand against ten remarks, so 0 to 8 pick the first nine and 9, like any other
    /// value, gets the last. The pieces join into one string in which each leading bar separates
    /// two remarks. Adding a remark before the last means adding an option as well, and the
    /// caller's range has to grow with it.
    /// </summary>
    public static LocalisedString ResultTalkOfVictory =>
        Text(
            "{0:choose(0|1|2|3|4|5|6|7|8):The criers have your name right, for once."
                + "|By morning you will have won by twice as much."
                + "|Somebody is chalking your crest on the bridge."
                + "|Your rival is telling it differently."
                + "|The ferrymen row you home for nothing tonight."
                + "|Three taverns claim that you drink there."
                + "|The Regent has asked how your name is spelt."
                + "|Doors are open that were shut this morning."
                + "|They are singing about it already, out of tune."
                + "|Your people want to carry you home. Let them.}"
        );
    /// <summary>
    /// Built like ResultTalkOfVictory, with ten remarks too, so the same range of 0 to 9 reaches
    /// all of them.
    /// </summary>
    public static LocalisedString ResultTalkOfDefeat =>
        Text(
            "{0:choose(0|1|2|3|4|5|6|7|8):The city forgets a defeat by breakfast."
                + "|Your people are planning the next one already."
                + "|Nobody saw. Nobody who matters, anyway."
                + "|Even the old Prince lost his first three."
                + "|The seat is not going anywhere."
                + "|Your rival is paying for the wine. Drink it."
                + "|The criers have misspelt your name. Good."
                + "|It rained. Put it down to the rain."
                + "|Every good story has a chapter like this."
                + "|Now you know that trick, too.}"
        );
    public static LocalisedString ResultScore => Text("Final score");
    public static LocalisedString ResultCoins => Text("Coins");
    public static LocalisedString ResultSeasonExperience => Text("Season experience");

    public static LocalisedString UpgradeAction => Text("Upgrade");
    public static LocalisedString UpgradeSplitAction => Text("Win edition");
    public static LocalisedString UpgradeExperience => Text("{0} / {1} XP");
    /// <summary>
    /// {3} alone decides the ending, and {0} and {1} are not compared here. With 4, 10, 1 and 6 it
    /// reads "+1 XP, now 4 / 10"; if {3} is 0 it ends in "ready to upgrade" and both totals are
    /// left out.
    /// </summary>
    public static LocalisedString UpgradeExperienceGained =>
        Text("+{2} XP, {3:choose(0):ready to upgrade|now {0} / {1}}");
    public static LocalisedString UpgradeContinue => Text("Continue");
    public static LocalisedString UpgradeSeeLevel => Text("Collection level");
    public static LocalisedString UpgradeNoneTitle => Text("No card gained experience");
    public static LocalisedString UpgradeNoneExplanation => Text("Cards learn by being played.");
    public static LocalisedString UpgradeReadyText => Text("{0} is ready to upgrade");
}
