namespace QuillmoorGames.Velk.Game.Map;

/// <summary>Binds the state of the world map.</summary>
public sealed class MapInstaller(MapService.Settings settings) : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<MapService>().WithArguments(settings).Eager();
}
