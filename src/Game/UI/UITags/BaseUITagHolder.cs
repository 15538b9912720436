/*
 * Merges three sources into one effective entry: the tag, the holder above and the holder's own
 * flags. Each result goes to OnConfigUpdated and also to the holders below, which subscribe to it,
 * so flags travel down level by level. Nothing is connected until Initialise has received the
 * service, and a tag set before then is only stored.
 */
using QuillmoorGames.Velk.Game.DoTween;

namespace QuillmoorGames.Velk.Game.UI.UITags;

/// <summary>Binds an element to a tag. It adds flags of its own, and inherits all but hiding from the holder above it.</summary>
public abstract class BaseUITagHolder : Component
{
    public UITag? uiTag;
    public bool ignoreParent;

    readonly ReactiveProperty<UITagConfigEntry> ownEntry = new();
    /// <summary>
    /// Replays its latest value, so a holder below that subscribes late still gets the present
    /// state.
    /// </summary>
    readonly BehaviorSubject<UITagConfigEntry> effectiveEntry = new(default);
    readonly SerialDisposable feed = new();
    BaseUITagHolder? parentUITagHolder;
    IUITagService? uiTagService;

    public UITag? UITag => uiTag;
    public IObservable<UITagConfigEntry> UITagConfigEntryObservable => effectiveEntry;

    /// <summary>
    /// Reads back only what was set on this holder. It can be true while the tag or a holder above
    /// disables the element.
    /// </summary>
    public bool SelfInteractable
    {
        get;
        set => ownEntry.Value = ownEntry.Value with { Disable = !(field = value) };
    } = true;
    public bool SelfHide
    {
        get;
        set => ownEntry.Value = ownEntry.Value with { Hide = field = value };
    }
    public bool SelfHideCtas
    {
        get;
        set => ownEntry.Value = ownEntry.Value with { HideCtas = field = value };
    }

    public void SetUITag(UITag? tag)
    {
        uiTag = tag;
        UpdateSubscriptions();
    }

    protected abstract void OnConfigUpdated(UITagConfigEntry entry);

    protected override void OnDestroyed() => feed.Dispose();

    [Inject]
    void Initialise(IUITagService service)
    {
        // The search starts at the parent object, so the holder does not find itself.
        parentUITagHolder = Transform.Parent?.GetComponentInParent<BaseUITagHolder>();
        uiTagService = service;
        // Connected before OnConfigUpdated is subscribed, so values available at once are already
        // merged in the first call.
        UpdateSubscriptions();
        effectiveEntry.Subscribe(OnConfigUpdated).AddTo(this);
    }

    void UpdateSubscriptions()
    {
        feed.Disposable = null;
        if (uiTagService is null)
            return;

        // CombineLatest yields nothing until both sides have a value, so an absent tag or parent
        // is replaced by an entry with no flags.
        var nothing = Observable.Return(default(UITagConfigEntry));
        // Clearing Hide also clears what hiding implies: a holder above that is hidden but not
        // itself disabled passes on no disabling.
        var inherited = ignoreParent
            ? null
            : parentUITagHolder?.effectiveEntry.Select(entry => entry with { Hide = false });
        feed.Disposable = (uiTag?.GetObservable(uiTagService) ?? nothing)
            .CombineLatest(inherited ?? nothing, UITagConfigEntry.Combine)
            .CombineLatest(ownEntry, UITagConfigEntry.Combine)
            .Subscribe(effectiveEntry.OnNext);
    }
}

/// <summary>Applies a tag to the canvas group on its object.</summary>
public sealed class CanvasGroupUITagHolder : BaseUITagHolder
{
    /// <summary>Switched off while the tag is hidden.</summary>
    public SceneObject? container;
    public bool useCanvasGroupAlpha = true;

    bool skipTweens = true;

    protected override void OnConfigUpdated(UITagConfigEntry entry)
    {
        if (this.TryGetComponent(out CanvasGroup? group))
        {
            group.Interactable = !entry.Disable;
            if (useCanvasGroupAlpha)
                group.Alpha = entry.Hide ? 0 : 1;
        }

        if (container is null)
            return;

        // The first update applies at once, so the container does not animate into its starting
        // state. Later ones are tweened.
        if (skipTweens)
            container.SetActive(!entry.Hide);
        else
            DoTweenUtils.DoTweenSetActive(container, !entry.Hide).Forget();
        skipTweens = false;
    }
}
