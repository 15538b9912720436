/*
 * Plays a queue of rewards and card experience gains, one stage at a time, and then lets the
 * player close the screen. TransitionToModel locks the close buttons, runs PlayRewardSequence
 * under a fresh token, stores the model and unlocks them. The sequence opens the pack if there is
 * one, then sends each entry to the card, asset or upgrade view. Skipping cancels the token, and
 * the same transition then finishes early. OnModelChanged only prepares those views and plays no
 * sequence.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Gacha.Controls;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>One step of a reveal: a reward, or else a card instance's gain in experience.</summary>
public readonly record struct GachaReward(
    SingleRewardData? RewardData,
    KeyValuePair<string, CardXpGain> CardXpGain = default
)
{
    /// <summary>
    /// False for an experience gain, whose RewardData is null.
    /// </summary>
    public bool IsAvatar => RewardData?.CosmeticType == CosmeticType.Avatar;
}

/// <summary>The rewards to reveal, followed by the cards that gained experience.</summary>
public sealed class GachaRewardsScreenModel(
    IEnumerable<SingleRewardData>? rewards = null,
    IReadOnlyDictionary<string, CardXpGain>? xpChanges = null
)
{
    /// <summary>
    /// Caps EncoreOf: if the epics stand at indexes 0, 2, 3 and 4, they get 0, 1, 2 and 2.
    /// </summary>
    const int MostEncores = 2;

    /// <summary>
    /// Rewards come first and experience gains last, in the order given. A null RewardData marks a
    /// gain, which is how the sequence tells the two apart.
    /// </summary>
    public List<GachaReward> GachaRewards { get; } =
    [
        .. rewards?.Select(reward => new GachaReward(reward)) ?? [],
        .. xpChanges?.Select(change => new GachaReward(null, change)) ?? [],
    ];

    /// <summary>The pack that they come out of, if any.</summary>
    public string? OpenedPack { get; set; }

    /// <summary>They come unasked, because the player had left them in their tasks.</summary>
    public bool WasUnclaimed { get; set; }
    public Action? OnClosePressed { get; set; }

    /// <summary>Tells whether a summary follows a reveal that was skipped.</summary>
    public Func<bool>? OnSkipped { get; set; }

    /// <summary>The models of one upgrade step, given what to call when the player is done with it.</summary>
    public Func<
        KeyValuePair<string, CardXpGain>,
        Action,
        IObservable<CardUpgradeNotificationScreenModel>
    >? CreateXPModel { get; set; }

    /// <summary>How many epic or legendary cards as rare as this one come before it, which it is to top.</summary>
    public int EncoreOf(int index) =>
        GachaRewards[index].RewardData?.Rarity is > CardRarity.Rare and var rarity
            ? Math.Min(GachaRewards.Take(index).Count(entry => entry.RewardData?.Rarity == rarity), MostEncores)
            : 0;
}

/// <summary>
/// Reveals rewards one after another; a full set of avatars comes all at once. Only a transition plays them; for a model
/// that is set, the stage is prepared.
/// </summary>
public sealed class GachaRewardsScreenViewModel
    : ViewModel<GachaRewardsScreenModel>,
        IAnimatedViewModel<GachaRewardsScreenModel?>
{
    const int AvatarSetSize = 8;

    public PackOpeningViewModel packOpening = null!;
    public GachaCardRewardViewModel cardRewardViewModel = null!;
    public FullscreenControlViewModel fullScreenControlViewModel = null!;
    public AssetRevealViewModel assetRevealViewModel = null!;
    public CardUpgradeNotificationScreenViewModel cardUpgradeNotificationScreenViewModel = null!;
    public Button continueButton = null!;
    public List<Button> closeButtons = [];
    public List<SceneObject> closeButtonContainers = [];
    public Button? skipButton;
    public SceneObject? unclaimedNote;
    public LocaliseText? tapToContinueText;
    public LocalisedString? tapToContinueLocString;

    readonly LatestRun sequence = new();
    readonly SerialDisposable cardXpDisposable = new();
    /// <summary>
    /// The model of the latest transition. A cancelled run compares it with its own model, to tell
    /// a skip from a newer transition that has taken over.
    /// </summary>
    GachaRewardsScreenModel? revealing;
    bool canClose;
    bool skipped;

    public static IReadOnlyDictionary<string, GachaRewardsScreenModel> StaticTestData =>
        new Dictionary<string, GachaRewardsScreenModel> { ["Example"] = new() };

    public bool CanSkip { get; private set; } = true;

    /// <summary>
    /// Without a rotator this never fires, so merging it leaves the buttons working alone.
    /// </summary>
    IObservable<Unit> AssetClicks => fullScreenControlViewModel.DragRotator?.OnClick ?? Observable.Never<Unit>();

    public async Task TransitionToModel(GachaRewardsScreenModel? newModel)
    {
        if (newModel is null || newModel == Model)
            return;

        // These are set before SetClosable, which reads CanSkip to decide on the skip button. A
        // single entry offers no skip, as there is nothing after it.
        revealing = newModel;
        (CanSkip, skipped) = (newModel.GachaRewards.Count > 1, false);
        SetClosable(false);
        tapToContinueText?.Set(tapToContinueLocString);
        tapToContinueText?.SetActive(newModel.GachaRewards.Exists(entry => entry.IsAvatar));
        unclaimedNote?.SetActive(newModel.WasUnclaimed);
        try
        {
            // A cancelled run goes on to the lines below only if its model is still the latest.
            // After destruction the filter lets the exception through, so nothing more is touched.
            await PlayRewardSequence(newModel, sequence.Begin());
        }
        catch (OperationCanceledException) when (!IsDestroyed)
        {
            // What was skipped stays in sight until its summary takes its place.
            if (revealing != newModel)
                return;
        }

        // Stored before closing is allowed, because the close buttons call OnClosePressed on the
        // stored Model.
        StoreModel(newModel);
        // After a skip, OnSkipped returning true keeps the screen locked, since a summary will
        // replace it. A reveal that ran to its end does not ask.
        if (!skipped || newModel.OnSkipped?.Invoke() != true)
            SetClosable(true);
    }

    public void CancelTasks() => sequence.Cancel();

    protected override void OnStart()
    {
        // A tap on the asset also moves the reveal along, so canClose keeps the same tap from
        // closing the screen before the end.
        closeButtons
            .Select(button => button.Clicked)
            .Merge()
            .Merge(AssetClicks)
            .Where(_ => canClose)
            .Subscribe(_ => Model?.OnClosePressed?.Invoke())
            .AddTo(this);
        skipButton?.Clicked.Where(_ => CanSkip).Subscribe(_ => Skip()).AddTo(this);
    }

    protected override void OnModelChanged(GachaRewardsScreenModel model)
    {
        var rewards = model.GachaRewards;
        assetRevealViewModel.Model = Together(model);
        // Only the first entry is prepared. An experience gain is shown at once if no pack comes
        // before it, and its onDone is empty because no sequence is waiting.
        if (rewards is [{ RewardData: { RewardType: RewardType.Card } first }, ..])
            cardRewardViewModel.InitialiseViewModels(new(0, first, rewards.Count == 1, rewards.Count > 1));
        else if (rewards is [{ RewardData: null, CardXpGain: var grown }, ..] && model.OpenedPack is null)
            ShowUpgrade(
                model,
                grown,
                onDone: () => { },
                upgrade => cardUpgradeNotificationScreenViewModel.Model = upgrade
            );
        // The pack is presented with the highest rarity inside it; entries without reward data
        // count as common.
        if (model.OpenedPack is { } pack)
            packOpening.Present(pack, rewards.Max(entry => entry.RewardData?.Rarity ?? CardRarity.Common));
    }

    protected override void OnDestroyed()
    {
        cardXpDisposable.Dispose();
        CancelTasks();
    }

    void Skip()
    {
        (CanSkip, skipped) = (false, true);
        // The flags are set first, because the cancelled transition may resume during this call
        // and reads skipped.
        CancelTasks();
    }

    void SetClosable(bool closable)
    {
        canClose = closable;
        // Continue and close are opposites: one moves the reveal on, the other ends it.
        continueButton.SetActive(!closable);
        skipButton?.SetActive(!closable && CanSkip);
        closeButtonContainers.SetAllActive(closable);
    }

    async Task PlayRewardSequence(GachaRewardsScreenModel model, CancellationToken token)
    {
        var entries = model.GachaRewards;
        // Clears the card view of an earlier reveal before anything new is shown.
        await cardRewardViewModel.TransitionToModel(null).WaitAsync(token);
        if (model.OpenedPack is not null)
            await packOpening.Open(continueButton.Clicked, token);

        // Exactly eight avatars come as one set of tiles. Seven, or eight entries with one card
        // among them, are revealed one by one.
        if (entries.Count == AvatarSetSize && entries.TrueForAll(entry => entry.IsAvatar))
        {
            await RevealAsset(Together(model)).WaitAsync(token);
            return;
        }

        foreach (var (index, entry) in entries.Index())
        {
            var hasNext = index < entries.Count - 1;
            // Drops the previous upgrade's subscription, so that its models no longer reach the
            // view during this step.
            cardXpDisposable.Disposable = null;
            var step = entry.RewardData switch
            {
                null => OfferUpgrade(model, entry.CardXpGain, hasNext, token),
                { RewardType: RewardType.Card } card => RevealCard(
                    new(index, card, soleReward: entries.Count == 1, hasNext) { Encore = model.EncoreOf(index) }
                ),
                var asset => RevealAsset(new(asset, hasNext)),
            };
            // Cancelling ends the wait, not the view's own animation, which may still be running.
            await step.WaitAsync(token);
        }
    }

    /// <summary>Every reward as a tile.</summary>
    static AssetRevealModel Together(GachaRewardsScreenModel model) =>
        new([
            .. model
                .GachaRewards.Where(entry => entry.RewardData is not null)
                .Select(entry => new RewardVisualModel(entry.RewardData)),
        ]);

    Task RevealCard(GachaCardRewardModel card)
    {
        ShowOnly(cardRewardViewModel);
        card.NextAnimationTrigger = continueButton.Clicked;
        return cardRewardViewModel.TransitionToModel(card);
    }

    Task RevealAsset(AssetRevealModel asset)
    {
        // The control gets its model before AssetClicks is read below, so the trigger uses the
        // rotator present at that point.
        fullScreenControlViewModel.Model = new() { AutoClose = false };
        ShowOnly(assetRevealViewModel);
        asset.NextAnimationTrigger = continueButton.Clicked.Merge(AssetClicks);
        return assetRevealViewModel.TransitionToModel(asset);
    }

    /// <summary>The last card is not waited for: it stays on show, and its buttons close the screen.</summary>
    async Task OfferUpgrade(
        GachaRewardsScreenModel model,
        KeyValuePair<string, CardXpGain> change,
        bool hasNext,
        CancellationToken token
    )
    {
        // Both are changed by the callbacks below. If no upgrade model arrives during the call,
        // arrival stays completed and the wait for it ends at once.
        var (completed, arrival) = (false, Task.CompletedTask);
        ShowUpgrade(
            model,
            change,
            onDone: () => completed = true,
            upgrade => (arrival = cardUpgradeNotificationScreenViewModel.TransitionToModel(upgrade)).Forget()
        );

        // What was shown before stays in sight until the upgrade view has come over it.
        await arrival.WaitAsync(token);
        ShowOnly(cardUpgradeNotificationScreenViewModel);
        assetRevealViewModel.Model = new();
        // Holds the sequence until the model's creator calls onDone.
        if (hasNext)
            await Wait.Until(() => completed, token);
    }

    void ShowUpgrade(
        GachaRewardsScreenModel model,
        KeyValuePair<string, CardXpGain> change,
        Action onDone,
        Action<CardUpgradeNotificationScreenModel> show
    )
    {
        // Activated before subscribing, so that a model delivered at once finds the view active.
        // The other stages are left alone here; OfferUpgrade hides them later.
        cardUpgradeNotificationScreenViewModel.SetActive(true);
        cardXpDisposable.Disposable = model.CreateXPModel?.Invoke(change, onDone).Subscribe(show);
    }

    void ShowOnly(Component stage)
    {
        cardRewardViewModel.SetActive(stage == cardRewardViewModel);
        assetRevealViewModel.SetActive(stage == assetRevealViewModel);
        // The fullscreen control belongs to the asset stage and comes and goes with it.
        fullScreenControlViewModel.Show(stage == assetRevealViewModel);
        cardUpgradeNotificationScreenViewModel.SetActive(stage == cardUpgradeNotificationScreenViewModel);
    }
}
