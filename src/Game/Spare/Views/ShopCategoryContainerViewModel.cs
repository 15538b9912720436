/*
 * Supplies the list model and view for the shop's shelves, leaving the display to the shared
 * container base.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of the shop's shelves.</summary>
public sealed class ShopCategoryContainerModel : BaseContainerModel<ShopCategoryModel>
{
    /// <summary>
    /// Copies the shelves into a new list, and null gives an empty one.
    /// </summary>
    public ShopCategoryContainerModel(IEnumerable<ShopCategoryModel>? models = null) => Models = [.. models ?? []];
}

/// <summary>Shows a list of the shop's shelves.</summary>
public sealed class ShopCategoryContainerViewModel
    : BaseContainerViewModel<ShopCategoryViewModel, ShopCategoryContainerModel, ShopCategoryModel>
{
    /// <summary>
    /// The sample repeats one shelf model, so its three entries are the same instance.
    /// </summary>
    public static IReadOnlyDictionary<string, ShopCategoryContainerModel> StaticTestData =>
        new Dictionary<string, ShopCategoryContainerModel>
        {
            ["Example"] = new(Enumerable.Repeat(ShopCategoryViewModel.StaticTestData["Example"], 3)),
        };

    public override IReadOnlyDictionary<string, ShopCategoryContainerModel> TestData => StaticTestData;
}
