using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>Everything that the hub shows, a model for each widget.</summary>
public sealed class FrontendScreenModel
{
    public NameplateModel? NameplateModel { get; init; }
    public CallToActionModel? PlayerProfileCallToActionModel { get; init; }
    public CallToActionModel? DailyTasksCallToActionModel { get; init; }
    public LocationPlayAreaModel? LocationPlayAreaModel { get; init; }
}
