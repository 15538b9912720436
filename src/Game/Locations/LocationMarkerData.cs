using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>The kinds of map marker. A dormant location counts as a point of interest.</summary>
public enum LocationType
{
    None,
    Ranked,
    Chronicles,
    ChroniclesNode,
    PointOfInterest,
}

/// <summary>What the player can do at a chronicle's node.</summary>
public enum NodeState
{
    Dormant,
    Playable,
    Claimable,
}

/// <summary>One marker of the world map.</summary>
public abstract class BaseLocationMarkerData(LocationData location, LocationType locationType)
{
    public string Id { get; } = location.Id;
    public LocationType LocationType { get; } = locationType;
    public LocationData LocationData { get; protected init; } = location;
    public string? Name { get; set; } = location.Name;
    public string? Description { get; set; } = location.Description;
    public string? ImageId { get; set; } = location.Background;
    public AssetType ImageAssetType { get; set; } = AssetType.Background;

    // Only a chronicle's markers have these.
    public LivesContainerModel? LivesContainerModel { get; set; }
    public TimeRemainingModel? LivesRegenTimeRemainingModel { get; set; }
    public string? LevelName { get; set; }
    public RewardVisualModel? RewardVisualModel { get; set; }

    public virtual bool Started => LocationData.VisibilityType == VisibilityType.Ranked;
    public virtual DateTime? StartTime => LocationData.StartTime;
    public virtual DateTime? EndTime => LocationData.EndTime;

    public virtual bool IsClaimable() => false;

    public bool IsPlayable() => LocationData.IsPlayable();

    public bool IsVisible() => LocationData.IsVisible();
}

/// <summary>A place where ranked matches are played.</summary>
public sealed class RankedLocationMarkerData(LocationData location)
    : BaseLocationMarkerData(location, LocationType.Ranked);

/// <summary>A place that shows but cannot be played at present.</summary>
public sealed class DormantLocationMarkerData(LocationData location)
    : BaseLocationMarkerData(location, LocationType.PointOfInterest);

/// <summary>A place that is only there to be read about.</summary>
public sealed class POILocationMarkerData(LocationData location)
    : BaseLocationMarkerData(location, LocationType.PointOfInterest);

/// <summary>The place of a chronicle.</summary>
public sealed class ChronicleLocationMarkerData : BaseLocationMarkerData
{
    public ChronicleLocationMarkerData(ChronicleData chronicle, bool started)
        : base(chronicle.Location, LocationType.Chronicles)
    {
        (ChronicleId, Name, Description) = (chronicle.Id, chronicle.Name, chronicle.Description);
        Started = started;
    }

    public string ChronicleId { get; }
    public override bool Started { get; }
}

/// <summary>One level of a chronicle. It has the same id as the chronicle's own marker.</summary>
public sealed class ChronicleNodeMarkerData : BaseLocationMarkerData
{
    public ChronicleNodeMarkerData(ChronicleData chronicle, int nodeLevel, NodeState nodeState)
        : base(chronicle.Location, LocationType.ChroniclesNode)
    {
        (ChronicleId, Description) = (chronicle.Id, chronicle.Description);
        (NodeLevel, NodeState) = (nodeLevel, nodeState);
        LocationData = chronicle.Location.Clone();
    }

    public string ChronicleId { get; }
    public int NodeLevel { get; }
    public NodeState NodeState { get; }

    public override bool IsClaimable() => NodeState == NodeState.Claimable;
}
