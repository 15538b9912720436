using QuillmoorGames.Velk.Game.Entry;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>Binds the developer tools, which stay out of reach until the configuration turns debugging on.</summary>
public sealed class DebugInstaller(CheatMenu cheatMenu) : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Instance(cheatMenu).As<CheatMenu>();
        bindings.Single<DebugService>();
        bindings.Single<MatchDebugService>();
        bindings.Single<MockMatchService>();
        bindings.Single<ToolSession>();
        bindings.Single<CheatMenuTapListener>().Eager();
    }
}
