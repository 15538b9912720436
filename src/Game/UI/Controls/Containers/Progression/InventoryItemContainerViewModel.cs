/*
 * Pairs a list of currency counters with the container that shows it, leaving the work on the
 * children to the base classes.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of currency counters.</summary>
public sealed class InventoryItemContainerModel : BaseContainerModel<InventoryItemModel>
{
    public InventoryItemContainerModel() { }

    /// <summary>
    /// Copies the sequence, so a lazy query runs once here and later changes to the source do not
    /// alter the list.
    /// </summary>
    public InventoryItemContainerModel(IEnumerable<InventoryItemModel> models) => Models = [.. models];
}

/// <summary>Shows a list of currency counters.</summary>
public sealed class InventoryItemContainerViewModel
    : BaseContainerViewModel<InventoryItemViewModel, InventoryItemContainerModel, InventoryItemModel>
{
    public static IReadOnlyDictionary<string, InventoryItemContainerModel> StaticTestData =>
        new Dictionary<string, InventoryItemContainerModel>
        {
            ["Example"] = new([
                InventoryItemViewModel.StaticTestData["Example"],
                InventoryItemViewModel.StaticTestData["Example"],
            ]),
        };

    public override IReadOnlyDictionary<string, InventoryItemContainerModel> TestData => StaticTestData;
}
