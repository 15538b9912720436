/*
 * Moves the hand on screen from one model to the next. Transition shifts the container, sends off
 * the cards that are gone, seats those that stay or arrive, and only then releases the old views
 * and stores the new model. Seat slides a card that already has a view, while Receive spawns one
 * for a card that has none. Their poses come from PoseAt with one shared fan size, so the cards of
 * one move agree on the layout.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio.Mappings;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

public sealed partial class HandCardsContainerViewModel
{
    /// <summary>
    /// Compared with the distance between local positions only; a card nearer than this to its
    /// place skips the ease.
    /// </summary>
    const float CloseEnough = 0.01f;

    /// <summary>How long the cards that an opening hand got in exchange stay there to be read.</summary>
    const float SecondsToRead = 1;

    public EasingUtils.CurveParams moveCurve = new();

    /// <summary>Takes a discarded card out of the window.</summary>
    public EasingUtils.CurveParams removeCurve = new();

    /// <summary>Where a card that the opponent plays is shown on its way to its slot.</summary>
    public Transform? cardPlayPreviewTransform;

    /// <summary>From where drawn cards come, and where discarded ones go.</summary>
    public Vector3 newCardOffset;
    public SoundEvent? drawAudio;
    public IdToWwiseEventMapping? cardSummonedIdToWwiseEventMapping;

    [Inject]
    IBoardCardLocator boardCardLocator = null!;

    [Inject]
    ISummonTokenVfxController summonTokenVfxController = null!;

    [Inject(Optional = true)]
    INeverBeforeSeenService? neverBeforeSeenService = null;

    /// <summary>
    /// Plays the summon sound and then picks who animates. Without an ability, or without a model
    /// on the view, the view does it and the caller can await its task. Otherwise the full card is
    /// hidden and the pose goes to the summon controller as an entry; the task returned is then
    /// already complete, so the caller does not wait for the effect.
    /// </summary>
    public Task PlaySummonAnim(
        int index,
        HandCardViewModel view,
        ActiveAbility? ability,
        Vector3 position,
        Quaternion rotation,
        Vector3 localScale
    )
    {
        cardSummonedIdToWwiseEventMapping?.GetDataForId(view.Model?.CardModel?.AudioId)?.Post(this);
        view.AwaitEffects();
        if (ability is null || view.Model is not { } card)
            return view.PlaySummonAnim(position, rotation, localScale);

        view.FullCard?.SetActive(false);
        summonTokenVfxController.AddEntry(
            ability,
            new(view, null, card.IsPlayerCard, position, rotation, localScale, index),
            card.AbilityComboSpeed
        );
        return Task.CompletedTask;
    }

    protected override async Task Transition(HandCardsContainerModel newModel)
    {
        // A developer has switched sides: this is another hand.
        if (Model is { } former && former.TeamIndex != newModel.TeamIndex)
        {
            Model = newModel;
            return;
        }

        DimBoard(newModel);
        var (from, to) = (container.LocalPosition, RestingPosition(newModel));
        // The limit is a squared distance, so it stands for 0.00001 units. A container already in
        // place goes straight on instead of waiting out the curve.
        if (Vector3.DistanceSquared(from, to) >= 1e-10f)
            await EasingUtils.Ease(moveCurve, t => container.LocalPosition = Maths.Lerp(from, to, t), DestroyToken);

        // The fan keeps room for the cards that are leaving.
        var gone = CardsGoneFrom(newModel);
        // If 2 cards leave a hand of 5 and 1 arrives, the new model has 4 cards and the fan is
        // laid out for 6.
        var fanSize = newModel.CardModels.Count + gone.Count;
        var hasSwapped = newModel.CardModels.Any(card => card.CardModel.IsExchanged);
        // ConvertAll starts all the removals before the wait, so they run side by side.
        await Wait.All(gone.ConvertAll(cardIndex => PlayRemoval(cardIndex, newModel)));
        // The inner await lasts until each card has been dealt and its move started, the outer one
        // until the moves are done.
        await Wait.All(await BeginSeating(newModel, fanSize));
        // PlayRemoval suppresses the cancellation of a discard, so this check stops a destroyed
        // hand before it releases views and stores the model.
        DestroyToken.ThrowIfCancellationRequested();

        gone.ForEach(Release);
        UpdateDropZone(newModel);
        StoreModel(newModel);
        if (hasSwapped)
            await Wait.Seconds(SecondsToRead, DestroyToken);
    }

    /// <summary>Lays a card's view where the card lay, with the same side up.</summary>
    static void StartOnBoard(Transform view, BoardCardViewModel boardCard, HandCardModel card)
    {
        var body = boardCard.SmoothFollowTransform?.Transform ?? boardCard.Transform;
        view.SetPositionAndRotation(
            body.Position,
            body.Rotation * Quaternion.Euler(90, 0, 0) * HandCardViewModel.FacingOf(card)
        );
        view.LocalScale = boardCard.FullCard?.Transform.WorldScale ?? Vector3.One;
    }

    /// <summary>Deals one card in each frame, as setting out a whole hand would take too long for one.</summary>
    async Task<List<Task>> BeginSeating(HandCardsContainerModel hand, int fanSize)
    {
        List<Task> moves = [];
        foreach (var (place, (_, card)) in hand.CardModels.Index())
        {
            // Only a card without a view costs a frame, because Seat will spawn one for it. A hand
            // of five with two new cards waits two frames, and the others start without a wait.
            if (ViewOf(card) is null)
                await Wait.NextFrame(DestroyToken);
            moves.Add(Seat(card, place, fanSize, hand));
        }
        return moves;
    }

    async Task Seat(HandCardModel card, int place, int fanSize, HandCardsContainerModel hand)
    {
        if (ViewOf(card) is not { } view)
        {
            await Receive(card, place, fanSize, hand);
            return;
        }

        // Takes the count of the new hand, whereas Slide takes the fan size, which still includes
        // the cards that are leaving.
        SetPlace(view, place, hand.CardModels.Count);
        await view.TransitionToModel(card);
        await Slide(view, place, fanSize);
    }

    /// <summary>
    /// Brings in a card that has no view, in one of three ways: from its board card if there is
    /// one, by a summon in place if it is a token from nowhere, or else by a slide from
    /// newCardOffset.
    /// </summary>
    async Task Receive(HandCardModel card, int place, int fanSize, HandCardsContainerModel hand)
    {
        var view = Spawn(card);
        var target = PoseAt(place, fanSize);
        var boardCard = boardCardLocator.GetBoardCard(card.Uid);
        SetPlace(view, place, hand.CardModels.Count);
        if (card.PreviousLocation == CardLocation.Deck)
            drawAudio?.Post(view);
        if (boardCard is not null)
            StartOnBoard(view.Transform, boardCard, card);
        else
            (target with { Position = target.Position + newCardOffset }).ApplyTo(view.Transform);

        await view.TransitionToModel(card);
        if (card is { IsFaceUp: true, CardId: { } cardId })
            neverBeforeSeenService?.RegisterCardAsSeen(cardId);

        // The fan's positions are local to the container, while the return and summon animations
        // are given a world position.
        var position = container.TransformPoint(target.Position);
        if (boardCard is not null)
        {
            card.CardModel?.FullCardVisibility = boardCard.FullCardVisibility?.CurrentValues;
            // Removed only once the hand view lies over it and has taken its model, and after the
            // visibility values above have been read from it.
            boardCardLocator.RemoveBoardCard(card.Uid);
            await view.PlayReturnToHandAnim(hand.ActiveAbility, position, target.Rotation, target.Scale);
        }
        else if (card is { IsToken: true, PreviousLocation: CardLocation.None })
        {
            // Puts the token at its final pose and hides it, so that it does not slide in or show
            // before the summon takes over.
            target.ApplyTo(view.Transform);
            view.SetActive(false);
            await PlaySummonAnim(place, view, hand.ActiveAbility, position, target.Rotation, target.Scale);
        }
        else
            await Slide(view, place, fanSize);
    }

    /// <summary>Takes a card to its place in the fan, which may spread meanwhile.</summary>
    Task Slide(HandCardViewModel view, int place, int fanSize)
    {
        var start = FanPose.Of(view.Transform);
        // Uses the view's own token, so a card that is destroyed on the way ends its own ease.
        return Vector3.Distance(start.Position, PoseAt(place, fanSize).Position) > CloseEnough
            ? EasingUtils.Ease(
                moveCurve,
                t => start.Towards(PoseAt(place, fanSize), t).ApplyTo(view.Transform),
                view.DestroyToken
            )
            : Task.CompletedTask;
    }

    /// <summary>A card that is discarded leaves before the others close up. One that is played is seen on the board from then on.</summary>
    Task PlayRemoval(int cardIndex, HandCardsContainerModel hand)
    {
        if (spawnedCards[cardIndex].View.OrNull() is not { } view)
            return Task.CompletedTask;
        // A card that is gone but has no entry in PlayedCards counts as discarded, and its task is
        // the one that Transition really waits for.
        if (!hand.PlayedCards.TryGetValue(cardIndex, out var slotId))
            return view.GenericRemove(removeCurve, view.Transform.Position + newCardOffset).SuppressCancellation();

        var placing = view.Model is { IsPlayerCard: true } card
            ? view.PlayPlaceAnim(card, slotId, hand.AbilityComboSpeed)
            : view.PlayFromHandAnim(slotId, cardPlayPreviewTransform, hand.AbilityComboSpeed);
        // Left to run by itself, so the completed task below lets the other cards move while this
        // one is still on its way.
        placing.Forget();
        return Task.CompletedTask;
    }
}
