/*
 * Carries one description of the hub, which FrontendScreenViewModel spreads over its widgets. The
 * properties are init-only, so a change to the hub takes a new instance. During a transition,
 * reusing the old instance of a deck selection, match background, collection level or ranked
 * button model leaves that widget still.
 */
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>Everything that the hub shows, a model for each widget.</summary>
public sealed class FrontendScreenModel
{
    public NameplateModel? NameplateModel { get; init; }
    public CallToActionModel? PlayerProfileCallToActionModel { get; init; }
    public CallToActionModel? DailyTasksCallToActionModel { get; init; }
    public CallToActionModel? ChronicleCallToActionModel { get; init; }
    public CollectionLevelModel? CollectionLevelModel { get; init; }
    public SeasonWidgetModel? SeasonWidgetModel { get; init; }
    /// <summary>
    /// A value whose Showing is false does not close a panel that is already open, because the
    /// panel acts on Showing only when it is true.
    /// </summary>
    public LocationSelectionScreenModel? LocationSelectionScreenModel { get; init; }
    public MatchBackgroundModel? MatchBackgroundModel { get; init; }
    public LocationPlayAreaModel? LocationPlayAreaModel { get; init; }
    public FrontendDeckSelectionModel? FrontendDeckSelectionModel { get; init; }
    public RankedButtonModel? RankedButtonModel { get; init; }
    public DailyTasksWidgetContainerModel? DailyTasksWidgetContainerModel { get; init; }
    public Action? OnLocationSelectionPressed { get; init; }
    public Action? OnDeckSelectionPressed { get; init; }
}
