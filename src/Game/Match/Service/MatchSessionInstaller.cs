using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Replay;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Binds the services that outlive any one match.</summary>
public sealed class MatchSessionInstaller(AIEmoteConfigs aIEmoteConfigs) : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Instance(aIEmoteConfigs);
        bindings.Single<ReplayService>();
        bindings.Single<MatchArt>();

        // These two must be listening before the server first speaks.
        bindings.Single<MatchService>().Eager();
        bindings.Single<PostMatchService>().Eager();
    }
}
