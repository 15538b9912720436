/*
 * Supplies the English words for rewards and progress: collection level, season track, ranked
 * ladder, tasks and chronicle. Each property hands its text to Text, which takes the property's
 * name as the key, so a rename also changes the key that translations must use. Placeholders such
 * as {0} and {Hours} are filled when the text is shown, so their numbers and names are a contract
 * with the calling code. ChronicleStartsIn borrows the shared TimeLeft pattern.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString ProgressMax => Text("Max");
    public static LocalisedString ProgressClaim => Text("Claim");
    public static LocalisedString ProgressClaimed => Text("Claimed");
    public static LocalisedString ProgressClose => Text("Close");
    public static LocalisedString ProgressContinue => Text("Continue");
    public static LocalisedString ProgressReward => Text("Reward");
    public static LocalisedString ProgressRewards => Text("Rewards");
    public static LocalisedString ProgressReadyToClaim => Text("Ready to claim");
    public static LocalisedString ProgressAlreadyClaimed => Text("You have claimed this reward");
    /// <summary>
    /// A True in {1} gives "Owned: XP instead", and another value gives "Owned: coins instead". {0}
    /// is not used, so the flag must stay the second argument.
    /// </summary>
    public static LocalisedString ProgressOwned => Text("Owned: {1:choose(True):XP|coins} instead");
    public static LocalisedString ProgressOwnedCard => Text("You have this card, and get XP for it instead");
    public static LocalisedString ProgressOwnedLook => Text("You have this, and get coins for it instead");
    public static LocalisedString ProgressYou => Text("You");

    public static LocalisedString CollectionLevelName => Text("Collection level");
    public static LocalisedString CollectionLevelInvitation => Text("See your rewards");
    public static LocalisedString CollectionLevelHighest => Text("Highest level reached");
    public static LocalisedString CollectionLevelTitle => Text("Collection level {0}");
    public static LocalisedString CollectionLevelHint => Text("Upgrade cards to raise your collection level.");
    public static LocalisedString CollectionLevelUnlock => Text("Reach collection level {0} to claim it");

    public static LocalisedString SeasonLevelTitle => Text("Season level {0}");
    public static LocalisedString SeasonUnlock =>
        Text("Opens at season level {0}. The season pass's own rewards also need the pass.");
    public static LocalisedString SeasonPassTrack => Text("Season Pass");
    public static LocalisedString SeasonFreeTrack => Text("Free");
    /// <summary>
    /// The second argument is written before the first: 500 as {0} and X as {1} end the text with
    /// "X 500", the same order as in ShopPrice.
    /// </summary>
    public static LocalisedString SeasonBuyPass => Text("Get the pass   {1} {0}");
    public static LocalisedString SeasonBuyLate => Text("The season is nearly over. Hold to buy anyway");
    public static LocalisedString SeasonPassBought => Text("The pass is yours");
    public static LocalisedString SeasonOverTitle => Text("The season is over");
    public static LocalisedString SeasonStarterTitle => Text("Your first season is over");
    /// <summary>
    /// Differs from SeasonRegularText by its second sentence, on the rewards and the chronicle. The
    /// first is the same in both, so a change to the half-rank rule means editing the two.
    /// </summary>
    public static LocalisedString SeasonStarterText =>
        Text(
            "Everybody on the ladder starts the next season at half their rank. The season's rewards and the chronicle begin again, too."
        );
    public static LocalisedString SeasonRegularText =>
        Text("Everybody on the ladder starts the next season at half their rank.");
    public static LocalisedString SeasonFinishedAs => Text("You finished as");
    public static LocalisedString SeasonUnclaimed => Text("You left these unclaimed, and they were kept for you:");
    public static LocalisedString SeasonClaimRewards => Text("Claim rewards");

    public static LocalisedString RankedLeaderboard => Text("Leaderboard");
    public static LocalisedString RankedRankTitle => Text("Rank {0}");
    public static LocalisedString RankedUnlock => Text("The reward for reaching rank {0}");
    public static LocalisedString RankedFavourHint =>
        Text("Win matches to gain favour. Doubling the stake doubles it.");

    public static LocalisedString TasksTitle => Text("Tasks");
    /// <summary>
    /// Words {0} as today's points, whatever the key's name suggests, so the number passed in has
    /// to be a daily one.
    /// </summary>
    public static LocalisedString TasksWeeklyPoints => Text("Today: {0} points");
    public static LocalisedString TasksSeasonPoints => Text("This season: {0} points");
    /// <summary>
    /// 1 reads "1 task open" and 3 reads "3 tasks open". A translation lists as many plural forms
    /// as its own language needs.
    /// </summary>
    public static LocalisedString TasksOpen => Text("{0} {0:plural:task|tasks} open");
    public static LocalisedString TasksStay => Text("Tasks stay until you do them");
    public static LocalisedString TasksRefresh => Text("{0} more in");
    public static LocalisedString TasksPoints => Text("+{0} points");
    public static LocalisedString TasksGo => Text("Go");
    public static LocalisedString TasksAllDone => Text("All done");
    public static LocalisedString TasksAllDoneText => Text("You have claimed everything here.");

    /// <summary>
    /// The countdown is joined in at compile time, so a translation has to carry the whole pattern
    /// in its own text.
    /// </summary>
    public static LocalisedString ChronicleStartsIn => Text("Begins in " + TimeLeft);
    public static LocalisedString ChronicleLives => Text("Lives");
    /// <summary>
    /// Minutes are tested only when Hours is 0: 0h 0m reads "under a minute", 0h 5m reads "5m", and
    /// 2h 0m reads "2h 0m". Days have no place in it, unlike in TimeLeft.
    /// </summary>
    public static LocalisedString ChronicleLivesRefill =>
        Text(
            "Lives are renewed in {Hours:choose(0):{Minutes:choose(0):under a minute|{Minutes}m}|{Hours}h {Minutes}m}"
        );
    public static LocalisedString ChronicleNoLives => Text("No lives left");
    public static LocalisedString ChronicleNextReward => Text("Next reward");
    public static LocalisedString ChronicleRules =>
        Text(
            "Each level is one match. A defeat costs a life, and lives return with time. Spend the bells that you win on your cards, to make them stronger here."
        );
    public static LocalisedString ChronicleUpgradeCards => Text("Spend bells on cards");
    public static LocalisedString ChronicleUpgradePrice => Text("{0}");
    public static LocalisedString ChronicleView => Text("Chronicle upgrades");
}
