namespace QuillmoorGames.Velk.Game.News;

/// <summary>The news feed, and which of its articles the player has seen and claimed.</summary>
public interface INewsService
{
    /// <summary>The articles with the player's marks on them; null until the first refresh.</summary>
    IObservable<NewsConfig?> NewsConfig { get; }

    Task RefreshNews();

    void MarkAsSeen(IReadOnlyList<string> ids);

    Task ClaimReward(string id);
}
