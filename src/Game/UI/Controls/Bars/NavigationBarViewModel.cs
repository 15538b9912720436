/*
 * Hands the tab container's model from the bar's model down to the nested container view, which
 * does the actual showing.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The tabs along the bottom of the frontend.</summary>
public sealed class NavigationBarModel
{
    public NavigationTabContainerModel? NavigationTabContainerModel { get; set; }
}

/// <summary>Shows the tabs along the bottom of the frontend.</summary>
public sealed class NavigationBarViewModel : ViewModel<NavigationBarModel>
{
    public NavigationTabContainerViewModel? navigationTabContainerViewModel;

    public static IReadOnlyDictionary<string, NavigationBarModel> StaticTestData =>
        new Dictionary<string, NavigationBarModel>
        {
            ["Example"] = new()
            {
                NavigationTabContainerModel = NavigationTabContainerViewModel.StaticTestData["Example"],
            },
        };

    /// <summary>
    /// A null container model is passed on too, so it replaces the one from the previous bar model.
    /// Without a container view assigned, nothing happens.
    /// </summary>
    protected override void OnModelChanged(NavigationBarModel model) =>
        navigationTabContainerViewModel?.Model = model.NavigationTabContainerModel;
}
