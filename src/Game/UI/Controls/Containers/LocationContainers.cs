using QuillmoorGames.Velk.Game.Locations;

namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of places.</summary>
public sealed class LocationContentContainerModel : BaseContainerModel<LocationContentModel>
{
    public LocationContentContainerModel(List<LocationContentModel>? models = null) => Models = models;
}

/// <summary>Shows a list of places.</summary>
public sealed class LocationContentContainerViewModel
    : BaseContainerViewModel<LocationContentViewModel, LocationContentContainerModel, LocationContentModel>;

/// <summary>The chapters of a story.</summary>
public sealed class LoreContentContainerModel : BaseContainerModel<LoreContentModel>
{
    public LoreContentContainerModel(List<LoreContentModel>? models = null) => Models = models;
}

/// <summary>Shows the chapters of a story.</summary>
public sealed class LoreContentContainerViewModel
    : BaseContainerViewModel<LoreContentViewModel, LoreContentContainerModel, LoreContentModel>;

/// <summary>Shows a chronicle's row of lives.</summary>
public sealed class LivesContainerViewModel : BaseContainerViewModel<LifeViewModel, LivesContainerModel, LifeModel>;
