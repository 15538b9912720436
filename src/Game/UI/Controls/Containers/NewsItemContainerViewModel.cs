namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of articles.</summary>
public sealed class NewsItemContainerModel : BaseContainerModel<NewsItemModel>;

/// <summary>Shows a list of articles.</summary>
public sealed class NewsItemContainerViewModel
    : BaseContainerViewModel<NewsItemViewModel, NewsItemContainerModel, NewsItemModel>;
