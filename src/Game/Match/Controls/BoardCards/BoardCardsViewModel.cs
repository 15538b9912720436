/*
 * Matches card views to the cards of each board state by uid. Transition animates the change:
 * removals first, then the shown cards together, and only then are the removed views released.
 * OnModelChanged applies a state without animation. Spawn takes a view from CardPool and Release
 * gives up its reference, so spawnedCards and cardReferences should change through them;
 * RemoveBoardCard alone touches only the first.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Keeps one view for each card that is on the board, entering it or leaving it.</summary>
public sealed class BoardCardsViewModel : AnimatedViewModel<BoardCardsModel>, IBoardCardLocator
{
    /// <summary>Made behind the loading screen: as many cards as a board holds before the last, busiest rounds.</summary>
    const int Spares = 8;

    public Transform container = null!;
    public ITemplate<BoardCardViewModel> cardTemplate = null!;
    public Camera? worldCamera;
    public Transform? revealTransform;
    public SoundEvent? conflictStartAudio;
    public SoundEvent? conflictEndAudio;
    public SoundEvent? smallAmountOfCardsAudio;
    public SoundEvent? midAmountOfCardsAudio;
    public SoundEvent? bigAmountOfCardsAudio;

    readonly Dictionary<string, BoardCardViewModel> spawnedCards = [];
    /// <summary>
    /// What holds each view out of the pool. RemoveBoardCard leaves its entry behind until Spawn
    /// replaces it for the same uid or Release disposes of it.
    /// </summary>
    readonly Dictionary<string, IDisposable> cardReferences = [];

    [Inject]
    IAudioService audioService = null!;

    bool conflictActive;

    public ComponentPool<BoardCardViewModel> CardPool =>
        field ??= new(container, cardTemplate)
        {
            OnInstanceFetchedFromPool = Prepare,
            OnInstancePooled = view => view.OnCardPooled(),
        };

    public IReadOnlyDictionary<string, BoardCardViewModel> GetCards() => spawnedCards;

    public BoardCardViewModel? GetBoardCard(string? uid) => uid is null ? null : spawnedCards.GetValueOrDefault(uid);

    public BoardCardViewModel? GetBoardCard(CharacterRef? characterRef) =>
        characterRef is null ? null : spawnedCards.Values.FirstOrDefault(view => view.Shows(characterRef));

    public BoardCardViewModel? GetBoardCard(string? slotId, bool isPlayer) =>
        spawnedCards.Values.FirstOrDefault(view =>
            view.KnownModel is { } card && card.SlotID == slotId && card.IsPlayerCard == isPlayer
        );

    public Transform? GetRevealTransform() => revealTransform;

    public bool IsBoardCardSpawned(BoardCardViewModel card) => spawnedCards.ContainsValue(card);

    /// <summary>Takes a view off the board. It stays out of the pool until the card is next on the board.</summary>
    public void RemoveBoardCard(string uid)
    {
        // A view that no longer exists is only dropped from the dictionary.
        if (!spawnedCards.Remove(uid, out var view) || !view.Exists())
            return;

        view.Transform.SetParent(container, keepWorldPose: false);
        view.SetActive(false);
        view.OnCardPooled();
        view.DisposeCard();
    }

    public void PoolAllBoardCardsInScene() =>
        SceneObject.Scene?.FindAll<BoardCardViewModel>(includeInactive: true).ForEach(CardPool.PoolInstance);

    protected override void OnStart() => CardPool.Stock(Spares).Forget();

    protected override async Task Transition(BoardCardsModel newModel)
    {
        // There is no earlier board to move from, so the first model is assigned directly and no
        // card is animated here.
        if (Model is not { } before)
        {
            Model = newModel;
            return;
        }

        SoundConflict(newModel.ConflictExists);
        var cards = newModel.ShownCards();
        var removed = spawnedCards.Where(view => !cards.ContainsKey(view.Key)).ToList();
        await Wait.All(removed.ConvertAll(view => PlayRemoval(view.Key, view.Value, newModel)));

        // Compared with the seated cards only, so a card that was pending before and is seated now
        // counts as just placed. It must be set before PlayCard, because Arrive reads it.
        foreach (var uid in newModel.BoardCardModels.Keys.Except(before.BoardCardModels.Keys))
            cards[uid].JustPlaced = true;
        await Wait.All([.. cards.Values.Select(PlayCard)]);

        foreach (var (uid, _) in removed)
            Release(uid);
        if (newModel.PlayRoundStartSound)
            RoundStartSound(newModel.NumOfPlayerCards)?.Post(this);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(BoardCardsModel model)
    {
        var cards = model.ShownCards();
        // Each departing view gets a last model with its traced location before its release.
        // ToList is needed because Release changes the dictionary being read.
        foreach (var uid in spawnedCards.Keys.Except(cards.Keys).ToList())
        {
            spawnedCards[uid].OrNull()?.Model = new(null, model.Trace(uid).Location);
            Release(uid);
        }

        // Only seated cards are given a view and a model here. Pending and leaving ones merely
        // keep a view that they already have.
        foreach (var (uid, card) in model.BoardCardModels)
            (GetBoardCard(uid).OrNull() ?? Spawn(uid)).Model = card;
    }

    protected override void OnDestroyed()
    {
        CardPool.Dispose();
        cardReferences.Clear();
        spawnedCards.Clear();
    }

    static Task PlayRemoval(string uid, BoardCardViewModel view, BoardCardsModel board)
    {
        var (card, location) = board.Trace(uid);
        // True when a card is now seated in the slot that this view showed: if one card leaves 1_0
        // and another holds 1_0, the first was replaced. An untraced card comes with None, which
        // DestinationOf later turns into Discard.
        var replaced = board.BoardCardModels.Values.Any(other => other.SlotID == view.Model?.SlotID);
        return view.OrNull()
                ?.TransitionToModel(new(card, location, replaced) { AbilityComboSpeed = board.AbilityComboSpeed })
            ?? Task.CompletedTask;
    }

    Task PlayCard(BoardCardModel card)
    {
        var view = GetBoardCard(card.Uid).OrNull();
        // Noted before Spawn fills in the view. TurnAndMove uses it to set a new card's rotation
        // without a turn.
        card.JustSpawned = view is null;
        view ??= Spawn(card.Uid);
        view.SetActive(true);
        return view.TransitionToModel(card);
    }

    BoardCardViewModel Spawn(string uid)
    {
        // Lets go of the reference that RemoveBoardCard left. Overwriting it undisposed would keep
        // the old view out of the pool.
        cardReferences.GetValueOrDefault(uid)?.Dispose();
        cardReferences[uid] = CardPool.GetInstance(out var view);
        return spawnedCards[uid] = view;
    }

    void Prepare(BoardCardViewModel view)
    {
        view.OnCardFetched();
        view.SetCanvasCamera(worldCamera);
        view.FullCardVisibility?.Add("board", new() { ShowName = false }, priority: 1);
        view.SetActive(true);
    }

    void Release(string uid)
    {
        RemoveBoardCard(uid);
        if (cardReferences.Remove(uid, out var reference))
            reference.Dispose();
    }

    void SoundConflict(bool exists)
    {
        // The one-shot sound needs a change of state, while the music call below is made each
        // time.
        if (exists != conflictActive)
            (exists ? conflictStartAudio : conflictEndAudio)?.Post(this);
        conflictActive = exists;

        if (exists)
            audioService.StartMusicAndAmbience(AudioSection.ConflictActive);
        else
            audioService.StopMusicAndAmbience(AudioSection.ConflictActive);
    }

    /// <summary>
    /// Seven or more cards give the big sound, four to six the middle one and one to three the
    /// small one. Zero gives null, so nothing is posted.
    /// </summary>
    SoundEvent? RoundStartSound(int playerCards) =>
        playerCards switch
        {
            >= 7 => bigAmountOfCardsAudio,
            >= 4 => midAmountOfCardsAudio,
            >= 1 => smallAmountOfCardsAudio,
            _ => null,
        };
}
