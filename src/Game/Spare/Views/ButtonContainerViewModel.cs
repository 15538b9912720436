namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of buttons.</summary>
public sealed class ButtonContainerModel : BaseContainerModel<ButtonModel>
{
    public ButtonContainerModel() { }

    public ButtonContainerModel(List<ButtonModel> models) => Models = models;
}

/// <summary>Shows a list of buttons.</summary>
public sealed class ButtonContainerViewModel
    : BaseContainerViewModel<ButtonViewModel, ButtonContainerModel, ButtonModel>;
