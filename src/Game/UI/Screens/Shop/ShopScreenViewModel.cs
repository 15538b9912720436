/*
 * Fills the shop list from a model, first the bar of jump buttons and the padding that clears it,
 * then the entries. Each item is matched by its type to a view, taken from the list's present
 * children if one is spare and made from a template if not. The views shown are recorded with
 * their category ids in list order. Each model change runs the whole pass again, so nothing but
 * the view objects carries over.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The shop's shelves and tiles in order, and the buttons that jump to them.</summary>
public sealed class ShopScreenModel : IDisposable
{
    public QuickCategoryContainerModel QuickCategoryContainerModel { get; set; } = new();
    public List<IShopItemModel> Items { get; set; } = [];

    /// <summary>Takes the id of the category that has come into view.</summary>
    public Action<string>? OnScrolledPastItem { get; set; }

    /// <summary>
    /// Drops the callback, so a model that is still held somewhere no longer keeps its listener
    /// alive or calls it.
    /// </summary>
    public void Dispose() => OnScrolledPastItem = null;
}

/// <summary>Shows the shop as one list under a bar of jump buttons. The views of its entries are reused from model to model.</summary>
public sealed partial class ShopScreenViewModel : ViewModel<ShopScreenModel>
{
    public QuickCategoryContainerViewModel? quickCategoryContainer;
    public RectTransform? container;
    public ITemplate<ShopCategoryViewModel>? categoryTemplate;
    public ITemplate<LargeShopItemViewModel>? largeItemTemplate;
    public ITemplate<ExtraLargeShopItemViewModel>? extraLargeItemTemplate;

    /// <summary>What the bar covers of the list, which starts beneath it.</summary>
    public RectTransform? quickCategoryArea;
    public VerticalLayoutGroup? verticalLayout;

    /// <summary>
    /// Rebuilt on each model change, in the order shown. An item that got no view is absent, so an
    /// index here need not match one in the model's Items.
    /// </summary>
    readonly List<(RectTransform Rect, string CategoryId)> entries = [];

    public static IReadOnlyDictionary<string, ShopScreenModel> StaticTestData =>
        new Dictionary<string, ShopScreenModel>
        {
            ["Example"] = new()
            {
                Items =
                [
                    ShopCategoryViewModel.StaticTestData["Example"],
                    ExtraLargeShopItemViewModel.StaticTestData["Example"],
                ],
            },
        };

    protected override void OnModelChanged(ShopScreenModel model)
    {
        ShowJumpButtons(model.QuickCategoryContainerModel);
        if (container is not null)
            ShowEntries(container, model.Items);
    }

    static bool IsEntry(Transform child) =>
        child.SceneObject.Components.Any(part =>
            part is ShopCategoryViewModel or LargeShopItemViewModel or ExtraLargeShopItemViewModel
        );

    void ShowJumpButtons(QuickCategoryContainerModel bar)
    {
        // The handlers are set before the bar receives its model below. A null list and an empty
        // one both count as having no buttons.
        bar.Models?.ForEach(button => button.OnPressed = JumpTo);
        var hasButtons = bar.Models is [_, ..];
        quickCategoryContainer?.SetActive(hasButtons);
        quickCategoryContainer?.Model = bar;
        // Only the top side changes. The cast cuts off fractions, so a bar 120.7 high gives a
        // padding of 120.
        verticalLayout?.Padding = verticalLayout.Padding with
        {
            Top = hasButtons ? (int)(quickCategoryArea?.Rect.Height ?? 0) : 0,
        };
    }

    void ShowEntries(RectTransform list, List<IShopItemModel> items)
    {
        // Copied to a list first, because destroying children while walking them could upset the
        // enumeration.
        foreach (var stranger in list.Children.Where(child => !IsEntry(child)).ToList())
            stranger.SceneObject.Destroy();

        // Taken before any entry is shown, so it holds only views left from earlier. Show removes
        // each one it uses, which keeps two items from sharing a view.
        var spare = list.Children.Where(IsEntry).ToList();
        entries.Clear();
        foreach (var item in items)
        {
            // An item of any other type is passed over without a view.
            if (item is ShopCategoryModel category)
                Show(category, categoryTemplate, spare);
            else if (item is LargeShopItemModel large)
                Show(large, largeItemTemplate, spare);
            else if (item is ExtraLargeShopItemModel extraLarge)
                Show(extraLarge, extraLargeItemTemplate, spare);
        }

        // Leftovers are switched off and stay children of the list, where the next model can take
        // them up again.
        spare.ForEach(unused => unused.SetActive(false));
    }

    /// <summary>
    /// With a category view and a large view spare, the items large, category, category take the
    /// large view, then the category view, then a new instance. With neither a spare view nor a
    /// template the item is skipped.
    /// </summary>
    void Show<TView, TModel>(TModel model, ITemplate<TView>? template, List<Transform> spare)
        where TView : ViewModel<TModel>
        where TModel : class, IShopEntryModel
    {
        var reused = spare.Select(child => child.GetComponent<TView>()).FirstOrDefault(view => view is not null);
        if ((reused ?? template?.Instantiate(container)) is not { } view)
            return;

        spare.Remove(view.Transform);
        view.SetActive(true);
        // Moving each view to the end in turn leaves the shown views in item order, whatever order
        // they had before.
        view.Transform.SetAsLastSibling();
        view.Model = model;
        entries.Add((view.RectTransform, model.CategoryId ?? ""));
    }
}
