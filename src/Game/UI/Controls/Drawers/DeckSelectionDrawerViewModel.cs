/*
 * Fills a drawer with the decks to choose from and leaves its movement to the base class. The
 * close buttons only report to OnCloseRequested, so the model's owner decides whether the drawer
 * really closes.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The decks to choose from.</summary>
public sealed class DeckSelectionDrawerModel : DrawerContainerModel
{
    public DeckSelectionContainerModel? DeckSelectionContainerModel { get; init; }
}

/// <summary>The drawer in which the player chooses the deck to play with.</summary>
public sealed class DeckSelectionDrawerViewModel : DrawerContainerViewModel<DeckSelectionDrawerModel>
{
    public DeckSelectionContainerViewModel? deckSelectionContainerViewModel;
    public List<Button> closeButtons = [];

    /// <summary>
    /// Show, Expanded, ItemCount and the callbacks stay unset, so applying the copy keeps the
    /// drawer in its present state.
    /// </summary>
    public override DeckSelectionDrawerModel CopyModel(DeckSelectionDrawerModel model) =>
        new() { DeckSelectionContainerModel = model.DeckSelectionContainerModel };

    protected override void OnStart()
    {
        // The base subscribes the visibility changes, the expand button and outside clicks here;
        // without this call they would do nothing.
        base.OnStart();
        closeButtons
            .Select(button => button.Clicked)
            .Merge()
            .Subscribe(_ => Model?.OnCloseRequested?.Invoke())
            .AddTo(this);
    }

    protected override Task GetTransitionToModelTasks(DeckSelectionDrawerModel newModel)
    {
        // CurrentVisibility still holds the old state, since the base updates it after the
        // movement. The list already has its new model from UpdateLayout, so the selected deck can
        // be revealed, but not in a drawer that was already open.
        if (CurrentVisibility == DrawerVisibility.Hidden)
            deckSelectionContainerViewModel?.RevealSelected();
        return Task.CompletedTask;
    }

    protected override void UpdateLayout(DeckSelectionDrawerModel newModel) =>
        deckSelectionContainerViewModel?.Model = newModel.DeckSelectionContainerModel;
}
