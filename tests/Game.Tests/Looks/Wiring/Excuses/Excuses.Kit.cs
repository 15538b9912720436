/*
 * Excuses the optional parts of the interface kit's shared controls wherever they appear, since no
 * entry names a place. Excuse.All gathers them along with BuildingBlocks, which has its own
 * entries for all of these components but SafeArea.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Utils;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>The references that may be left empty, and why: a file for each feature.</summary>
static partial class Excuses
{
    /// <summary>
    /// Four entries name no fields and so cover the whole component. Idle then falls back to the
    /// component's name: an unused one reads "ButtonFeedback: ButtonFeedback". Naming a field
    /// narrows an entry to that field alone.
    /// </summary>
    public static readonly Excuse[] Kit =
    [
        Excuse.For<ButtonFeedback>("The kit shows the disabled state itself, and scales the whole button."),
        Excuse.For<ButtonVisual>(
            "A toggle's visual has no button, and none needs a looping timeline.",
            "button",
            "playableDirector"
        ),
        Excuse.For<ButtonAudio>("Every control of the kit ticks by itself when it is pressed.", "audioEventOnPress"),
        Excuse.For<DoTweenSetActive>("Each entrance, exit, sound and state is a choice."),
        Excuse.For<FtueButton>("It finds its own button and lift; the rest are extras for a few buttons."),
        Excuse.For<SafeArea>("It fits its own rect, and a desktop has no bars to trim."),
    ];
}
