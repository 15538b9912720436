namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>What a card list can be sorted by.</summary>
public enum SortType
{
    Name,
    Blood,
    Power,
    Upgradable,
    Id,
}

/// <summary>Which way a sorted card list runs.</summary>
public enum SortDirection
{
    Ascending,
    Descending,
}

/// <summary>Which cards of the collection show, and in what order.</summary>
public sealed record CardFilter
{
    /// <summary>Words separated by commas, all of which must match.</summary>
    public string? SearchTerm { get; set; }

    /// <summary>One more word, from the quick tag buttons.</summary>
    public string? QuickSearchTerm { get; set; }

    public bool AllowTokens { get; set; }

    /// <summary>The costs that pass; with none, every cost does.</summary>
    public List<int>? ManaCosts { get; set; }

    public bool AllowMoreThanLargestManaCost { get; set; }
    public bool ShowUnowned { get; set; }

    /// <summary>Whether the filter panel offers to clear this filter.</summary>
    public bool Clearable { get; set; }

    /// <summary>The sort keys, most important first.</summary>
    public SortType[]? SortTypes { get; set; }

    public SortDirection SortDirection { get; set; }

    public string[] GetSearchTerms()
    {
        var typed = string.IsNullOrWhiteSpace(SearchTerm) ? [] : CardSearch.Fold(SearchTerm).Split(',');
        return string.IsNullOrEmpty(QuickSearchTerm) ? typed : [.. typed, QuickSearchTerm];
    }

    public bool AllowsCost(int cost) =>
        ManaCosts is not { Count: > 0 } costs
        || costs.Contains(cost)
        || (AllowMoreThanLargestManaCost && cost > costs.Max());
}
