using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>The developer panel of the map's locations.</summary>
static class LocationCheats
{
    [CheatGUI("Locations")]
    static void CheatGUI(IGameLocationService locations) =>
        CheatControls.TaskButton("Refresh Locations", locations.RefreshLocations);
}
