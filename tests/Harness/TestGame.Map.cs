namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    /// <summary>Clicks the pin of a place, and closes its story.</summary>
    public void OpenLocationDrawer(string place)
    {
        Click(place);
        Click("Continue");
        UntilShown("Duel");
        Advance(0.5);
    }
}
