namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>What a player has done with an article.</summary>
public sealed record NewsMarks(bool Seen = false, bool Claimed = false);

/// <summary>News articles, published as live events, and the gifts that some of them carry.</summary>
public static class News
{
    public static void Register(Features features)
    {
        features.Object(Features.PlayerData, "news", player => player.Profile.News);
        features.Command<SeenRequest>("mark_news_as_seen", MarkSeen);
        features.Command<ClaimRequest>("claim_news_reward", Claim);
    }

    /// <summary>To a newcomer only a gift is news: the city was talking of the rest before they came.</summary>
    public static void MarkOldNewsSeen(Player player)
    {
        foreach (var (id, article) in ArticlesAt(player.Now))
            if (article.BundleId is null)
                player.Profile.News[id] = new(Seen: true);
    }

    /// <summary>The articles of the time as JSON texts by event name, with pictures served from the given address.</summary>
    public static Dictionary<string, string> LiveEvents(DateTimeOffset now, string origin) =>
        ArticlesAt(now).ToDictionary(entry => entry.Key, entry => Json.Write(View(entry.Value, origin)));

    static object View(Article article, string origin) =>
        new
        {
            Title = article.Id,
            Description = Texts.DescriptionKey(article.Id),
            ImageUrl = origin + AssetEndpoints.Folder + AssetNames.PictureFile(AssetNames.News(article.Id)),
            article.Link,
            article.HideOnClaim,
            Reward = new
            {
                Sources = GiftOf(article)
                    .Select(item => new
                    {
                        item.Type,
                        item.Id,
                        Quantity = item.Count,
                    }),
            },
        };

    /// <summary>The articles of the time by event name. A season's is news again, and brings its gift, whenever the theme returns.</summary>
    static Dictionary<string, Article> ArticlesAt(DateTimeOffset now)
    {
        var season = Period.MonthOf(now).Start;
        var theme = Catalogue.Season.ThemeOf(season).Id;
        return Catalogue
            .News.Where(article => article.Season is null || article.Season == theme)
            .ToDictionary(article =>
                article.Season is null ? article.Id : $"{article.Id}_{season.Year}_{season.Month}"
            );
    }

    static RewardItem[] GiftOf(Article article) =>
        article.BundleId is null ? [] : Catalogue.Bundles[article.BundleId].Items;

    static NewsMarks MarksOf(Player player, string id) => player.Profile.News.GetValueOrDefault(id) ?? new();

    static void MarkSeen(Player player, SeenRequest request)
    {
        foreach (var id in ArticlesAt(player.Now).Keys.Intersect(request.NewsIds))
            player.Profile.News[id] = MarksOf(player, id) with { Seen = true };
    }

    static void Claim(Player player, ClaimRequest request)
    {
        if (ArticlesAt(player.Now).GetValueOrDefault(request.NewsId) is not { BundleId: { } gift })
            throw Refusal.NotFound("News reward not found.");

        player.PayClaim(MarksOf(player, request.NewsId).Claimed ? [] : [gift], new());
        player.Profile.News[request.NewsId] = new(Seen: true, Claimed: true);
    }

    sealed record SeenRequest(string[] NewsIds);

    sealed record ClaimRequest(string NewsId);
}
