/*
 * Keeps a fan of pooled card views in step with the hand model. Each new model reaches
 * OnModelChanged, which sets the drop zone and the mulligan dimming, moves the container, releases
 * views whose card has left, then finds or spawns a view for each remaining card and gives it
 * order, model and pose. The spawnedCards dictionary is the shared record of views on loan from
 * CardPool: Spawn adds to it and Release takes from it. Effects find a card's view through
 * GetHandCard, which can fall back to the two dummy containers.
 */
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One team's hand: a fan of pooled card views, and the place to drop a card that is taken back.</summary>
public sealed partial class HandCardsContainerViewModel : AnimatedViewModel<HandCardsContainerModel>, IHandCardLocator
{
    const int OpeningHand = 5;

    /// <summary>Holds the cards, and moves as a whole to put the hand away.</summary>
    public Transform container = null!;
    public ITemplate<HandCardViewModel> cardTemplate = null!;
    public Camera? worldCamera;
    public Vector3 hideHandOffset;
    public DragTarget? dragTarget;
    public Collider? dragTargetCollider;
    public Collider? handAreaCollider;

    /// <summary>Shown while a placed card may be dragged back.</summary>
    public SceneObject? dummyCardObject;

    /// <summary>Dims the board behind the opening hand.</summary>
    public SceneObject? mulliganBackdrop;

    /// <summary>Says what to do with the opening hand.</summary>
    public SceneObject? mulliganHint;
    public DummyHandCardsContainerViewModel? dummyOpponentCards;
    public OffscreenDummyCardsContainerViewModel? offscreenDummyCards;

    /// <summary>Lies beneath the cards, and goes with the last of them.</summary>
    public SceneObject? tray;
    public int startingOrderInLayer;
    public int orderInterval = 1;

    /// <summary>Draws later cards below earlier ones.</summary>
    public bool inverseOrderingDirection;

    /// <summary>
    /// Keyed by CardIndex. The reference is the loan from the pool, which Release disposes, so a
    /// view and its reference are stored and removed together.
    /// </summary>
    readonly Dictionary<int, (HandCardViewModel View, IDisposable Reference)> spawnedCards = [];

    public static IReadOnlyDictionary<string, HandCardsContainerModel> StaticTestData =>
        new Dictionary<string, HandCardsContainerModel>
        {
            ["Starting hand"] = Sample(5),
            ["Full hand"] = Sample(7),
            ["Overflowing hand"] = Sample(9),
            ["Small hand"] = Sample(2),
        };

    /// <summary>
    /// Created on first read, so container and cardTemplate must be set before then. Prepare runs
    /// on each view as it is fetched.
    /// </summary>
    public ComponentPool<HandCardViewModel> CardPool =>
        field ??= new(container, cardTemplate) { OnInstanceFetchedFromPool = Prepare };

    public bool HoldsCards => spawnedCards.Count > 0;
    public IEnumerable<HandCardViewModel> SpawnedCards => spawnedCards.Values.Select(card => card.View);

    public HandCardViewModel? GetHandCard(CharacterRef? characterRef, bool includeOutOfPlay = false)
    {
        if (characterRef is null)
            return null;

        var view = SpawnedCards.FirstOrDefault(card => card.IsActiveAndEnabled && card.Shows(characterRef));
        // The order of the tests matters. A view found in the hand skips both lookups, "!= true"
        // covers a missing dummy container as well as a failed lookup, and the offscreen container
        // is tried last, only when the caller asks for cards out of play.
        if (view is null && dummyOpponentCards?.TryGetCard(characterRef, out view) != true && includeOutOfPlay)
            offscreenDummyCards?.TryGetCard(characterRef, out view);
        return view;
    }

    /// <summary>
    /// Searches the same three sources as GetHandCard, but by view instead of by character and
    /// without asking whether the view is active. A missing container counts as empty.
    /// </summary>
    public bool IsHandCardSpawned(HandCardViewModel card) =>
        SpawnedCards
            .Concat(offscreenDummyCards?.SpawnedCards ?? [])
            .Concat(dummyOpponentCards?.SpawnedCards ?? [])
            .Contains(card);

    protected override void OnStart()
    {
        // Model is read when a card is dropped, not when subscribing, so this one subscription
        // serves whichever model is current.
        dragTarget?.DroppedItem.WhereNotNull().Subscribe(item => Model?.ItemDropped?.Invoke(item)).AddTo(this);
        CardPool.Stock(OpeningHand).Forget();
    }

