/*
 * Shows a shelf's heading, tiles, help button and countdown, and hides the whole shelf when it is
 * marked hidden or has no tiles. The parts receive their models even while the shelf is hidden.
 * Presses of the help button go back through the model.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Shows a shelf of the shop, unless it is empty.</summary>
public sealed class ShopCategoryViewModel : ViewModel<ShopCategoryModel>, IShopItemViewModel<ShopCategoryModel>
{
    public SceneObject? root;
    public ServerLocaliseText? categoryTitle;
    public ServerLocaliseText? categoryDescription;
    public ShopItemContainerViewModel? shopItemContainer;
    public TimeRemainingViewModel? timeRemainingViewModel;
    public Button? helpButton;

    public static IReadOnlyDictionary<string, ShopCategoryModel> StaticTestData =>
        new Dictionary<string, ShopCategoryModel>
        {
            ["Example"] = new()
            {
                CategoryId = "Example",
                ShopItemContainerModel = ShopItemContainerViewModel.StaticTestData["Example"],
            },
        };

    /// <summary>
    /// Searches the tiles below the container and returns the first image layer container found, so
    /// on a shelf of several tiles it speaks for one of them.
    /// </summary>
    public ImageLayerContainerViewModel? GetImageLayerContainerViewModel() =>
        shopItemContainer?.GetComponentInChildren<ImageLayerContainerViewModel>();

    public RewardVisualContainerViewModel? GetRewardVisualContainerViewModel() => null;

    protected override void OnStart() => Forward(helpButton, model => model.OnHelpButtonPressed);

    protected override void OnModelChanged(ShopCategoryModel model)
    {
        // The pattern also fails on a null container model or list. It counts models without
        // looking at their IsActive, so a shelf of inactive tiles still counts as filled.
        root?.SetActive(model is { IsHidden: false, ShopItemContainerModel.Models.Count: > 0 });
        categoryTitle?.SetKey(model.CategoryId);
        categoryDescription?.SetKey(model.CategoryDescription);
        shopItemContainer?.Model = model.ShopItemContainerModel;
        helpButton?.SetActive(model.ShowHelpButton);
        timeRemainingViewModel?.SetActive(model.TimeRemainingModel is not null);
        timeRemainingViewModel?.Model = model.TimeRemainingModel;
    }
}
