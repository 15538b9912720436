using System.Text.Json.Serialization;

namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A card instance's level, and what the next one takes.</summary>
public sealed record CardUpgradeView(
    int Xp,
    int RequiredXp,
    int RequiredCurrencyCost,
    string CurrencyId,
    int Level,
    bool IsMax,
    int CollectionScoreIncrease,
    bool CanSplit
);

/// <summary>A card instance's chronicle upgrades; an upgrade counts when its id is a key.</summary>
public sealed record ChronicleUpgradeState(
    Dictionary<string, bool> OwnedUpgrades,
    Dictionary<string, bool> SelectedUpgrades
);

/// <summary>One card instance of a player's.</summary>
public sealed record OwnedCard(string CardId, string VariantId = CardVariant.Plain, string? BaseId = null)
{
    const int MaxXp = 1_000_000;

    public bool IsViewed { get; set; }

    /// <summary>From 1; one past the top level once the card is finished.</summary>
    public int Level { get; set; } = 1;
    public int Xp { get; set; }
    public ChronicleUpgradeState ChronicleUpgradeState { get; init; } = new([], []);

    [JsonIgnore]
    public CardVariant Variant => new(CardId, VariantId);

    /// <summary>The card has split off its next edition, or was raised as often without one.</summary>
    [JsonIgnore]
    public bool IsFinished => Level > Catalogue.CardLevels.MaxLevel;

    /// <summary>What splits off the card after its top level, unless it is the last edition.</summary>
    [JsonIgnore]
    public Edition? NextEdition
    {
        get
        {
            var editions = Catalogue.CardLevels.Editions;
            return editions.ElementAtOrDefault(editions.FindIndex(edition => edition.Id == BaseId) + 1);
        }
    }

    [JsonIgnore]
    public CardLevelStep NextStep => Catalogue.CardLevels.Steps[Math.Min(Level, Catalogue.CardLevels.MaxLevel) - 1];

    [JsonIgnore]
    public bool HasXpToUpgrade => !IsFinished && Xp >= NextStep.Xp;

    [JsonIgnore]
    public CardUpgradeView UpgradeView
    {
        get
        {
            var canSplit = Level == Catalogue.CardLevels.MaxLevel && NextEdition is not null;
            return new(
                Xp,
                NextStep.Xp,
                NextStep.Price.Amount,
                NextStep.Price.Id,
                Level,
                IsMax: canSplit || IsFinished,
                NextStep.Score,
                canSplit
            );
        }
    }

    /// <summary>What the selected chronicle upgrades add to the card in a chronicle match.</summary>
    public (int Blood, int Influence) ChronicleBonus()
    {
        var selected = Catalogue
            .CardLevels.ChronicleUpgrades.Where(upgrade =>
                ChronicleUpgradeState.SelectedUpgrades.ContainsKey(upgrade.Id)
            )
            .ToList();
        return (selected.Sum(upgrade => upgrade.Blood), selected.Sum(upgrade => upgrade.Influence));
    }

    public CardXpGain GainXp(int amount)
    {
        var (initial, wasReady) = (Xp, HasXpToUpgrade);
        Xp = (int)Math.Clamp((long)Xp + amount, 0, MaxXp);
        return new(initial, Xp, HasXpToUpgrade && !wasReady);
    }
}
