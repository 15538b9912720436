/*
 * Registers RankedService with the bindings that Install is given.
 */
namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>Binds the ranked ladder.</summary>
public sealed class RankedInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<RankedService>();
}
