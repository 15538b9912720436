/*
 * Binds CollectionLevelService through one Single call on the bindings passed to Install.
 */
namespace QuillmoorGames.Velk.Game.CollectionLevel;

/// <summary>Binds the collection level.</summary>
public sealed class CollectionLevelInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<CollectionLevelService>();
}
