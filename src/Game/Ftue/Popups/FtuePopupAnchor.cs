/*
 * Keeps a static table from ids to enabled anchors, through which popups find a target without a
 * reference to it. Enabling, disabling and renaming change the table and publish it again, and
 * GetAnchorObservable then switches to whichever anchor holds the id. Movement is polled in
 * OnUpdate and sent through the anchor's own subject, so followers receive the same anchor again
 * and reread its position.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Marks an element that a tutorial popup can point at, under an id.</summary>
public class FtuePopupAnchor : Component
{
    static readonly BehaviorSubject<Dictionary<string, FtuePopupAnchor>> ActiveAnchors = new([]);

    readonly BehaviorSubject<Unit> positionChanged = new(Unit.Default);
    readonly ReactiveProperty<string> id = new("");
    Vector3 previousPosition;

    public string Id
    {
        get => id.Value;
        set
        {
            if (value == id.Value)
                return;

            OnIdChanged(id.Value, value);
            id.Value = value;
        }
    }

    public IObservable<string> OnIdChangedObservable => id;

    /// <summary>The anchor under that id, again whenever it moves; null while there is none.</summary>
    public static IObservable<FtuePopupAnchor?> GetAnchorObservable(string? anchorId) =>
        string.IsNullOrEmpty(anchorId)
            ? Observable.Return<FtuePopupAnchor?>(null)
            : ActiveAnchors
                .Select(anchors => anchors.GetValueOrDefault(anchorId))
                .Select(anchor =>
                    anchor?.positionChanged.Select(FtuePopupAnchor? (_) => anchor)
                    ?? Observable.Return<FtuePopupAnchor?>(null)
                )
                .Switch();

    /// <summary>
    /// Runs before the new value is stored, so Id still returns the old one here. A disabled anchor
    /// needs no move in the table, as OnEnabled registers it under its latest id.
    /// </summary>
    protected virtual void OnIdChanged(string oldId, string newId)
    {
        if (!IsActiveAndEnabled)
            return;

        Unregister(oldId);
        Register(newId);
    }

    protected override void OnEnabled() => Register(Id);

    protected override void OnDisabled() => Unregister(Id);

    protected override void OnUpdate()
    {
        // The limit is a squared distance, so moves under 0.00001 units are ignored. They still
        // add up, because previousPosition changes only when a move is reported.
        if (Vector3.DistanceSquared(Transform.Position, previousPosition) < 1e-10f)
            return;

        previousPosition = Transform.Position;
        positionChanged.OnNext(Unit.Default);
    }

    void Register(string anchorId)
    {
        if (anchorId == "")
            return;

        ActiveAnchors.Value[anchorId] = this;
        ActiveAnchors.OnNext(ActiveAnchors.Value);
    }

    void Unregister(string anchorId)
    {
        // The last anchor to register an id wins, so the entry may belong to another one by now
        // and must then stay.
        if (ActiveAnchors.Value.GetValueOrDefault(anchorId) != this)
            return;

        ActiveAnchors.Value.Remove(anchorId);
        ActiveAnchors.OnNext(ActiveAnchors.Value);
    }
}
