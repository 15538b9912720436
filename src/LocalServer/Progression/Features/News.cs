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

    /// <summary>The articles of the time as JSON texts by event name, with pictures served from the given address.</summary>
    public static Dictionary<string, string> LiveEvents(DateTimeOffset now, string origin) =>
        ArticlesAt(now)
            .ToDictionary(
                article => article.Id,
                article =>
                    Json.Write(
                        new
                        {
                            Title = article.Id,
                            Description = Texts.DescriptionKey(article.Id),
                            ImageUrl = origin
                                + AssetEndpoints.Folder
                                + AssetNames.PictureFile(AssetNames.News(article.Id)),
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
                        }
                    )
            );

    static IEnumerable<Article> ArticlesAt(DateTimeOffset now) =>
        Catalogue.News.Where(article =>
            article.Season is null || article.Season == Catalogue.Season.ThemeOf(now.UtcDateTime).Id
        );

    static RewardItem[] GiftOf(Article article) =>
        article.BundleId is null ? [] : Catalogue.Bundles[article.BundleId].Items;

    static NewsMarks MarksOf(Player player, Article article) =>
        player.Profile.News.GetValueOrDefault(article.Id) ?? new();

    static void MarkSeen(Player player, SeenRequest request)
    {
        foreach (var article in Catalogue.News.Where(article => request.NewsIds.Contains(article.Id)))
            player.Profile.News[article.Id] = MarksOf(player, article) with { Seen = true };
    }

    static void Claim(Player player, ClaimRequest request)
    {
        if (
            Catalogue.News.FirstOrDefault(article => article.Id == request.NewsId) is not { BundleId: { } gift } article
        )
            throw Refusal.NotFound("News reward not found.");

        player.PayClaim(MarksOf(player, article).Claimed ? [] : [gift], new());
        player.Profile.News[article.Id] = new(Seen: true, Claimed: true);
    }

    sealed record SeenRequest(string[] NewsIds);

    sealed record ClaimRequest(string NewsId);
}
