namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The tiles of the customisation screen.</summary>
public sealed class CustomisationItemContainerModel : BaseContainerModel<CustomisationItemModel>
{
    public CustomisationItemContainerModel(params IEnumerable<CustomisationItemModel> models) => Models = [.. models];
}

/// <summary>Shows the tiles of the customisation screen.</summary>
public sealed class CustomisationItemContainerViewModel
    : BaseContainerViewModel<CustomisationItemViewModel, CustomisationItemContainerModel, CustomisationItemModel>;

/// <summary>The tabs of the customisation screen.</summary>
public sealed class CustomisationTabContainerModel : BaseContainerModel<CustomisationTabModel>
{
    public CustomisationTabContainerModel(params IEnumerable<CustomisationTabModel> models) => Models = [.. models];
}

/// <summary>Shows the tabs of the customisation screen.</summary>
public sealed class CustomisationTabContainerViewModel
    : BaseContainerViewModel<CustomisationTabViewModel, CustomisationTabContainerModel, CustomisationTabModel>;

/// <summary>The titles of the customisation screen.</summary>
public sealed class CustomisationTitleContainerModel : BaseContainerModel<CustomisationTitleModel>
{
    public CustomisationTitleContainerModel(params IEnumerable<CustomisationTitleModel> models) => Models = [.. models];
}

/// <summary>Shows the titles of the customisation screen.</summary>
public sealed class CustomisationTitleContainerViewModel
    : BaseContainerViewModel<CustomisationTitleViewModel, CustomisationTitleContainerModel, CustomisationTitleModel>;
