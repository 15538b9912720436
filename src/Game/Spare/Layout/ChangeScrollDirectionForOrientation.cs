/*
 * Checks the screen type each frame and, when it changes, leaves the scroll view exactly one axis
 * to move on.
 */
using Games.Quillmoor.UIFramework.Responsive;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Turns the scroll view on its object to suit the orientation.</summary>
public sealed class ChangeScrollDirectionForOrientation : Component
{
    public bool landscapeIsHorizontal;
    public bool portraitIsHorizontal;

    ScreenType previous = ScreenType.Any;

    protected override void OnUpdate()
    {
        // Without a scroll view, previous stays as it was, so the choice is made once one appears.
        if (ScreenDetector.Current == previous || !this.TryGetComponent(out ScrollView? view))
            return;

        previous = ScreenDetector.Current;
        view.Horizontal = previous == ScreenType.Portrait ? portraitIsHorizontal : landscapeIsHorizontal;
        view.Vertical = !view.Horizontal;
    }
}
