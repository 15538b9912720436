using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>For toggles whose look is left to a <see cref="ButtonVisual"/> on their object.</summary>
static class ToggleVisuals
{
    public static void ShowState(this Toggle toggle)
    {
        var visual = toggle.GetComponent<ButtonVisual>();
        if (toggle.IsOn)
            visual?.TweenButtonActive();
        else
            visual?.TweenButtonDefault();
    }
}
