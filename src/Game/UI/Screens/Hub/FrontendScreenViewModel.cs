/*
 * Spreads one hub model over the widgets, along two paths. OnModelChanged assigns every part
 * directly, while Transition assigns the parts without animation at once and animates the other
 * four together. UpdateLayout is the step that both paths share, so a new widget without a
 * transition belongs there, and an animated one needs a line in both Transition and
 * OnModelChanged. Widget fields may be null, and a missing widget is skipped.
 */
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The hub: hands each part of its model to the widget that shows it.</summary>
public sealed class FrontendScreenViewModel : AnimatedViewModel<FrontendScreenModel>
{
    public NameplateViewModel? playerNameplate;
    public CallToActionViewModel? playerProfileCta;
    public CallToActionViewModel? dailyTasksCta;
    public CallToActionViewModel? chronicleCta;
    public CollectionLevelViewModel? collectionLevel;
    public SeasonWidgetViewModel? seasonWidget;
    public LocationSelectionScreenViewModel? locationSelectionScreen;
    public MatchBackgroundViewModel? matchBackground;
    public FrontendDeckSelectionViewModel? frontendDeckSelection;
    public LocationPlayAreaViewModel? playArea;
    public RankedButtonViewModel? rankedButton;
    public DailyTasksWidgetContainerViewModel? dailyTasksWidgetContainer;
    public Button? locationSelectionBtn;
    public Button? deckSelectionButton;

    protected override Task Transition(FrontendScreenModel newModel)
    {
        // Stored first: a slow transition must not bring back its model after a later one has finished.
        var shown = Model;
        // The old model has to be read before this call. Read afterwards, it would be the new
        // model, each comparison below would find equal parts, and none of the four widgets would
        // animate.
        StoreModel(newModel);
        UpdateLayout(newModel);
        // The four transitions run side by side, and the returned task covers them all.
        return Wait.All(
            Transition(frontendDeckSelection, shown?.FrontendDeckSelectionModel, newModel.FrontendDeckSelectionModel),
            Transition(matchBackground, shown?.MatchBackgroundModel, newModel.MatchBackgroundModel),
            Transition(collectionLevel, shown?.CollectionLevelModel, newModel.CollectionLevelModel),
            Transition(rankedButton, shown?.RankedButtonModel, newModel.RankedButtonModel)
        );
    }

    protected override void OnStart()
    {
        Forward(locationSelectionBtn, model => model.OnLocationSelectionPressed);
        Forward(deckSelectionButton, model => model.OnDeckSelectionPressed);
    }

    protected override void OnModelChanged(FrontendScreenModel model)
    {
        UpdateLayout(model);
        frontendDeckSelection?.Model = model.FrontendDeckSelectionModel;
        matchBackground?.Model = model.MatchBackgroundModel;
        collectionLevel?.Model = model.CollectionLevelModel;
        rankedButton?.Model = model.RankedButtonModel;
    }

    /// <summary>
    /// T is a class, so the comparison is by reference: two separate models with the same content
    /// still animate, while the same instance, or null on both sides, gives a finished task.
    /// </summary>
    static Task Transition<T>(IAnimatedViewModel<T?>? widget, T? from, T? to)
        where T : class => widget is null || from == to ? Task.CompletedTask : widget.TransitionToModel(to);

    /// <summary>Updates the widgets that have no transition.</summary>
    void UpdateLayout(FrontendScreenModel model)
    {
        playerNameplate?.Model = model.NameplateModel;
        playArea?.Model = model.LocationPlayAreaModel;
        seasonWidget?.Model = model.SeasonWidgetModel;
        locationSelectionScreen?.Model = model.LocationSelectionScreenModel;
        dailyTasksCta?.Model = model.DailyTasksCallToActionModel;
        chronicleCta?.Model = model.ChronicleCallToActionModel;
        playerProfileCta?.Model = model.PlayerProfileCallToActionModel;
        dailyTasksWidgetContainer?.Model = model.DailyTasksWidgetContainerModel;
    }
}
