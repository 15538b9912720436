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

/// <summary>An avatar, title or card back. Its subject is the character or clan that its picture shows.</summary>
public sealed record Cosmetic(string Id, string Kind, string Name, string? Subject = null);

/// <summary>One possible outcome of a draw from a pack.</summary>
public sealed record PackRoll(RewardType Type, string Id, int Quantity, double Odds);

/// <summary>A number of draws from a table whose odds add up to 1.</summary>
public sealed record Pack(int Draws, PackRoll[] Rolls);
