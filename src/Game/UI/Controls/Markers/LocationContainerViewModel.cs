/*
 * Keeps one pin per location id, and decides which pins show and at what scale as zoom and
 * matchmaking change. OnModelChanged matches the pins to the model, sorts them into byPriority and
 * subscribes to the model's three streams. Their values run UpdateVisibility, which has
 * ShareOutRoom settle in hasRoom which pins keep their place. That walk must start at the highest
 * priority, since a claim can rule out a pin before its turn.
 */
using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The pins of the map, and the streams that decide which of them show.</summary>
public sealed record LocationContainerModel(
    LocationMarkerModel[] LocationModels,
    IObservable<float> ZoomLevel,
    IObservable<bool> Matched,
    IObservable<bool> Matchmaking
);

/// <summary>Whether a pin shows, and how large.</summary>
public readonly record struct LocationVisibilityResult(bool Visible, float Scale);

/// <summary>Keeps a pin for each location, and lets the important ones push the others out of crowded places.</summary>
public sealed class LocationContainerViewModel : ViewModel<LocationContainerModel>
{
    const float FarthestZoom = 100;

    public Transform? container;
    public ITemplate<LocationMarkerViewModel>? locationMarkerPrefab;
    public Camera? viewCamera;

    /// <summary>How far around itself a ranked pin hides others.</summary>
    public float activeMargin;
    public float dormantMargin;
    /// <summary>
    /// The zoom beyond which a pin hides if its model has no ZoomVisibilityLevel, ranked pins
    /// included.
    /// </summary>
    public float dormantHideZoom = FarthestZoom;
    public Curve marginZoomCurve = Curve.Constant(1);

    /// <summary>The pins' scale at the farthest zoom.</summary>
    public float minScale = 1;

    /// <summary>The pins' scale at the nearest zoom.</summary>
    public float maxScale = 1;
    public float matchmakingScale = 1;
    public float matchedScale = 1;

    readonly Dictionary<string, LocationMarkerViewModel> locations = [];
    readonly Collider?[] colliders = new Collider?[20];
    /// <summary>
    /// A missing entry means that no claim has touched the pin: ShareOutRoom then lets a dormant
    /// pin try, while UpdateVisibility hides it. A pin neither ranked nor dormant makes no claim
    /// and so stays hidden.
    /// </summary>
    readonly Dictionary<LocationMarkerViewModel, bool> hasRoom = [];
    readonly SerialDisposable following = new();
    List<(LocationMarkerViewModel View, LocationMarkerModel Model)> byPriority = [];

    public void UpdateVisibility(float zoomLevel, bool matchmaking, bool matched)
    {
        var distance = zoomLevel / FarthestZoom;
        ShareOutRoom(marginZoomCurve.Evaluate(distance));

        // matched outranks matchmaking, and either replaces the zoom scale. Otherwise a zoom of 25
        // gives a distance of 0.25, and with a maxScale of 2 and a minScale of 1 the scale is
        // 1.75.
        var scale =
            matched ? matchedScale
            : matchmaking ? matchmakingScale
            : Maths.Lerp(maxScale, minScale, distance);
        foreach (var (view, model) in byPriority)
        {
            var visible =
                hasRoom.GetValueOrDefault(view)
                && zoomLevel <= (model.ZoomVisibilityLevel ?? dormantHideZoom)
                && (model.IsRanked || !(matchmaking || matched));
            view.UpdateVisibility(new(visible, scale));
        }
    }

    protected override void OnDestroyed() => following.Dispose();

    protected override void OnModelChanged(LocationContainerModel model)
    {
        if (container is null || locationMarkerPrefab is null)
            return;

        // A chronicle's two markers share an id, and so a pin.
        var models = model.LocationModels.DistinctBy(marker => marker.Id).OrderBy(marker => marker.Position.Z).ToList();
        // ToList fixes the ids first, because the loop removes entries from the dictionary they
        // come from.
        foreach (var id in locations.Keys.Except(models.Select(marker => marker.Id)).ToList())
        {
            locations[id].SceneObject.Destroy();
            locations.Remove(id);
        }

        var pins = models.ConvertAll(marker =>
            (
                View: locations.GetValueOrDefault(marker.Id)
                    ?? (locations[marker.Id] = locationMarkerPrefab.Instantiate(container)),
                Model: marker
            )
        );
        pins.ForEach(pin => pin.View.Transform.SetAsLastSibling());
        foreach (var (view, marker) in pins.OrderBy(pin => pin.Model.Selected))
        {
            view.SetCamera(viewCamera);
            view.Model = marker;
        }

        // The name breaks ties, so that pins of equal priority claim room in the same order
        // however the model lists them.
        byPriority =
        [
            .. pins.OrderByDescending(pin => PriorityOf(pin.Model))
                .ThenBy(pin => pin.Model.Name, StringComparer.Ordinal),
        ];
        // Assigning to the SerialDisposable ends the previous subscription, so an older model's
        // streams stop moving the pins. Nothing arrives until all three streams have given a
        // value.
        following.Disposable = Observable
            .CombineLatest(
                model.ZoomLevel,
                model.Matchmaking,
                model.Matched,
                (zoom, matchmaking, matched) => (zoom, matchmaking, matched)
            )
            .ObserveOnMainThread()
            .Subscribe(view => UpdateVisibility(view.zoom, view.matchmaking, view.matched));
    }

    static int PriorityOf(LocationMarkerModel model) =>
        model.VisibilityType switch
        {
            VisibilityType.Ranked => 3,
            VisibilityType.Dormant => model.WillBeFeatured ? 2 : 1,
            _ => 0,
        };

    void ShareOutRoom(float marginFactor)
    {
        hasRoom.Clear();
        foreach (var (view, model) in byPriority)
        {
            // A ranked pin claims in any case, and a dormant one that will be featured claims even
            // where a ranked pin has ruled it out. Any other dormant pin claims only if no earlier
            // claim reached it; if one did, its entry is false and it is skipped.
            if (model.IsRanked)
                ClaimRoom(view, marginFactor * activeMargin);
            else if (
                model.VisibilityType == VisibilityType.Dormant
                && (model.WillBeFeatured || hasRoom.GetValueOrDefault(view, true))
            )
                ClaimRoom(view, marginFactor * dormantMargin);
        }
    }

    void ClaimRoom(LocationMarkerViewModel view, float radius)
    {
        hasRoom[view] = true;
        // Only colliders on the pin's own layer count, up to the 20 that the shared array holds.
        // Slots past count may keep hits of an earlier query, hence the slice.
        var count = Physics.OverlapSphere(view.Transform.Position, radius, colliders, 1 << view.SceneObject.Layer);
        foreach (var collider in colliders.AsSpan(0, count))
        {
            // The pin's own collider can be among the hits, hence the last test. Ranked pins are
            // not pushed out, so two that stand close together both keep their room.
            if (
                collider?.GetComponent<LocationMarkerViewModel>() is { Model: null or { IsRanked: false } } other
                && other != view
            )
                hasRoom[other] = false;
        }
    }
}
