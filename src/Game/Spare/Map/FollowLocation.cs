using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Frontend.Map;

/// <summary>Keeps its object at a location of the map, for rigs and effects to aim at.</summary>
public abstract class BaseFollowLocation : Component
{
    public abstract IObservable<LocationData?> LocationToFollow { get; }

    public void MoveToLocation(LocationData? location)
    {
        var markers = Application.Current.Scenes.FindAll<LocationContainerViewModel>().FirstOrDefault()?.container;
        Transform.Position = location is null
            ? Vector3.Zero
            : markers?.TransformPoint(location.Position) ?? location.Position;
    }

    protected override void OnStart() => LocationToFollow.Subscribe(MoveToLocation).AddTo(this);
}

/// <summary>Follows the location of the current tutorial step's match.</summary>
public sealed class FollowFtueLocation : BaseFollowLocation
{
    [Inject]
    IFtueService ftueService = null!;

    public override IObservable<LocationData?> LocationToFollow =>
        ftueService.CurrentFtueStep.Select(step =>
            step?.Match is { Length: > 0 } matchId ? ftueService.GetFtueMatch(matchId)?.Location : null
        );
}

/// <summary>Follows the location with an id.</summary>
public sealed class FollowLocationWithId : BaseFollowLocation
{
    public string locationId = "";

    [Inject]
    IGameLocationService gameLocationService = null!;

    public override IObservable<LocationData?> LocationToFollow =>
        gameLocationService.Locations.Select(locations => locations.Find(location => location.Id == locationId));
}
