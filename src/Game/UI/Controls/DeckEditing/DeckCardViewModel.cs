/*
 * Shows one place of the edited deck, as a card or as the invitation to add one, depending on
 * IsEmpty. Clicks come from the button, while holds come from the input handler and are passed on
 * together with this view's own SceneObject.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One card of the edited deck, or a free place in it.</summary>
public sealed class DeckCardModel
{
    public DeckCardModel() { }

    /// <summary>
    /// Identity comes from the deck entry but ownership and blood from the collection's data, so
    /// both arguments must describe the same card.
    /// </summary>
    public DeckCardModel(DeckCard deckCard, CardCollectionCardData card)
    {
        (CardId, CardInstanceId, Owned, Blood) = (deckCard.Id, deckCard.InstanceId, card.Owned, card.Blood);
        CardBaseControllerModel = new(card);
    }

    public bool CanDrag { get; init; }
    public bool IsEmpty { get; init; }
    public string? CardInstanceId { get; }
    public string CardId { get; } = "";
    /// <summary>
    /// Starts as true so that a place built without a card doesn't show the unowned mark.
    /// </summary>
    public bool Owned { get; } = true;
    public CardBaseControllerModel? CardBaseControllerModel { get; }
    public int Blood { get; }
    public Action? OnClick { get; init; }
    public Action<SceneObject>? OnHold { get; init; }
}

/// <summary>A place in the edited deck, which reports clicks and holds.</summary>
public sealed class DeckCardViewModel : ViewModel<DeckCardModel>
{
    public Button? button;
    public CardBaseControllerViewModel? cardBaseController;
    public SceneObject? addCardObject;
    public SceneObject? unownedIndicator;
    public DeckCardInputHandler? inputHandler;
    public DragFollower? dragFollower;
    public FtueButton? ftueButton;
    public string ftueButtonIdFormat = "deck_card_{0}";

    [Inject]
    ICameraService cameraService = null!;

    public static IReadOnlyDictionary<string, DeckCardModel> StaticTestData =>
        new Dictionary<string, DeckCardModel> { ["Example"] = new() { IsEmpty = true } };

    protected override void OnStart()
    {
        Forward(button, model => model.OnClick);
        // The handler sends false at each lift of the pointer, even after a plain click. Repeats
        // are dropped and only a change to true counts, so true, false, false, true calls OnHold
        // twice.
        inputHandler
            ?.SecondaryAction.DistinctUntilChanged()
            .Where(begun => begun)
            .Subscribe(_ => Model?.OnHold?.Invoke(SceneObject))
            .AddTo(this);
        dragFollower?.UseUICamera(cameraService);
    }

    protected override void OnModelChanged(DeckCardModel model)
    {
        cardBaseController?.SetActive(!model.IsEmpty);
        cardBaseController?.Model = model.CardBaseControllerModel;
        addCardObject?.SetActive(model.IsEmpty);
        unownedIndicator?.SetActive(!model.Owned);
        dragFollower?.AllowDrag(model.CanDrag);
        // Built from the card's id and not its instance id, so copies of one card share it: "c7"
        // gives "deck_card_c7" with the default format.
        ftueButton?.Id = string.Format(CultureInfo.InvariantCulture, ftueButtonIdFormat, model.CardId);
    }
}
