namespace QuillmoorGames.Velk.Game.Leaderboard;

/// <summary>The developer panel that forces the leaderboard on or off.</summary>
static class LeaderboardCheats
{
    [CheatGUI("Leaderboard")]
    static void CheatGUI(LeaderboardService service) =>
        service.ForcedVisibility = Gui.Toggle(service.ForcedVisibility is not null, "Force visibility")
            ? Gui.Toggle(service.ForcedVisibility ?? true, "Visible")
            : null;
}
