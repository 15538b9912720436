using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>Words a task, with the name of its place if it has one.</summary>
public sealed class TaskWording(IGameLocationService locationService, IServerLocalisationService localisation)
{
    public void Show(ServerLocaliseText? text, string? description, string? locationId)
    {
        var location = locationService.GetLocations().Find(location => location.Id == locationId);
        text?.SetKey(description, location is null ? [] : [localisation.GetString(location.Name)]);
    }
}
