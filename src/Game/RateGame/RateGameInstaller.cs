namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>Binds the prompt to rate the game.</summary>
public sealed class RateGameInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<RateGameService>();
}
