/*
 * Lists what the screens for progress may leave empty: reward tracks, leaderboard, daily tasks,
 * ranks and customisation. The first three entries borrow UprightList from the collection's part
 * of this class, so rewording it changes their reason too.
 */
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.DailyTasks.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// Each entry is bound to its screen, so a new screen that reuses a component needs its name
    /// added. The nameplate's rankedIconController shows this: it is excused here for
    /// "Customisation" and in Hud for "Match", and a nameplate under neither name is covered by
    /// neither entry.
    /// </summary>
    public static readonly Excuse[] Progression =
    [
        Excuse.For<CollectionRewardTrackContainerViewModel>(UprightList, "templateLandscape").In("CollectionRewards"),
        Excuse.For<SeasonPassRewardTrackContainerViewModel>(UprightList, "templateLandscape").In("SeasonPass"),
        Excuse.For<LeaderboardEntryContainerViewModel>(UprightList, "templateLandscape").In("Leaderboard"),
        Excuse
            .For<CollectionLevelViewModel>(
                "Every point is a level, so a bar to the next would always be empty.",
                "progressBar"
            )
            .In("ProgressWidgets.CollectionLevelButton", "Frontend"),
        Excuse
            .For<NameplateViewModel>("It shows what is chosen there, without the rank.", "rankedIconController")
            .In("Customisation"),
        Excuse.For<DailyTasksScreenViewModel>("The points bar shows the countdown.", "timeRemaining").In("DailyTasks"),
        Excuse
            .For<RankedButtonViewModel>(
                "The ladder's screen shows the badge and the rewards itself.",
                "rankedIcon",
                "cta"
            )
            .In("RankedRewards"),
        Excuse
            .For<RankedTrackMilestoneViewModel>("A page is centred as a whole.", "focusTransform")
            .In("RankedRewards"),
    ];
}
