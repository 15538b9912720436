/*
 * Joins two streams into the feed: articles read from the live events whose names start with
 * "news", and the player's marks read from storage. A new value on either side runs WithMarks,
 * which copies the marks onto the articles, and the badge is counted from the result. RefreshNews
 * reads both sides. MarkAsSeen and ClaimReward change the marks in place and then publish the same
 * dictionary again, since a change inside it notifies nobody.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Network.LiveOps;
using QuillmoorGames.Velk.Game.Seasons;

namespace QuillmoorGames.Velk.Game.News;

/// <summary>Collects the articles among the live events, and keeps the badge at the number that the player has not seen.</summary>
public sealed class NewsService : INewsService, IDisposable
{
    readonly BehaviorSubject<NewsConfig?> articles = new(null);
    readonly BehaviorSubject<Dictionary<string, NewsPlayerData>> marks = new([]);
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    IServerResponseService responseService = null!;

    [Inject]
    ServerChanges changes = null!;

    public IObservable<NewsConfig?> NewsConfig => articles.CombineLatest(marks, WithMarks);

    public Task RefreshNews() => Wait.All(TryReadArticles(), ReadMarks());

    public void MarkAsSeen(IReadOnlyList<string> ids)
    {
        // MarksOf adds a blank mark for an unknown id, so that counts as unseen. With "a" seen and
        // "b" not, only "b" is changed here, but the request still names both.
        var unseen = ids.Select(MarksOf).Where(mark => !mark.Seen).ToList();
        if (unseen.Count == 0)
            return;

        unseen.ForEach(mark => mark.Seen = true);
        marks.OnNext(marks.Value);
        connection.Call("mark_news_as_seen", new MarkNewsAsSeenRequest(ids)).Forget();
    }

    public Task ClaimReward(string id) =>
        changes.Make(
            $"news {id}",
            async () =>
            {
                // The mark is set only after the call has returned and its response is processed,
                // so a failed claim leaves the article unclaimed.
                responseService.ProcessServerResponse(
                    await connection.Call("claim_news_reward", new ClaimNewsRewardRequest(id))
                );
                MarksOf(id).Claimed = true;
                marks.OnNext(marks.Value);
            }
        );

    public void Dispose() => disposables.Dispose();

    /// <summary>
    /// Writes into the article objects themselves. An article without a mark keeps its flags, which
    /// are false when freshly read.
    /// </summary>
    static NewsConfig? WithMarks(NewsConfig? config, Dictionary<string, NewsPlayerData> marks)
    {
        foreach (var (id, article) in config?.News ?? [])
        {
            if (marks.GetValueOrDefault(id) is { } mark)
                (article.IsSeen, article.IsClaimed) = (mark.Seen, mark.Claimed);
        }

        return config;
    }

    /// <summary>
    /// DistinctUntilChanged has to come before Skip: for start times A, A, B only B triggers a
    /// read, whereas the other order would let the second A through.
    /// </summary>
    [Inject]
    void Initialise(ICallToActionService callToActionService, ISeasonService seasonService)
    {
        NewsConfig
            .WhereNotNull()
            .Subscribe(config =>
                callToActionService.SetCta(
                    Consts.CallToActions.News,
                    config.News.Values.Count(article => !article.IsSeen)
                )
            )
            .AddTo(disposables);

        // Each season has an article of its own. The start of the game has read the first one's.
        seasonService
            .ActiveSeason.WhereNotNull()
            .Select(current => current.Season.StartTime)
            .DistinctUntilChanged()
            .Skip(1)
            .Subscribe(_ => changes.UntilAnswered(() => Wait.All(ReadArticles(), ReadMarks())).Forget())
            .AddTo(disposables);
    }

    /// <summary>
    /// A mark created here is stored without notifying subscribers.
    /// </summary>
    NewsPlayerData MarksOf(string id) => marks.Value.GetValueOrDefault(id) ?? (marks.Value[id] = new());

    /// <summary>The game can start without them.</summary>
    async Task TryReadArticles()
    {
        try
        {
            await ReadArticles();
        }
        catch (Exception e)
        {
            GameLogger.Warning($"There is no news for now: {e.Message}");
            // Publishes the last articles again, or an empty feed if there were none, so
            // NewsConfig stops being null even when the first read fails.
            articles.OnNext(articles.Value ?? new());
        }
    }

    async Task ReadArticles()
    {
        var config = new NewsConfig();
        foreach (
            var liveEvent in (await connection.GetLiveEvents()).Where(liveEvent =>
                liveEvent.Name.StartsWith("news", StringComparison.OrdinalIgnoreCase)
            )
        )
        {
            try
            {
                // Empty text makes Require throw a JsonSerializationException, which is a
                // JsonException, so it costs one article and not the whole feed.
                config.News[liveEvent.Name] = WireJson.Require<NewsItem>(liveEvent.Value);
            }
            catch (JsonException e)
            {
                GameLogger.Error($"Skipped the news article {liveEvent.Name}: {e.Message}");
            }
        }

        articles.OnNext(config);
    }

    async Task ReadMarks()
    {
        // Stored marks replace the whole dictionary; when nothing is stored, the current marks
        // stay.
        if (
            await connection.GetStorageObject<Dictionary<string, NewsPlayerData>>(
                Consts.StorageCollections.PlayerData,
                "news",
                isUser: true
            ) is
            { } stored
        )
            marks.OnNext(stored);
    }
}
