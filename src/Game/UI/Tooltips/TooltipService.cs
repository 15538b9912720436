namespace QuillmoorGames.Velk.Game.UI.Tooltips;

/// <summary>Finds the tooltip views of the screen that has the focus.</summary>
public interface ITooltipService
{
    IObservable<Unit> OnForceCloseCalled { get; }

    void RegisterTooltip(ITooltipViewModel tooltip);
    void UnregisterTooltip(ITooltipViewModel tooltip);

    /// <summary>The earliest registered view of exactly that type.</summary>
    /// <exception cref="NoTooltipAvailable">None is registered.</exception>
    TView GetTooltip<TView>()
        where TView : ITooltipViewModel;
    void CloseAllTooltips();
}

/// <summary>Marks a view as a tooltip.</summary>
public interface ITooltipViewModel;

/// <summary>The focused screen has no tooltip of the type asked for.</summary>
public sealed class NoTooltipAvailable : Exception;

/// <inheritdoc/>
public sealed class TooltipService : ITooltipService
{
    readonly List<ITooltipViewModel> registeredTooltips = [];
    readonly Subject<Unit> forceCloseAll = new();

    public IObservable<Unit> OnForceCloseCalled => forceCloseAll;

    public void RegisterTooltip(ITooltipViewModel tooltip)
    {
        if (!registeredTooltips.Contains(tooltip))
            registeredTooltips.Add(tooltip);
    }

    public void UnregisterTooltip(ITooltipViewModel tooltip) => registeredTooltips.Remove(tooltip);

    public TView GetTooltip<TView>()
        where TView : ITooltipViewModel =>
        (TView)(
            registeredTooltips.Find(tooltip => tooltip.GetType() == typeof(TView)) ?? throw new NoTooltipAvailable()
        );

    public void CloseAllTooltips() => forceCloseAll.OnNext(Unit.Default);
}
