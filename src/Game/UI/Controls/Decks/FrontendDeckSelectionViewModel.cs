namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The deck that the player will play with, and the drawer of all their decks.</summary>
public sealed class FrontendDeckSelectionModel
{
    public DeckSelectionModel? CurrentDeckModel { get; init; }
    public DeckSelectionDrawerModel? DeckSelectionDrawerModel { get; init; }
}

/// <summary>The current deck's box, which opens the deck drawer.</summary>
public sealed class FrontendDeckSelectionViewModel : AnimatedViewModel<FrontendDeckSelectionModel>
{
    public DeckSelectionViewModel? currentDeck;
    public DeckSelectionDrawerViewModel? deckSelectionDrawer;

    protected override Task Transition(FrontendDeckSelectionModel newModel)
    {
        StoreModel(newModel);
        ShowCurrentDeck(newModel);
        return deckSelectionDrawer.TransitionTo(newModel.DeckSelectionDrawerModel);
    }

    protected override void OnModelChanged(FrontendDeckSelectionModel model)
    {
        ShowCurrentDeck(model);
        deckSelectionDrawer?.Model = model.DeckSelectionDrawerModel;
    }

    void ShowCurrentDeck(FrontendDeckSelectionModel model)
    {
        currentDeck?.Model = model.CurrentDeckModel;
        currentDeck?.SetActive(model.DeckSelectionDrawerModel?.DeckSelectionContainerModel?.Models is [_, ..]);
    }
}
