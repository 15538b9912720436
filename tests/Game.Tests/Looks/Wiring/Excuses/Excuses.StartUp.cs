/*
 * Lets Bootstrap leave its background field empty without WiringInspector counting that as a
 * fault.
 */
using QuillmoorGames.Velk.Game.Entry;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    public static readonly Excuse[] StartUp =
    [
        Excuse.For<Bootstrap>(
            "The splash shares the backdrop of every screen, so it has no picture to let go of.",
            "background"
        ),
    ];
}
