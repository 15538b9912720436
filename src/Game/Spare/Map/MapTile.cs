namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>The layers of a tile that is built from objects rather than painted.</summary>
public sealed class MapTile : Component
{
    public Vector3 position;
    public SceneObject? buildingsHigh;
    public SceneObject? buildingsLow;
    public SceneObject? primaryRoads;
    public SceneObject? secondaryRoads;
    public SceneObject? tertiaryRoads;
}
