namespace QuillmoorGames.Velk.LocalServer.Content.Records;

/// <summary>The kinds of thing that a bundle gives.</summary>
public enum RewardType
{
    Currency,
    Card,
    CardTable,
    Pack,
    GenericCardExperience,
    SpecificCardExperience,
    SeasonPassExperience,
    ChallengeEventPoints,
    Avatar,
    Title,
    CardBack,
}

/// <summary>Rewards that are given together.</summary>
public sealed record Bundle(RewardItem[] Items);

/// <summary>An amount of one reward.</summary>
public sealed record RewardItem(RewardType Type, string Id, int Count);

/// <summary>An amount of a currency.</summary>
public sealed record Price(string Id, int Amount);

/// <summary>A bundle that is earned on reaching an amount of points.</summary>
public sealed record Milestone(int Amount, string BundleId);

/// <summary>The collection's rewards: some at their own levels, and then others in turn for as long as the cards last.</summary>
public sealed record CollectionTrack(Milestone[] First, RecurringRewards Then)
{
    public IEnumerable<Milestone> Through(int lastLevel)
    {
        var start = First[^1].Amount;
        return First.Concat(
            Enumerable
                .Range(0, (lastLevel - start) / Then.Every)
                .Select(turn => new Milestone(
                    start + (turn + 1) * Then.Every,
                    Then.Bundles[turn % Then.Bundles.Length]
                ))
        );
    }
}

/// <summary>Bundles that are earned in turn, one at every so many points.</summary>
public sealed record RecurringRewards(int Every, string[] Bundles);

/// <summary>An avatar, title or card back. Its subject is the character or clan that its picture shows.</summary>
/// <param name="Figure">Whoever an avatar shows if that is nobody on a card. Its subject is then the clan whose colours they stand in.</param>
public sealed record Cosmetic(string Id, string Kind, string Name, string? Subject = null, Figure? Figure = null);

/// <summary>One possible outcome of a draw from a pack.</summary>
public sealed record PackRoll(RewardType Type, string Id, int Quantity, double Odds);

/// <summary>A number of draws from a table whose odds add up to 1.</summary>
public sealed record Pack(int Draws, PackRoll[] Rolls);
