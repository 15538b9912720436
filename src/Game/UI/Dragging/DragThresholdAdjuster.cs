namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Makes a drag start after the same physical distance on dense screens.</summary>
public sealed class DragThresholdAdjuster : Component
{
    const float BaseDpi = 160;

    protected override void OnCreated()
    {
        var events = EventSystem.Current;
        events.DragThreshold = Math.Max((int)(Screen.Dpi * events.DragThreshold / BaseDpi), events.DragThreshold);
    }
}
