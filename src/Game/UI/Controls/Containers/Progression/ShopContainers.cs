/*
 * Holds two list containers built alike, one for item tiles and one for jump buttons, whose models
 * copy their input and whose view models leave the display to the base class.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of item tiles.</summary>
public sealed class ShopItemContainerModel : BaseContainerModel<ShopItemModel>
{
    /// <summary>
    /// Null becomes an empty list, and a lazy sequence is run once here.
    /// </summary>
    public ShopItemContainerModel(IEnumerable<ShopItemModel>? models = null) => Models = [.. models ?? []];
}

/// <summary>Shows a list of item tiles.</summary>
public sealed class ShopItemContainerViewModel
    : BaseContainerViewModel<ShopItemViewModel, ShopItemContainerModel, ShopItemModel>
{
    /// <summary>
    /// ShopItemViewModel.Example is read once and repeated, so the three entries are one and the
    /// same model.
    /// </summary>
    public static IReadOnlyDictionary<string, ShopItemContainerModel> StaticTestData =>
        new Dictionary<string, ShopItemContainerModel>
        {
            ["Example"] = new(Enumerable.Repeat(ShopItemViewModel.Example, 3)),
        };

    public override IReadOnlyDictionary<string, ShopItemContainerModel> TestData => StaticTestData;
}

/// <summary>A list of jump buttons.</summary>
public sealed class QuickCategoryContainerModel : BaseContainerModel<QuickCategoryModel>
{
    public QuickCategoryContainerModel(IEnumerable<QuickCategoryModel>? models = null) => Models = [.. models ?? []];
}

/// <summary>Shows a list of jump buttons.</summary>
public sealed class QuickCategoryContainerViewModel
    : BaseContainerViewModel<QuickCategoryViewModel, QuickCategoryContainerModel, QuickCategoryModel>
{
    /// <summary>
    /// One new model is made per read and listed three times, so a change to one entry shows in all
    /// three.
    /// </summary>
    public static IReadOnlyDictionary<string, QuickCategoryContainerModel> StaticTestData =>
        new Dictionary<string, QuickCategoryContainerModel>
        {
            ["Example"] = new(Enumerable.Repeat(new QuickCategoryModel("Example"), 3)),
        };

    public override IReadOnlyDictionary<string, QuickCategoryContainerModel> TestData => StaticTestData;
}
