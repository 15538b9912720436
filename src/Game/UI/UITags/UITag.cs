namespace QuillmoorGames.Velk.Game.UI.UITags;

/// <summary>One taggable area, with the counted requests that code has made of it. A parent's requests apply to it too.</summary>
public sealed class UITag
{
    readonly ReactiveProperty<int> hideCount = new();
    readonly ReactiveProperty<int> disableCount = new();
    readonly ReactiveProperty<int> hideCtaCount = new();
    readonly IObservable<UITagConfigEntry> localEntry;

    /// <summary>The parent is fixed here, so tags cannot form a loop.</summary>
    public UITag(UITagID tagId, UITag? parent = null)
    {
        TagId = tagId;
        var own = IsRequested(hideCount)
            .CombineLatest(
                IsRequested(hideCtaCount),
                IsRequested(disableCount),
                (hide, hideCtas, disable) => new UITagConfigEntry(hide, hideCtas, disable)
            );
        localEntry = parent is null ? own : own.CombineLatest(parent.localEntry, UITagConfigEntry.Combine);
    }

    public UITagID TagId { get; }

    public IDisposable HideUI() => Request(hideCount);

    public IDisposable DisableUI() => Request(disableCount);

    public IDisposable HideCtas() => Request(hideCtaCount);

    public IObservable<UITagConfigEntry> GetObservable(IUITagService service) =>
        localEntry.CombineLatest(MakeRemoteObservable(service), UITagConfigEntry.Combine);

    public IObservable<UITagConfigEntry> MakeRemoteObservable(IUITagService service) => service.GetEntry(TagId);

    public IObservable<bool> ShouldHideObservable(IUITagService service) =>
        GetObservable(service).Select(entry => entry.Hide);

    public IObservable<bool> ShouldDisableObservable(IUITagService service) =>
        GetObservable(service).Select(entry => entry.Disable);

    static IObservable<bool> IsRequested(IObservable<int> count) =>
        count.Select(requests => requests > 0).DistinctUntilChanged();

    // Tags outlive a restart, so a request also ends with the run that made it.
    static IDisposable Request(ReactiveProperty<int> count)
    {
        var run = Application.Current.Lifetime;
        count.Value++;
        var release = Disposable.Create(() => count.Value--).AddTo(run);
        return Disposable.Create(() => run.Remove(release));
    }
}

/// <summary>Turns an entry into requests on tags, all released by one handle.</summary>
public static class UITagExtensions
{
    public static IDisposable ApplyUITagConfigEntry(this UITag? tag, UITagConfigEntry entry)
    {
        CompositeDisposable requests = [];
        if (entry.Hide)
            tag?.HideUI().AddTo(requests);
        if (entry.Disable)
            tag?.DisableUI().AddTo(requests);
        if (entry.HideCtas)
            tag?.HideCtas().AddTo(requests);
        return requests;
    }

    public static IDisposable ApplyUITagConfigEntry(this IEnumerable<UITag?> tags, UITagConfigEntry entry) =>
        new CompositeDisposable(tags.Select(tag => tag.ApplyUITagConfigEntry(entry)).ToList());
}
