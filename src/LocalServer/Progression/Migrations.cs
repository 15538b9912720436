namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>Brings stored profiles up to the present form. Each step runs once, when a profile from before it is read.</summary>
public static class Migrations
{
    /// <summary>New steps go last, and none is ever taken out: a profile's version counts them.</summary>
    static readonly Action<Profile>[] Steps = [ShareChronicleUpgrades];

    public static int Latest => Steps.Length;

    public static void Apply(Profile profile)
    {
        for (; profile.Version < Steps.Length; profile.Version++)
            Steps[profile.Version](profile);
    }

    /// <summary>Gives each copy of a card what was bought in the chronicle when that still counted for one copy alone.</summary>
    static void ShareChronicleUpgrades(Profile profile)
    {
        foreach (var copies in profile.Cards.Values.GroupBy(card => card.CardId))
        {
            var states = copies.Select(copy => copy.ChronicleUpgradeState).ToList();
            foreach (var id in states.SelectMany(state => state.OwnedUpgrades.Keys).ToHashSet())
            foreach (var (owned, selected) in states)
                if (owned.TryAdd(id, true))
                    selected[id] = true;
        }
    }
}
