namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The game's links.</summary>
public sealed class SocialIconContainerModel : BaseContainerModel<SocialIconModel>;

/// <summary>A row of links.</summary>
public sealed class SocialIconContainerViewModel
    : BaseContainerViewModel<SocialIconViewModel, SocialIconContainerModel, SocialIconModel>;
