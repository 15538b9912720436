/*
 * Binds a collection tile to its model and turns pointer input into the model's callbacks, with
 * the meaning of a gesture depending on the model's Mode. OnStart wires the input once, and the
 * handlers read the current Model when they run, so a tile can be given another card without being
 * wired again. The tile also remembers the last card and deck state it showed, which
 * OnModelChanged compares with the new model to drop stale presses and to play the add or remove
 * timeline.
 */
using System.Globalization;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A tile of the collection. A click opens its card; in the deck editor, a hold puts it into the deck or takes it out.</summary>
public sealed class CardCollectionCardViewModel : EnteringViewModel<CardCollectionCardModel>
{
    public UIInputHandler? uiInputHandler;
    public BaseTween? hoveringTween;
    public DragFollower? dragFollower;
    public FtueButton? ftueButton;
    public string ftueButtonIdFormat = "{0}";
    public CardBaseControllerViewModel? cardBaseController;
    public SceneObject? cardLighting;
    public SceneObject? unownedCardLighting;
    public SceneObject? unownedIndicator;
    public SceneObject? newIndicator;
    public SceneObject? upgradeableIndicator;
    public SceneObject? addToDeckOutline;
    public TweenPlayer? addToDeckTweenTimeline;
    public TweenPlayer? removeFromDeckTweenTimeline;
    public SoundEvent? onFullscreenPressedAudio;

    [Inject]
    ICameraService cameraService = null!;

    (string? CardId, string? InstanceId) previousCard;
    /// <summary>
    /// Starts as false, so a first model that is already in the deck plays the add timeline, while
    /// one outside it plays nothing.
    /// </summary>
    bool previousInDeck;

    public static IReadOnlyDictionary<string, CardCollectionCardModel> StaticTestData =>
        new Dictionary<string, CardCollectionCardModel>
        {
            ["Example"] = new(new(new())) { CardBaseControllerModel = new(level: 1) },
        };

    protected override void OnStart()
    {
        uiInputHandler?.Hovering.Subscribe(Hover).AddTo(this);
        uiInputHandler?.HoldAction.Subscribe(_ => Hold()).AddTo(this);
        uiInputHandler?.ClickAction.Subscribe(_ => Open()).AddTo(this);
        // The camera is looked up each time a drag begins, not once here.
        dragFollower?.UseUICamera(cameraService);
    }

    /// <summary>
    /// Snaps the hover tween back, so that a tile disabled under the pointer does not come back
    /// enlarged or otherwise mid-hover.
    /// </summary>
    protected override void OnDisabled() => hoveringTween?.Snap(false);

    protected override void OnModelChanged(CardCollectionCardModel model)
    {
        // Card lighting is for the deck editor, on cards not yet in the deck. At most one of the
        // two lights is on, chosen by ownership; in other modes both are off.
        var onOffer = model is { Mode: CardCollectionMode.Deck, InDeck: false };
        unownedCardLighting?.SetActive(onOffer && model.Unowned);
        cardLighting?.SetActive(onOffer && !model.Unowned);
        unownedIndicator?.SetActive(model.Unowned);
        addToDeckOutline?.SetActive(model.InDeck);
        newIndicator?.SetActive(model.IsNew);
        upgradeableIndicator?.SetActive(model.IsUpgradeable);
        dragFollower?.AllowDrag(model.CanDrag);
        cardBaseController?.Model = model.CardBaseControllerModel;
        // With the default format the id is the card id itself.
        ftueButton?.Id = string.Format(CultureInfo.InvariantCulture, ftueButtonIdFormat, model.CardId);

        // A click that ends a search comes down on a card of the old list, and up on one of the new.
        if (previousCard != (model.CardId, model.CardInstanceId))
            uiInputHandler?.ForgetPress();
        previousCard = (model.CardId, model.CardInstanceId);

        // Compared before previousInDeck is overwritten, so a refresh that leaves the deck state
        // alone does not replay a timeline.
        if (model.InDeck != previousInDeck)
            (model.InDeck ? addToDeckTweenTimeline : removeFromDeckTweenTimeline)?.Restart();
        previousInDeck = model.InDeck;
    }

    void Hover(bool hovering)
    {
        if (Model is { Mode: not CardCollectionMode.FullscreenCard })
            hoveringTween?.SetState(hovering).Forget();
    }

    /// <summary>
    /// Outside the deck editor a hold does the same as a click.
    /// </summary>
    void Hold()
    {
        if (Model is { Mode: CardCollectionMode.Deck } model)
            model.OnAddToDeckPressed?.Invoke(SceneObject);
        else
            Open();
    }

    void Open()
    {
        // Stops when there is no model or the card is already fullscreen, before the sound is
        // posted.
        if (Model is not { Mode: not CardCollectionMode.FullscreenCard } model)
            return;

        onFullscreenPressedAudio?.Post(this);
        model.OnFullscreenPressed?.Invoke(this);
    }
}
