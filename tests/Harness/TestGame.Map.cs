namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    /// <summary>Clicks the pin of a place, and closes the story that it tells the first time.</summary>
    public void OpenLocationDrawer(string place)
    {
        Click(place);
        UntilShown("Duel");
        if (Shows("Continue"))
            Click("Continue");
        Advance(0.5);
    }
}
