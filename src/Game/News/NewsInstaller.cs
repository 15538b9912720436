namespace QuillmoorGames.Velk.Game.News;

/// <summary>Binds the news feed.</summary>
public sealed class NewsInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<NewsService>();
}
