/*
 * Stages one card of a reward sequence. TransitionToModel clears the stage, brings the card in
 * while pictures load, plays an optional herald and the clan's timelines, then waits for a press
 * and moves the card out; a sole reward stops before the wait. The moves share one LatestRun, so a
 * press or a reset can cut the current one short. Presses come through the model's trigger into
 * NextRequest, which decides whether they also count as asking for the next card.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Gacha.Controls;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One card in a sequence of rewards.</summary>
public sealed class GachaCardRewardModel
{
    public GachaCardRewardModel() { }

    public GachaCardRewardModel(int index, SingleRewardData reward, bool soleReward, bool hasNextReward)
    {
        (Index, SoleReward, HasNextReward) = (index, soleReward, hasNextReward);
        GachaCard = new(reward);
        CardRarityTextModel = new(reward.Rarity);
        CardDetailsModel = new(reward.CardData);
    }

    public int Index { get; set; }
    public bool SoleReward { get; set; }
    public GachaCardModel? GachaCard { get; set; }
    public CardRarityTextModel? CardRarityTextModel { get; set; }

    /// <summary>Each event asks the stage to go on.</summary>
    public IObservable<Unit>? NextAnimationTrigger { get; set; }
    public CardDetailsModel? CardDetailsModel { get; set; }
    public bool HasNextReward { get; set; }

    /// <summary>How many cards of the same kind it is to top.</summary>
    public int Encore { get; init; }
}

/// <summary>The stage for a card reward: it brings the card in, reveals it, waits for the player and takes it away.</summary>
public sealed class GachaCardRewardViewModel
    : ViewModel<GachaCardRewardModel>,
        IAnimatedViewModel<GachaCardRewardModel?>
{
    public GachaCardViewModel rewardGachaCard = null!;
    public CardRarityTextViewModel? rarityTextViewModel;
    public CardDetailsViewModel? cardDetails;
    public SceneObject? cardGlow;
    public SceneObject? tapToGoNextIndicator;
    public SceneObject? nextButton;
    public Transform startTransform = null!;
    public Transform presentationTransform = null!;
    public Transform endTransform = null!;
    public EasingUtils.CurveParams showRewardCurve = new();
    public EasingUtils.CurveParams removeRewardCurve = new();
    public SoundEvent? cardUnlockStartAudio;
    public SoundEvent? cardMoveInAudio;

    /// <summary>Gives what leads up to a card's reveal, if anything does. The part after its last blocking marker plays along with it.</summary>
    public Func<GachaCardRewardModel, Timeline?>? herald;
    public TimelinePlayer? heraldTimeline;

    /// <summary>By clan: an object whose timeline plays by itself.</summary>
    public IdToTemplateMapping? timelineTemplateMapping;
    public Transform? timelineObjectRoot;
    public TimelinePlayer? genericElementsTimeline;

    readonly LatestRun move = new();
    readonly NextRequest next = new();

    [Inject]
    PicturesFirst pictures = null!;

    Component? timelineObject;

    public static IReadOnlyDictionary<string, GachaCardRewardModel> StaticTestData =>
        new Dictionary<string, GachaCardRewardModel> { ["Example"] = new() };

    /// <summary>No model, or the one already held, only clears the stage. A sole reward stays on it.</summary>
    public async Task TransitionToModel(GachaCardRewardModel? newModel)
    {
        // Runs even for a null or repeated model, and stops any move left over from an earlier
        // transition.
        ResetObjects();
        // Sending the same object again does not replay it: the card stays hidden and the
        // timelines are cleared.
        if (newModel is null || newModel == Model)
        {
            ClearTimelines();
            return;
        }

        // Stored before the first wait, so the comparison above already recognises this model
        // while its presentation is still running.
        StoreModel(newModel);
        // A press also cuts the current move short: during the entrance the card jumps to its
        // place, and during the removal to its end. An entrance press is too early to dismiss the
        // card, because WaitForInput has not yet begun.
        next.Follow(newModel.NextAnimationTrigger, CancelTasks);
        ClearTimelines();
        InitialiseViewModels(newModel);
        // The reveal starts only when the pictures have arrived and the card is in place.
        // WaitAsync leaves this wait if the stage is destroyed meanwhile.
        await Wait.All(pictures.Arrival(), BringIn(isFirst: newModel.Index == 0)).WaitAsync(DestroyToken);
        UpdateLayout(GachaPhase.PreReveal);
        await PlayHerald(newModel);
        await PlayTimelines(newModel.GachaCard?.CardModel?.Clan);
        // The timelines are not cleared here, so a sole card keeps its full presentation until the
        // next transition.
        if (newModel.SoleReward)
            return;

        ShowPrompts(true, newModel.HasNextReward);
        await WaitForInput();
        ShowPrompts(false, newModel.HasNextReward);
        // The herald may still be playing the part after its last blocking marker, so it is halted
        // before the card leaves.
        heraldTimeline?.Pause();
        UpdateLayout(GachaPhase.Removal);
        await AnimateToPosition(rewardGachaCard.Transform, presentationTransform, endTransform, removeRewardCurve);
        ClearTimelines();
    }

    public void UpdateLayout(GachaPhase phase)
    {
        // Only Removal hides the glow, rarity and details; every other phase shows them.
        var shown = phase != GachaPhase.Removal;
        cardGlow?.SetActive(shown);
        rarityTextViewModel?.SetActive(shown);
        cardDetails?.SetActive(shown);
    }

    public void ResetObjects()
    {
        // Hidden before it is moved, so the jump back to the start is not seen.
        rewardGachaCard.SetActive(false);
        CancelTasks();
        PlaceCardAt(startTransform);
        UpdateLayout(GachaPhase.Removal);
    }

    public void InitialiseViewModels(GachaCardRewardModel model)
    {
        rewardGachaCard.Model = model.GachaCard;
        rewardGachaCard.SetActive(true);
        rarityTextViewModel?.Model = model.CardRarityTextModel;
        cardDetails?.Model = model.CardDetailsModel;
    }

    /// <summary>A move that is cut short ends where it was going.</summary>
    public async Task AnimateToPosition(Transform moved, Transform start, Transform end, EasingUtils.CurveParams curve)
    {
        // Cancellation is suppressed because a cut-short move is normal, and the sequence has to
        // go on after it.
        await EasingUtils
            .Ease(curve, progress => moved.Position = Maths.Lerp(start.Position, end.Position, progress), move.Begin())
            .SuppressCancellation();
        // Suppression also swallows the case where the stage was destroyed, so that is checked
        // before the transform is touched again.
        DestroyToken.ThrowIfCancellationRequested();
        moved.Position = end.Position;
    }

    public void CancelTasks() => move.Cancel();

    public Task WaitForInput() => next.WaitForPress(DestroyToken);

    // Only a transition presents a card.
    protected override void OnModelChanged(GachaCardRewardModel model) { }

    protected override void OnDestroyed()
    {
        CancelTasks();
        next.Dispose();
    }

    /// <summary>
    /// The first card, Index 0, appears at its place with its own sound. Later ones slide in from
    /// startTransform.
    /// </summary>
    async Task BringIn(bool isFirst)
    {
        (isFirst ? cardUnlockStartAudio : cardMoveInAudio)?.Post(rewardGachaCard);
        if (isFirst)
            PlaceCardAt(presentationTransform);
        else
            await AnimateToPosition(rewardGachaCard.Transform, startTransform, presentationTransform, showRewardCurve);
    }

    async Task PlayHerald(GachaCardRewardModel card)
    {
        // No herald, or one that gives no timeline for this card, means no wait at all.
        if (herald?.Invoke(card) is not { } timeline)
            return;

        heraldTimeline?.Play(timeline);
        await GachaUtils.WaitForAllTimelinesFinished([heraldTimeline], DestroyToken);
    }

    async Task PlayTimelines(string? clan)
    {
        timelineObject = timelineTemplateMapping?.GetDataForId(clan)?.Instantiate(timelineObjectRoot);
        // The generic timeline plays only alongside a clan object. With no template for the clan,
        // the reveal goes straight on to the prompts.
        if (genericElementsTimeline is null || timelineObject is null)
            return;

        genericElementsTimeline.Play();
        await GachaUtils.WaitForAllTimelinesFinished(
            [genericElementsTimeline, timelineObject.GetComponent<TimelinePlayer>()],
            DestroyToken
        );
    }

    /// <summary>
    /// Called both before and after a presentation, so it must work when no clan object exists; the
    /// field is nulled to avoid destroying one twice.
    /// </summary>
    void ClearTimelines()
    {
        timelineObject?.SceneObject.Destroy();
        timelineObject = null;

        // Its lights would go on gathering for the next card.
        heraldTimeline?.ShowStart();
        heraldTimeline?.Stop();
        genericElementsTimeline?.ShowStart();
    }

    void ShowPrompts(bool show, bool hasNextReward)
    {
        // The last of several cards still waits for a tap, so the indicator shows for it too,
        // while the next button needs a card to follow.
        tapToGoNextIndicator.DoTweenSetActive(show).Forget();
        if (hasNextReward)
            nextButton.DoTweenSetActive(show).Forget();
    }

    /// <summary>
    /// Sets the rotation as well, which AnimateToPosition leaves as it is.
    /// </summary>
    void PlaceCardAt(Transform anchor) =>
        rewardGachaCard.Transform.SetPositionAndRotation(anchor.Position, anchor.Rotation);
}
