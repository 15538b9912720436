namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The game's links.</summary>
public sealed class SocialIconContainerModel : BaseContainerModel<SocialIconModel>;

/// <summary>A row of links, hidden when there are none.</summary>
public sealed class SocialIconContainerViewModel
    : BaseContainerViewModel<SocialIconViewModel, SocialIconContainerModel, SocialIconModel>
{
    protected override void OnAfterProcessChildren() => this.SetActive(ActiveViewModels.Count > 0);
}
