/*
 * Compares a team's present state with its last one to find what left or joined the pile, then
 * plays the changes one after another. Transition runs the draws first, then the discards, then
 * the shuffle, and stores the new model last, because the draws count down from the old one.
 * Setting a model directly only fits the pile's height to its size.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A team's draw pile, and what has been taken from it or added to it since the previous state.</summary>
public sealed class DeckModel
{
    public DeckModel() { }

    public DeckModel(TeamModel team)
    {
        DeckSize = team.State.Deck.Count;
        // Without a previous deck there is nothing to compare, so only the size is known and no
        // card flies.
        if (team.LastState?.Deck is not { } before)
            return;

        Deck = [.. team.Cards.Select(card => new HandCardModel(card))];
        // Counts only cards that were in the pile before: one discarded from the hand is left out.
        DiscardedCards = [.. team.State.AllDiscard.Where(before.Contains)];
        DrawCardCount = team.State.Hand.Count(before.Contains);
        // A pile that grew is taken as reshuffled: 3 cards before and 20 now gives true.
        ShuffleDeck = before.Count < DeckSize;
    }

    /// <summary>Every card of the team, by card index.</summary>
    public List<HandCardModel> Deck { get; init; } = [];

    /// <summary>The cards discarded straight from the pile.</summary>
    public int[] DiscardedCards { get; init; } = [];
    public int DeckSize { get; init; }
    public int DrawCardCount { get; init; }
    public bool ShuffleDeck { get; init; }
}

/// <summary>A draw pile as tall as its cards, from which they fly when drawn or discarded.</summary>
public sealed class DeckViewModel : AnimatedViewModel<DeckModel>
{
    const float DiscardStartScale = 1.5f;

    public SceneObject? deckObject;
    public float fullDeckLocalY;
    public float oneCardDeckLocalY;
    public int maxDeckSize;

    public SceneObject? dummyCard;
    public Transform drawStartTransform = null!;
    public Transform drawEndTransform = null!;
    public EasingUtils.CurveParams drawCurve = new();

    public HandCardViewModel? discardCard;
    public Transform discardCardRoot = null!;
    public Transform discardCardTransform = null!;
    public EasingUtils.CurveParams discardCurve = new();

    public ClipPlayer? shuffleAnimComponent;
    public SoundEvent? shuffleAudio;

    readonly LatestRun shuffle = new();

    public static IReadOnlyDictionary<string, DeckModel> StaticTestData { get; } =
        new Dictionary<string, DeckModel>
        {
            ["Example"] = new() { DeckSize = 15 },
            ["Draw"] = new() { DeckSize = 15, DrawCardCount = 1 },
            ["Shuffle"] = new() { DeckSize = 30, ShuffleDeck = true },
        };

    public async Task PlayDrawCardAnim()
    {
        if (dummyCard is not { } back)
            return;

        var (from, to) = (drawStartTransform, drawEndTransform);
        back.SetActive(true);
        // The two ends are read at every step, so the card follows them if they move. DestroyToken
        // ends the flight with the view.
        await EasingUtils.Ease(
            drawCurve,
            t =>
                back.Transform.SetPositionAndRotation(
                    Maths.Lerp(from.Position, to.Position, t),
                    Maths.Lerp(from.Rotation, to.Rotation, t)
                ),
            DestroyToken
        );
        back.SetActive(false);
    }

    public async Task PlayDiscardCardAnim(HandCardModel model)
    {
        if (discardCard is null)
            return;

        model.IsFaceUp = true;
        discardCard.Model = model;
        discardCard.SetActive(true);

        var (root, end) = (discardCardRoot, discardCardTransform);
        // Kept so that the root can be put back after the card has flown, turned over and played
        // its discard.
        var (position, rotation) = (root.Position, root.Rotation);
        await EasingUtils.Ease(discardCurve, Fly, DestroyToken);
        await EasingUtils.Ease(
            discardCurve,
            t => root.Rotation = Maths.Lerp(root.Rotation, Quaternion.Euler(180, 0, 0), t),
            DestroyToken
        );
        await discardCard.PlayForcedDiscardAnim();
        root.SetPositionAndRotation(position, rotation);
        discardCard.SetActive(false);

        void Fly(float t)
        {
            root.Position = Maths.Lerp(Transform.Position, end.Position, t);
            root.Rotation = Maths.Lerp(Transform.Rotation, Quaternion.Euler(-end.EulerAngles), t);
            root.LocalScale = Maths.Lerp(new(DiscardStartScale), end.LocalScale, t);
        }
    }

    public async Task PlayShuffleAnim()
    {
        shuffleAudio?.Post(this);
        var token = shuffle.Begin();
        if (shuffleAnimComponent is not { } player)
            return;

        player.Play();
        // Cancel stops the clip through the token, which ends the wait without an exception.
        // Disabling the player ends it too.
        using (token.Register(player.Stop))
            await Wait.While(() => player is { IsPlaying: true, IsActiveAndEnabled: true });
    }

    public void Cancel() => shuffle.Cancel();

    protected override async Task Transition(DeckModel newModel)
    {
        for (var drawn = 1; drawn <= newModel.DrawCardCount; drawn++)
        {
            // Lowers the pile before each card leaves: from 15 to 13 with two draws, it goes to 14
            // and then 13. If the pile has grown from 3 to 20, the 2 left after a draw is below
            // 20, so the height waits for the line after the loop. It waits there too when there
            // is no earlier model.
            if (Model?.DeckSize - drawn is { } left && left >= newModel.DeckSize)
                SetDeckPosition(left);
            await PlayDrawCardAnim();
        }

        SetDeckPosition(newModel.DeckSize);
        // First throws if Deck lacks the index, so a model with DiscardedCards must also carry
        // those cards in Deck.
        foreach (var index in newModel.DiscardedCards)
            await PlayDiscardCardAnim(newModel.Deck.First(card => card.CardIndex == index));
        if (newModel.ShuffleDeck)
            await PlayShuffleAnim();
        StoreModel(newModel);
    }

    protected override void OnDestroyed() => Cancel();

    protected override void OnModelChanged(DeckModel model) => SetDeckPosition(model.DeckSize);

    void SetDeckPosition(int size)
    {
        // An empty pile is hidden. A maxDeckSize of zero hides it too, which keeps the division
        // below from being reached.
        deckObject?.SetActive(size > 0 && maxDeckSize > 0);
        if (deckObject is { ActiveSelf: true, Transform: var pile })
            pile.LocalPosition = pile.LocalPosition with
            {
                Y = Maths.Lerp(oneCardDeckLocalY, fullDeckLocalY, (float)size / maxDeckSize),
            };
    }
}
