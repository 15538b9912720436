using Nakama;
using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>The figures by which the matchmaker compares one player with another.</summary>
public readonly record struct MatchmakingFigures(int Mmr, int CollectionLevel, int Rank)
{
    public const int Unknown = -1;

    public static MatchmakingFigures Of(IMatchmakerUser user)
    {
        return new(Read("mmr"), Read("cl"), Read("rank"));

        int Read(string key) => user.NumericProperties?.TryGetValue(key, out var value) == true ? (int)value : Unknown;
    }

    /// <summary>How far apart two players are: the lower, the better the pairing.</summary>
    public float QualityScore(MatchmakingFigures other, MatchmakingConfig config)
    {
        return config.RankMultiplier * MathF.Pow(Math.Abs(Rank - other.Rank), config.RankExponent)
            + config.MmrMultiplier * MathF.Pow(Math.Abs(Mmr - other.Mmr), config.MmrExponent)
            + MathF.Abs(Collection(CollectionLevel) - Collection(other.CollectionLevel));

        // An unknown level has no fractional power.
        float Collection(int level) =>
            MathF.Pow(Math.Max(0, Math.Min(level, config.CollectionLevelCap)), config.CollectionLevelExp);
    }
}
