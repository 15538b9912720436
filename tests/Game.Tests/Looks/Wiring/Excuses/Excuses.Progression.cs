using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.DailyTasks.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    const string PlainTrack = "Its rows are the same in any window.";

    public static readonly Excuse[] Progression =
    [
        Excuse.For<CollectionRewardTrackContainerViewModel>(PlainTrack, "templateLandscape"),
        Excuse.For<SeasonPassRewardTrackContainerViewModel>(PlainTrack, "templateLandscape"),
        Excuse.For<CollectionLevelViewModel>(
            "Every point is a level, so a bar to the next would always be empty.",
            "progressBar",
            "progressText",
            "maxLevelString"
        ),
        Excuse.For<DailyTasksScreenViewModel>("The points bar shows the countdown.", "timeRemaining"),
        Excuse.For<RankedButtonViewModel>("On the ladder's screen the badge is already on show.", "rankedIcon"),
        Excuse.For<RankedScreenBackgroundController>("The light is tinted, and does not move.", "background"),
        Excuse.For<RankedTrackMilestoneViewModel>("A page is centred as a whole.", "focusTransform"),
    ];
}
