using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One figure of a card: its cost or its power.</summary>
public sealed class CardStatModel
{
    public CardStatModel(int value = 0)
        : this(value, value) { }

    public CardStatModel(int value, int baseValue) => (Value, BaseValue) = (value, baseValue);

    public CardStatModel(
        CharacterStat? stat,
        bool isPlayer,
        bool isObscured,
        CharacterStat? lastStat,
        CharacterRef? characterRef,
        int reductions = 0
    )
        : this(stat is null ? 0 : Math.Max(stat.Value - reductions, stat.MinimumValue), stat?.BaseValue ?? 0)
    {
        (IsPlayer, IsObscured, CharacterRef) = (isPlayer, isObscured, characterRef);
        StatsProtectedVfxId = ProtectionSince(lastStat, stat);
    }

    public int Value { get; set; }

    /// <summary>The unchanged figure, against which the colour is chosen.</summary>
    public int BaseValue { get; set; }

    public bool ShouldHighlight { get; set; }

    /// <summary>Unset outside a match.</summary>
    public bool? IsPlayer { get; set; }

    public bool IsObscured { get; set; }
    public bool DisplayTooltips { get; set; }
    public FtueStagesModel? FtueStagesModel { get; set; }

    /// <summary>The effect of a protection that has acted since the previous state.</summary>
    public string? StatsProtectedVfxId { get; set; }

    public CharacterRef? CharacterRef { get; set; }

    public CardStatModel Copy() => (CardStatModel)MemberwiseClone();

    /// <summary>The effect of the last protection that has acted between two states of a stat.</summary>
    public static string? ProtectionSince(CharacterStat? lastStat, CharacterStat? stat)
    {
        string? acted = null;
        foreach (var protection in stat?.Protections ?? [])
        {
            if (protection.ActivatedCount > EarlierCount(protection, lastStat))
                acted = protection.VfxId;
        }
        return acted;
    }

    static int EarlierCount(StatProtection protection, CharacterStat? lastStat) =>
        lastStat?.Protections.Find(earlier => earlier.Source?.Id == protection.Source?.Id)?.ActivatedCount ?? 0;
}
