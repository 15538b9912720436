/*
 * Binds the generic container classes to icon plates: the model hands its list to the base, and
 * the view model names the plate types and offers a sample row of two default plates.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A row of icon plates.</summary>
public sealed class IconPlateContainerModel : BaseContainerModel<IconPlateModel>
{
    public IconPlateContainerModel() { }

    public IconPlateContainerModel(List<IconPlateModel> models) => Models = models;
}

/// <summary>Shows a row of icon plates.</summary>
public sealed class IconPlateContainerViewModel
    : BaseContainerViewModel<IconPlateViewModel, IconPlateContainerModel, IconPlateModel>
{
    public override IReadOnlyDictionary<string, IconPlateContainerModel> TestData =>
        new Dictionary<string, IconPlateContainerModel> { ["Example"] = new([new(), new()]) };
}
