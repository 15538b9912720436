/*
 * Holds two sets of names for the tutorial: conditions that complete a step, and requirements that
 * a step can make before it starts. The sets overlap in wording, so a constant has to be taken
 * from the class that fits its use. It is the text, not the C# name, that is passed to the
 * tutorial service when a condition is reported.
 */
namespace QuillmoorGames.Velk.Game.Data;

public static partial class Consts
{
    /// <summary>What can complete a tutorial step.</summary>
    public static class FtuePassConditionTypes
    {
        public const string SceneLoaded = "scene_loaded";
        public const string ButtonPressed = "button_pressed";
        public const string PopupClosed = "popup_closed";
        public const string CardUpgraded = "card_upgraded";
        public const string CollectionLevelClaimed = "collection_level_claimed";
        public const string CardAddedToDeck = "card_added_to_deck";
        public const string CardRemovedFromDeck = "card_removed_from_deck";
        public const string DeckSaved = "deck_saved";
        public const string TaskClaimed = "task_claimed";
        /// <summary>
        /// Reported by the tabs of the tasks screen with the open event's id under
        /// "challenge_event_id". The id is empty when no tab is selected or the tabs are disabled,
        /// so leaving the screen is reported too.
        /// </summary>
        public const string TaskTab = "task_tab";
        public const string TaskMilestoneClaimed = "task_milestone_claimed";
        public const string MatchEndDismissed = "match_end_dismissed";
        public const string SeasonRewardClaimed = "season_reward_claimed";
    }

    /// <summary>What a tutorial step can demand before it starts.</summary>
    public static class FtueStepRequirementTypes
    {
        public const string CardUpgradableInFullscreen = "card_upgradable_in_fullscreen";
        public const string CollectionLevelClaimable = "collection_level_claimable";
        public const string CollectionLevelClaimedOrClaimable = "collection_level_claimed_or_claimable";
        /// <summary>
        /// Has the same text as the pass condition of the same name, so only the place where it is
        /// used tells the two apart.
        /// </summary>
        public const string CollectionLevelClaimed = "collection_level_claimed";
        public const string CardInDeck = "card_in_deck";
        /// <summary>
        /// The lower and upper bounds are separate requirements, so a range needs both.
        /// </summary>
        public const string CardCountMin = "card_count_min";
        public const string CardCountMax = "card_count_max";
        public const string TaskIsClaimable = "task_is_claimable";
        public const string CurrentRank = "current_rank";
        public const string CurrentMatchWon = "current_match_won";
        public const string PlayerStaked = "player_staked";
        public const string OpponentStaked = "opponent_staked";
        public const string OpponentStakePending = "opponent_stake_pending";
        public const string SeasonRewardIsClaimable = "season_reward_is_claimable";
        public const string SeasonRewardIsClaimedOrClaimable = "season_reward_is_claimed_or_claimable";
        /// <summary>
        /// Differs from its pass condition, whose text is season_reward_claimed, so the two cannot
        /// be swapped.
        /// </summary>
        public const string SeasonRewardIsClaimed = "season_reward_is_claimed";
    }
}
