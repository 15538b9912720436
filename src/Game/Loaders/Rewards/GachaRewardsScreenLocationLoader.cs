/*
 * Runs the reveal of granted rewards, from the navigation parameters to one way out. CreateModel
 * stores the sequence and gives a first model, then AfterLoad starts Reveal, which waits until the
 * scene is uncovered and fires the signal for the second. Close and SumUp both clear exit before
 * they navigate, so only the first of them takes effect. The back button is blocked meanwhile, and
 * the awarded bundle service learns whether the sequence was finished or interrupted.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the screen that reveals what was just granted, one reward after another.</summary>
public sealed class GachaRewardsScreenLocationLoader
    : BaseScreenLocationLoader<GachaRewardsScreenViewModel, GachaRewardsScreenModel>
{
    public CardCollectionFullscreenViewModel? cardCollectionFullscreen;

    /// <summary>The upgrade view's way out, which is shut while an upgrade runs.</summary>
    public Button? closeButton;

    /// <summary>
    /// A subject does not keep values for later subscribers, so Reveal may fire it only once the
    /// model stream is being listened to.
    /// </summary>
    readonly Subject<Unit> opened = new();

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IAwardedBundleService awardedBundleService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    IRateGameService rateGameService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    CardUpgrader upgrader = null!;
    string? commandId;
    IReadOnlyList<SingleRewardData> rewards = [];
    /// <summary>
    /// Doubles as the mark of an open sequence: whoever clears it takes over the leaving, and null
    /// makes Close and SumUp do nothing.
    /// </summary>
    RewardScreenExit? exit;

    public override void OnFocusLost() => BlockBackKey(false);

    protected override Task<IObservable<GachaRewardsScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // Throws before the back button is blocked, so a failed load does not block it.
        if (
            parameters?.GetParam<IReadOnlyList<SingleRewardData>>(Consts.NavigationParams.BundleRewards)
            is not { } granted
        )
            throw new InvalidParamsClientException(Consts.NavigationParams.BundleRewards, this);

        // Back from the offer of currency, the sequence goes on from where it stood.
        BlockBackKey(true);
        // Compares references, so only the very same list resumes with the model already shown and
        // leaves exit and commandId as they were. A different list with equal contents starts a
        // new sequence.
        if (granted == rewards && viewModel?.Model is { } shown)
            return Task.FromResult<IObservable<GachaRewardsScreenModel>?>(Observable.Return(shown));

        var xpChanges = parameters.GetParam<IReadOnlyDictionary<string, CardXpGain>>(Consts.NavigationParams.XpChanges);
        (rewards, exit) = (granted, new(NavigationService, parameters));
        commandId = parameters.GetParam<string>(Consts.NavigationParams.UICommandId);
        var openedPack = parameters.GetParam<string>(Consts.NavigationParams.OpenedPack);

        // The first model is only stored. The second starts the reveal.
        return Task.FromResult<IObservable<GachaRewardsScreenModel>?>(
            opened
                .StartWith(Unit.Default)
                .Select(_ => new GachaRewardsScreenModel(rewards, xpChanges)
                {
                    OpenedPack = openedPack,
                    WasUnclaimed = parameters.GetParam<bool>(Consts.NavigationParams.WasUnclaimed),
                    OnClosePressed = Close,
                    OnSkipped = () => SumUp(parameters),
                    CreateXPModel = CreateXPModel,
                })
        );
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        if (FirstLoad)
            Reveal().Forget();
        // One trigger is registered for each granted card, and rewards that are not cards are left
        // out.
        rateGameService.RegisterRateGameTriggers([
            .. rewards
                .Where(reward => reward.CardData is not null)
                .Select(reward => new GrantedCardData(reward.Rarity)),
        ]);
        NavigationService.ForgetCurrent();
        exit?.Follow(ftueService).AddTo(this);
        return Task.CompletedTask;
    }

    /// <summary>
    /// An exit that is still set means that neither Close nor SumUp has run, so the sequence was
    /// cut short.
    /// </summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        BlockBackKey(false);

        // One that failed to load would only fail again.
        if (exit is not null && !FirstLoad)
            awardedBundleService.RewardSequenceInterrupted(commandId);
    }

    /// <summary>
    /// Both public fields must be set before injection, because the upgrader receives their values
    /// at this moment. It is disposed of together with this loader.
    /// </summary>
    [Inject]
    void Initialise(Container container) =>
        upgrader = container.Inject(new CardUpgrader(cardCollectionFullscreen, closeButton)).AddTo(this);

    async Task Reveal()
    {
        // The load must be over before the second model comes. The previous screen stays in sight until then, and no longer:
        // an empty stage would follow it.
        await Wait.NextFrame(DestroyToken);
        // If the loader is destroyed during a wait, the token ends the method and the reveal does
        // not start.
        await Wait.While(() => sceneNavigator.IsCovered, DestroyToken);
        opened.OnNext(Unit.Default);
        // Not awaited, so a failed account update is only logged and does not disturb the reveal.
        nakamaConnection.UpdateAccount().Forget(GameLogger.Exception);
    }

    /// <summary>
    /// Gives a new model whenever the card or the wallet changes, so the upgrade is offered against
    /// current figures. Starting an upgrade already reports the sequence as finished.
    /// </summary>
    IObservable<CardUpgradeNotificationScreenModel> CreateXPModel(
        KeyValuePair<string, CardXpGain> change,
        Action done
    ) =>
        cardCollectionService
            .GetCardInstanceObservable(change.Key)
            .WhereNotNull()
            .CombineLatest(
                walletService.Wallet,
                (instance, wallet) =>
                    cardCollectionService.CreateCardUpgradeNotificationScreenModel(
                        change.Key,
                        wallet,
                        change.Value,
                        onClose: done,
                        onUpgradeCompleted: done,
                        onUpgrade: animation =>
                            upgrader.Upgrade(change.Key, instance.UpgradeView, animation, onStarted: FinishSequence)
                    )
            );

    /// <summary>What was skipped is told in one line, by a screen that takes over the sequence and its way back.</summary>
    bool SumUp(Parameters sequence)
    {
        // Returns false to refuse the skip while an upgrade runs, after one was made, or once the
        // sequence has been left.
        if (exit is null || upgrader.IsBusy || upgrader.HasUpgraded.Value)
            return false;

        // Cleared without calling FinishSequence, because the next screen gets the same
        // parameters, command id included, and reports the end itself. Were exit kept, OnDestroyed
        // could report an interruption as well.
        exit = null;
        NavigationService.PushState(Routes.BundleRewards, sequence);
        return true;
    }

    void Close()
    {
        if (exit is not { } way || upgrader.IsBusy)
            return;

        exit = null;
        BlockBackKey(false);
        // After an upgrade the collection level is shown first and receives the return URL.
        // FinishSequence is not called here because the upgrade called it when it started.
        if (upgrader.HasUpgraded.Value)
        {
            collectionLevelService.ShowCollectionLevelIncrease(way.ReturnUrl, returnParams: null);
            return;
        }

        way.Leave();
        FinishSequence();
    }

    void FinishSequence() => awardedBundleService.RewardSequenceFinished(commandId);

    /// <summary>
    /// Close, loss of focus and destruction all lift the block, so it does not depend on one
    /// particular way out.
    /// </summary>
    void BlockBackKey(bool blocked) => sceneNavigator.DisableBackButton(BackButtonDisableReason.GachaRewards, blocked);
}
