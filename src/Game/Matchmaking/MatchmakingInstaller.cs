namespace QuillmoorGames.Velk.Game.Matchmaking;

/// <summary>Binds the services that find an opponent.</summary>
public sealed class MatchmakingInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<MatchmakingService>();
        bindings.Single<TrainingService>();
    }
}
