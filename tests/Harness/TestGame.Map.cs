using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    public bool ShowsDrawer => Shows("drawn by lot");

    /// <summary>Clicks the pin of a place, and closes the story that it tells the first time.</summary>
    public void OpenLocationDrawer(string place)
    {
        Click(place);
        Until(() => ShowsDrawer);
        if (View<LocationStoryScreenViewModel>().Model is { Showing: true })
        {
            UntilShown("Continue");
            Click("Continue");
        }
        Advance(0.5);
    }
}
