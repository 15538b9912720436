/*
 * Pairs a list of navigation tabs with the container that shows it, leaving the work on the
 * children to the base classes.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of navigation tabs.</summary>
public sealed class NavigationTabContainerModel : BaseContainerModel<NavigationTabModel>
{
    public NavigationTabContainerModel() { }

    /// <summary>
    /// Hands over the caller's list without copying it here.
    /// </summary>
    public NavigationTabContainerModel(List<NavigationTabModel> models) => Models = models;
}

/// <summary>Shows a list of navigation tabs.</summary>
public sealed class NavigationTabContainerViewModel
    : BaseContainerViewModel<NavigationTabViewModel, NavigationTabContainerModel, NavigationTabModel>
{
    /// <summary>
    /// Built anew on each read, so entries added to or removed from the returned dictionary are
    /// gone at the next read.
    /// </summary>
    public static IReadOnlyDictionary<string, NavigationTabContainerModel> StaticTestData =>
        new Dictionary<string, NavigationTabContainerModel>
        {
            ["Example"] = new([
                NavigationTabViewModel.StaticTestData["Example"],
                NavigationTabViewModel.StaticTestData["Example"],
            ]),
        };

    public override IReadOnlyDictionary<string, NavigationTabContainerModel> TestData => StaticTestData;
}
