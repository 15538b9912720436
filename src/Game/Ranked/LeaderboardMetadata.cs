using QuillmoorGames.Velk.Game.Cosmetics;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>What a leaderboard record says about its player. The wire names are the member names.</summary>
public sealed class LeaderboardMetadata
{
    public string? DisplayName { get; set; }
    public EquippedCosmetics? Cosmetics { get; set; }
}
