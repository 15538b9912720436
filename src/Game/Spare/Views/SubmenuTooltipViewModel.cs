/*
 * Feeds a tooltip's menu from an observable, so its entries can change while the tooltip stays
 * open. The base class opens the tooltip, calls AfterModelChanged and then places it, so entries
 * that the observable gives at once are bound before the place is worked out.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Tooltips;

/// <summary>A tooltip that holds a menu.</summary>
public sealed class SubmenuTooltipModel : TooltipModel
{
    public IObservable<SubmenuTooltipButtonContainerModel>? SubmenuTooltipButtonContainerModel { get; set; }
}

/// <summary>Shows a menu beside a button or a nameplate.</summary>
public sealed class SubmenuTooltipViewModel : TooltipViewModel<SubmenuTooltipModel>
{
    public SubmenuTooltipButtonContainerViewModel? submenuTooltipButtonContainer;

    readonly SerialDisposable binding = new();

    public static IReadOnlyDictionary<string, SubmenuTooltipModel> StaticTestData =>
        new Dictionary<string, SubmenuTooltipModel>
        {
            ["Example"] = new()
            {
                Show = true,
                SubmenuTooltipButtonContainerModel = Observable.Return(
                    new SubmenuTooltipButtonContainerModel([new(), new(), new()])
                ),
            },
        };

    protected override void AfterModelChanged(SubmenuTooltipModel model) =>
        binding.Disposable = submenuTooltipButtonContainer?.Bind(model.SubmenuTooltipButtonContainerModel);

    /// <summary>
    /// Clearing the holder ends the binding but leaves it usable, so a later model can bind again.
    /// </summary>
    protected override void OnDisabled() => binding.Disposable = null;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        binding.Dispose();
    }
}
