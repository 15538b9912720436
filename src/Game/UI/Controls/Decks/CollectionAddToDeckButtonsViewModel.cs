using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What can be done with a card for the deck that is being edited. The callbacks are told the button.</summary>
public sealed class CollectionAddToDeckButtonsModel
{
    public bool CanAddToDeck { get; set; }
    public bool CanRemoveFromDeck { get; set; }
    public bool DeckIsFull { get; set; }
    public Action<SceneObject>? OnAddToDeck { get; set; }
    public Action<SceneObject>? OnRemoveFromDeck { get; set; }
}

/// <summary>The buttons that put the open card into the deck, or take it out.</summary>
public sealed class CollectionAddToDeckButtonsViewModel : ViewModel<CollectionAddToDeckButtonsModel>
{
    public SceneObject? container;
    public Button? addToDeckButton;
    public ButtonVisual? addToDeckButtonVisual;
    public Button? removeFromDeckButton;

    protected override void OnStart()
    {
        addToDeckButton?.Clicked.Subscribe(_ => Model?.OnAddToDeck?.Invoke(addToDeckButton.SceneObject)).AddTo(this);
        removeFromDeckButton
            ?.Clicked.Subscribe(_ => Model?.OnRemoveFromDeck?.Invoke(removeFromDeckButton.SceneObject))
            .AddTo(this);
    }

    protected override void OnModelChanged(CollectionAddToDeckButtonsModel model)
    {
        container?.SetActive(model.CanAddToDeck || model.CanRemoveFromDeck);
        addToDeckButton?.SetActive(model.CanAddToDeck);
        removeFromDeckButton?.SetActive(model.CanRemoveFromDeck);
        if (model.DeckIsFull)
            addToDeckButtonVisual?.SetButtonInactive();
        else
            addToDeckButtonVisual?.SetButtonDefault();
    }
}
