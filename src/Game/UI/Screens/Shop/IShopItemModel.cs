using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A part of the shop that carries art layers.</summary>
public interface IShopItemModel
{
    ImageSerialization[]? BackgroundLayers { get; set; }
}

/// <summary>An entry of the shop's list, which belongs to a category.</summary>
public interface IShopEntryModel : IShopItemModel
{
    string? CategoryId { get; }
}

/// <summary>The view of a part of the shop, with the lists that the art builder edits.</summary>
public interface IShopItemViewModel<T> : IViewModel<T?>
    where T : class, IShopItemModel
{
    SceneObject SceneObject { get; }

    ImageLayerContainerViewModel? GetImageLayerContainerViewModel();
    RewardVisualContainerViewModel? GetRewardVisualContainerViewModel();
}
