using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>One layer of a picture, and its place in the stack.</summary>
public sealed record ImageLayerModel(ImageSerialization ImageSerialization, bool RaycastTarget, int SortInt);

/// <summary>The layers of a picture, back to front.</summary>
public sealed class ImageLayerContainerModel : BaseContainerModel<ImageLayerModel>
{
    public ImageLayerContainerModel() { }

    public ImageLayerContainerModel(ImageSerialization[]? layers, bool raycastTarget) =>
        Models = [.. (layers ?? []).Select((layer, index) => new ImageLayerModel(layer, raycastTarget, index))];
}

/// <summary>Draws a picture as a stack of layers.</summary>
public sealed class ImageLayerContainerViewModel
    : BaseContainerViewModel<ImageLayerViewModel, ImageLayerContainerModel, ImageLayerModel>
{
    public IReadOnlyList<ImageLayerViewModel> ActiveImageLayers => ActiveViewModels;

    protected override void OnChildSpawned(ImageLayerViewModel child) => child.SceneObject.Layer = SceneObject.Layer;
}