    protected override void OnDestroyed()
    {
        CardPool.Dispose();
        spawnedCards.Clear();
    }

    protected override void OnModelChanged(HandCardsContainerModel model)
    {
        UpdateDropZone(model);
        DimBoard(model);
        container.LocalPosition = RestingPosition(model);
        if (model is { IsReplay: true, Player: false })
            Transform.Rotation = Quaternion.LookRotation(Vector3.Down, Vector3.Up);

        // CardsGoneFrom returns a list of its own, because Release removes entries from
        // spawnedCards while this loop runs.
        CardsGoneFrom(model).ForEach(Release);
        foreach (var (place, (_, card)) in model.CardModels.Index())
        {
            var view = ViewOf(card) ?? Spawn(card);
            SetPlace(view, place, model.CardModels.Count);
            view.SetActive(true);
            view.Model = card;
            PoseAt(place, model.CardModels.Count).ApplyTo(view.Transform);
        }
    }

    static HandCardsContainerModel Sample(int size) =>
        new()
        {
            Player = true,
            Phase = GamePhase.Turns,
            CardModels =
            [
                .. Enumerable
                    .Range(0, size)
                    .Select(index => new HandCardsContainerModel.Card("", HandCardViewModel.Sample(index))),
            ],
        };

    Vector3 RestingPosition(HandCardsContainerModel model) =>
        model.Phase == GamePhase.Turns ? Vector3.Zero : hideHandOffset;

    List<int> CardsGoneFrom(HandCardsContainerModel model) =>
        [.. spawnedCards.Keys.Except(model.CardModels.Select(card => card.CardModel.CardIndex))];

    /// <summary>
    /// An unknown index gives the default tuple, whose View is null, and that null makes
    /// OnModelChanged spawn a view.
    /// </summary>
    HandCardViewModel? ViewOf(HandCardModel card) => spawnedCards.GetValueOrDefault(card.CardIndex).View.OrNull();

    HandCardViewModel Spawn(HandCardModel card)
    {
        var reference = CardPool.GetInstance(out var view);
        spawnedCards[card.CardIndex] = (view, reference);
        tray?.SetActive(true);
        return view;
    }

    void Prepare(HandCardViewModel view)
    {
        view.CardPool = CardPool;
        view.ResetCard();
        view.SetCanvasCamera(worldCamera);
        view.SetActive(true);
    }

    void Release(int cardIndex)
    {
        // The entry goes first, so that HoldsCards below no longer counts this card and the tray
        // is hidden with the last one. An index that is not in the dictionary is ignored.
        if (!spawnedCards.Remove(cardIndex, out var card))
            return;

        tray?.SetActive(HoldsCards);
        card.Reference.Dispose();
        card.View.OrNull()?.DisposeCard();
    }

    void SetPlace(HandCardViewModel view, int place, int count)
    {
        // An interval below 1 is raised to 1, so no two cards share a layer. With start 10,
        // interval 2 and five cards, place 3 gets 16 and the second value is 21, above the last
        // card's 18. Inverted, place 3 gets 4 and the second value is 11, just above the first
        // card's 10.
        var step = Math.Max(orderInterval, 1) * (inverseOrderingDirection ? -1 : 1);
        view.IndexInHand = place;
        view.SetLayers(startingOrderInLayer + step * place, startingOrderInLayer + Math.Max(step * count, 0) + 1);
        view.SetPreviewTransforms(handStart, handEnd);
    }

    void DimBoard(HandCardsContainerModel model)
    {
        // Compared with the current state first, so that a new model with the same flag does not
        // start the tween again.
        if (mulliganBackdrop.DoTweenIsActiveSelf() != model.Mulligan)
            mulliganBackdrop.DoTweenSetActive(model.Mulligan).Forget();
        if (mulliganHint.DoTweenIsActiveSelf() != model.CanRedraw)
            mulliganHint.DoTweenSetActive(model.CanRedraw).Forget();
    }

    void UpdateDropZone(HandCardsContainerModel model)
    {
        // The hand area also needs the mulligan to be over, while the drag target ignores this
        // flag and follows IsFtue alone.
        var takesBack = model.UndoingPlacement && !model.GameEnded;
        handAreaCollider?.SetActive(takesBack && !model.Mulligan);
        dummyCardObject?.SetActive(takesBack);
        dragTargetCollider?.Enabled = takesBack;
        dragTarget?.Enabled = !model.IsFtue;
    }
}
