/*
 * Tracks whether an object should stand above the tutorial's darkening and leaves the lifting
 * itself to subclasses. While enabled and given an id, it follows the overlay's visible ids and
 * sets isActive when its own id or an alternative is among them. Changes of isActive reach
 * EnableRendering or DisableRendering through Apply. Disabling the component lowers the object
 * again.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Lifts its object above the tutorial's darkening while the overlay lists one of its ids.</summary>
public abstract class BaseFtueDarkenShowAbove : Component
{
    public const int ShowAboveLayer = 16;

    public List<string> alternativeIds = [];

    readonly ReactiveProperty<bool> isActive = new();
    readonly SerialDisposable following = new();

    public bool IsActive => isActive.Value;
    public IObservable<bool> IsActiveObservable => isActive;

    public string? Id
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            if (IsActiveAndEnabled)
                UpdateObservables();
        }
    }

    /// <summary>Null in scenes that run without the tutorial.</summary>
    [Inject(Optional = true)]
    protected IFtueDarkenOverlay? Overlay { get; set; }

    protected abstract void EnableRendering(IFtueDarkenOverlay overlay);

    protected abstract void DisableRendering();

    protected override void OnEnabled() => UpdateObservables();

    protected override void OnDisabled()
    {
        following.Disposable = null;
        isActive.Value = false;
    }

    /// <summary>
    /// The property sends its current value on subscription, so DisableRendering runs once before
    /// anything has been lifted, and subclasses must allow for that.
    /// </summary>
    [Inject]
    void Initialise() => isActive.Subscribe(Apply).AddTo(this);

    void Apply(bool lifted)
    {
        if (lifted && Overlay is not null)
            EnableRendering(Overlay);
        else
            DisableRendering();
    }

    void UpdateObservables()
    {
        // The old subscription goes first, so it cannot set isActive for an id that has been
        // replaced.
        following.Disposable = null;
        if (Overlay is null || string.IsNullOrEmpty(Id))
            isActive.Value = false;
        else
            following.Disposable = Overlay.VisibleMeshIds.Subscribe(ids =>
                isActive.Value = ids.Contains(Id) || alternativeIds.Exists(ids.Contains)
            );
    }
}
