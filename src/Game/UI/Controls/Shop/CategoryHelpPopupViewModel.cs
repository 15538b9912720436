using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What a category of the shop says about itself. The texts are keys of the server's.</summary>
public sealed record CategoryHelpPopupModel(
    string? Title,
    string? Description,
    string? ButtonText,
    Action? OnButtonClicked,
    Action? OnCloseClicked
);

/// <summary>Shows a category's help, with a link when it has one.</summary>
public sealed class CategoryHelpPopupViewModel : ViewModel<CategoryHelpPopupModel>
{
    public ServerLocaliseText? title;
    public ServerLocaliseText? description;
    public ServerLocaliseText? buttonText;
    public Button? button;
    public Button? closeButton;

    protected override void OnStart()
    {
        Forward(button, model => model.OnButtonClicked);
        Forward(closeButton, model => model.OnCloseClicked);
    }

    protected override void OnModelChanged(CategoryHelpPopupModel model)
    {
        title?.SetKey(model.Title);
        description?.SetKey(model.Description);
        buttonText?.SetKey(model.ButtonText);
        button?.SetActive(model.OnButtonClicked is not null);
    }
}
