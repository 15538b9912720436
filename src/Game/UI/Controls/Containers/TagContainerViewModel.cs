namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A tag for each server localisation key.</summary>
public sealed class TagContainerModel : BaseContainerModel<TagModel>
{
    public TagContainerModel(IEnumerable<string>? tagKeys = null) =>
        Models = tagKeys?.Select(key => new TagModel(key)).ToList();
}

/// <summary>A list of tags.</summary>
public sealed class TagContainerViewModel : BaseContainerViewModel<TagViewModel, TagContainerModel, TagModel>;
