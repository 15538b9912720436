using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The currency counters and the settings button along the top of the frontend.</summary>
public sealed class TopBarModel
{
    public InventoryItemContainerModel? InventoryItemContainerModel { get; set; }
    public bool ShowSettingsButton { get; set; }
    public Action? OnSettingsPressed { get; set; }
}

/// <summary>Shows the currency counters and the settings button.</summary>
public sealed class TopBarViewModel : ViewModel<TopBarModel>
{
    public InventoryItemContainerViewModel? inventoryItemContainerViewModel;
    public Button? settingsButton;

    protected override void OnCreated() => Forward(settingsButton, model => model.OnSettingsPressed);

    protected override void OnModelChanged(TopBarModel model)
    {
        inventoryItemContainerViewModel?.Model = model.InventoryItemContainerModel;
        settingsButton?.SetActive(model.ShowSettingsButton);
    }
}
