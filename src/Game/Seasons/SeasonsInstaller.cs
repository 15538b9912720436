namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>Binds the season and its pass.</summary>
public sealed class SeasonsInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<SeasonService>();
}
