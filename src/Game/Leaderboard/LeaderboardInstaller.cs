namespace QuillmoorGames.Velk.Game.Leaderboard;

/// <summary>Binds the player's leaderboard positions.</summary>
public sealed class LeaderboardInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<LeaderboardService>();
}
