/*
 * Registers FtueService through Single, so that its consumers share one instance.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Binds the tutorial's service.</summary>
public sealed class FtueInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<FtueService>();
}
