using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    /// <summary>Clicks through the screen that reveals rewards, until it is left.</summary>
    public void SitThroughRewards()
    {
        for (var clicks = 0; Route == Routes.GachaRewards; clicks++)
        {
            Xunit.Assert.InRange(clicks, 0, 20);
            Advance(2);
            Click(CanClick("Continue") ? "Continue" : Screen.Size * new Vector2(0.5f, 0.42f));
            Advance(0.5);
        }
    }
}
