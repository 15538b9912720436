using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    public static readonly Excuse[] Tutorial =
    [
        Excuse.For<FtueDarkenMoveInHierarchy>("A lifted control looks as it does at home.", "rawImage"),
        Excuse.For<FrontendTimelineSequence>(
            "Its last picture leads into the match.",
            "loadingScreenAfterPlayTemplate"
        ),
        Excuse.For<FtuePopupViewModel>("A popup of the match scene has its own words.", "serverLocaliseText"),
    ];
}
