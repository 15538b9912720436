/*
 * Moves the hub's drawer between locations, and between open and closed, without emptying it while
 * it closes. UpdateLayout records the incoming model and sets the controls that change at once;
 * GetTransitionToModelTasks supplies the animated ones, and AfterModelChanged puts those in their
 * final state. For a model that closes the drawer the first two leave most contents alone, and
 * OnExpandedChanged switches content off. Button presses go through Forward to the model last
 * recorded in shown.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The drawer that rises over the hub for the selected location.</summary>
public sealed class LocationDrawerViewModel : DrawerContainerViewModel<LocationDrawerModel>
{
    public FrontendDeckSelectionViewModel? frontendDeckSelection;
    public LocationPlayAreaViewModel? playArea;
    public RankedButtonViewModel? rankedButton;
    public LocationDescriptionViewModel? locationDescriptionViewModel;
    public LocationSelectorViewModel? locationSelectorViewModel;
    public TimeRemainingViewModel? livesRegenTimer;
    public LivesContainerViewModel? livesContainer;
    public Button? switchToRankedButton;
    public Button? switchToChroniclesButton;
    public Button? privateGameButton;
    public Button? deckSelectionButton;
    public Button? leaderboardButton;
    public Button? infoButton;
    public Button? closeButton;
    public List<BaseTween> rankedTweens = [];
    public List<BaseTween> chronicleTweens = [];

    /// <summary>Shown only while the drawer is open.</summary>
    public SceneObject? content;

    /// <summary>The hub's own buttons, which give way to the drawer's.</summary>
    public List<SceneObject> hiddenWhileOpen = [];

    /// <summary>What the controls show. The base stores a model only once the drawer has come to rest.</summary>
    LocationDrawerModel? shown;

    /// <summary>
    /// Only the deck selection carries over; the rest takes the defaults of a model built without a
    /// marker.
    /// </summary>
    public override LocationDrawerModel CopyModel(LocationDrawerModel model) =>
        new() { FrontendDeckSelectionModel = model.FrontendDeckSelectionModel };

    /// <summary>Whether a model closes the drawer, which keeps its contents until it is gone.</summary>
    public bool IsLeaving(LocationDrawerModel? next) => next is { IsOpen: false } && content is { ActiveSelf: true };

    protected override void OnStart()
    {
        base.OnStart();
        Forward(switchToRankedButton, model => model.OnSwitchToRankedPressed);
        Forward(switchToChroniclesButton, model => model.OnSwitchToChroniclesPressed);
        Forward(deckSelectionButton, model => model.OnDeckSelectorPressed);
        Forward(leaderboardButton, model => model.OnLeaderboardPressed);
        Forward(infoButton, model => model.OnInfoClicked);
        Forward(privateGameButton, model => model.OnCloseRequested);
        Forward(closeButton, model => model.OnCloseRequested);
    }

    protected override void UpdateLayout(LocationDrawerModel newModel)
    {
        // Recorded before the early return, so that presses and OnExpandedChanged already go by
        // the closing model while the old contents remain.
        shown = newModel;
        hiddenWhileOpen.ForEach(button => button.SetActive(!newModel.IsOpen));
        if (IsLeaving(newModel))
            return;

        if (newModel.IsOpen)
            content?.SetActive(true);

        playArea?.Model = newModel.LocationPlayAreaModel;
        locationDescriptionViewModel?.Model = newModel.LocationDescriptionModel;
        locationSelectorViewModel?.Model = newModel.LocationSelectorModel;
        // The pattern also fails on a null part: the timer hides without a regeneration model, a
        // deadline or a lives model, as well as when lives are full.
        livesRegenTimer?.SetActive(
            newModel is { LivesRegenTimeRemainingModel.Deadline: not null, LivesContainerModel.IsFull: false }
        );
        livesRegenTimer?.Model = newModel.LivesRegenTimeRemainingModel;
        livesContainer?.SetActive(newModel.LivesContainerModel is not null);
        livesContainer?.Model = newModel.LivesContainerModel;
        switchToRankedButton?.SetActive(newModel.ShowChronicles);
        switchToChroniclesButton?.SetActive(newModel.ShowRanked);
        privateGameButton?.SetActive(newModel.IsPrivateGame);
    }

    /// <summary>
    /// Goes by shown, not by the visibility it is given. Once content is off IsLeaving answers
    /// false, so a further closed model does fill the hidden controls.
    /// </summary>
    protected override void OnExpandedChanged(DrawerVisibility visibility) =>
        content?.SetActive(shown is { IsOpen: true });

    protected override void AfterModelChanged()
    {
        if (Model is { } model)
        {
            // Assigns outright what the transitions led up to, which also covers the ranked button
            // and the tweens that a closing drawer left out of them.
            frontendDeckSelection?.Model = model.FrontendDeckSelectionModel;
            rankedButton?.Model = model.RankedButtonModel;
            rankedTweens.ForEach(tween => tween.Snap(model.ShowRanked));
            chronicleTweens.ForEach(tween => tween.Snap(model.ShowChronicles));
        }
        base.AfterModelChanged();
    }

    protected override Task GetTransitionToModelTasks(LocationDrawerModel newModel)
    {
        // The deck selection transitions even as the drawer closes; the rest waits for
        // AfterModelChanged. UpdateLayout leaves content alone for a closing model, so IsLeaving
        // answers the same before and after it.
        var decks = frontendDeckSelection.TransitionTo(newModel.FrontendDeckSelectionModel);
        return IsLeaving(newModel)
            ? decks
            : Wait.All([
                decks,
                rankedButton.TransitionTo(newModel.RankedButtonModel),
                .. rankedTweens.Select(tween => tween.SetState(newModel.ShowRanked)),
                .. chronicleTweens.Select(tween => tween.SetState(newModel.ShowChronicles)),
            ]);
    }

    /// <summary>
    /// shown is read at the press, so the one subscription made in OnStart serves later models too.
    /// A press before the first model, or on a model without that action, does nothing.
    /// </summary>
    void Forward(Button? button, Func<LocationDrawerModel, Action?> action) =>
        button?.Clicked.Select(_ => shown).WhereNotNull().Subscribe(model => action(model)?.Invoke()).AddTo(this);
}
