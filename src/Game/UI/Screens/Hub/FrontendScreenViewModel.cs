using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The hub: hands each part of its model to the widget that shows it.</summary>
public sealed class FrontendScreenViewModel : ViewModel<FrontendScreenModel>
{
    public NameplateViewModel? playerNameplate;
    public CallToActionViewModel? playerProfileCta;
    public CallToActionViewModel? dailyTasksCta;
    public LocationPlayAreaViewModel? playArea;

    protected override void OnModelChanged(FrontendScreenModel model) => UpdateLayout(model);

    void UpdateLayout(FrontendScreenModel model)
    {
        playerNameplate?.Model = model.NameplateModel;
        playArea?.Model = model.LocationPlayAreaModel;
        dailyTasksCta?.Model = model.DailyTasksCallToActionModel;
        playerProfileCta?.Model = model.PlayerProfileCallToActionModel;
    }
}
