/*
 * Fills the customisation screen from a single model: a nameplate, tabs, a list of items and a
 * list of titles. OnModelChanged hands each child its own part of the model and switches the two
 * lists by their flags, and the close button calls back into the model. The view makes no choice
 * of its own, so whoever builds the model decides which list goes with the selected tab.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The player's nameplate, and their cosmetics of the selected kind.</summary>
public sealed class CustomisationScreenModel
{
    public NameplateModel? NameplateModel { get; set; }
    public CustomisationTabContainerModel? CustomisationTabContainerModel { get; set; }
    /// <summary>
    /// Items show and titles do not, unless the model says otherwise. Neither flag affects the
    /// other, so a switch to titles has to clear this one and set ShowCustomisationTitles.
    /// </summary>
    public bool ShowCustomisationItems { get; set; } = true;
    public CustomisationItemContainerModel? CustomisationItemContainerModel { get; set; }
    public bool ShowCustomisationTitles { get; set; }
    public CustomisationTitleContainerModel? CustomisationTitleContainerModel { get; set; }
    public Action? OnClosePressed { get; set; }
}

/// <summary>Shows the screen on which an avatar, a title and a card back are chosen.</summary>
public sealed class CustomisationScreenViewModel : ViewModel<CustomisationScreenModel>
{
    public NameplateViewModel? nameplate;
    public CustomisationTabContainerViewModel? customisationTabContainer;
    public CustomisationItemContainerViewModel? customisationItemContainer;
    public CustomisationTitleContainerViewModel? customisationTitleContainer;
    public Button? closeButton;

    protected override void OnStart() => Forward(closeButton, model => model.OnClosePressed);

    protected override void OnModelChanged(CustomisationScreenModel model)
    {
        nameplate?.Model = model.NameplateModel;
        customisationTabContainer?.Model = model.CustomisationTabContainerModel;
        customisationItemContainer?.SetActive(model.ShowCustomisationItems);
        customisationItemContainer?.Model = model.CustomisationItemContainerModel;
        customisationTitleContainer?.SetActive(model.ShowCustomisationTitles);
        customisationTitleContainer?.Model = model.CustomisationTitleContainerModel;
    }
}
