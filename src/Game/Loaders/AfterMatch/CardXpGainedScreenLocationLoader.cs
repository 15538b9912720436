/*
 * Runs the screen for one card's experience after a match. CreateModel reads the parameters into
 * fields and returns a stream that joins the card, the wallet and the upgrader's HasUpgraded;
 * OnLoaded then blocks the back key. The player goes out through Leave, or through
 * ShowCollectionLevel once an upgrade completes, and both finish the reward sequence and free the
 * key. The upgrade itself is run by CardUpgrader, whose IsBusy keeps Leave from acting in the
 * meantime.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Shows the card that gained experience, lets the player upgrade it, and leads back to the hub.</summary>
public sealed class CardXpGainedScreenLocationLoader
    : BaseScreenLocationLoader<CardUpgradeNotificationScreenViewModel, CardUpgradeNotificationScreenModel>
{
    public CardCollectionFullscreenViewModel? cardCollectionFullscreen;

    /// <summary>The upgrade view's way out, which is shut while an upgrade runs.</summary>
    public Button? closeButton;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IAwardedBundleService awardedBundleService = null!;

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    ISeasonService seasonService = null!;

    [Inject]
    IAudioService audioService = null!;

    [Inject]
    ICollectionLevelService collectionLevelService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IFtueService ftueService = null!;

    CardUpgrader upgrader = null!;
    string? commandId;
    string? returnUrl;
    /// <summary>
    /// Set by Leave so that a second press does not navigate twice, and reset by CreateModel for
    /// the next load.
    /// </summary>
    bool hasLeft;

    public override void OnLoaded(Uri url, Parameters? parameters)
    {
        // Leave may already have run inside CreateModel, when the card was not found. Blocking the
        // key then would undo its release.
        BlockBackKey(!hasLeft);
        base.OnLoaded(url, parameters);

        // Until now, the loading screen hid it.
        cardCollectionFullscreen?.upgradeCardButton?.FillUp();
    }

    /// <summary>The key closes what lies over this screen.</summary>
    public override void OnFocusLost() => BlockBackKey(false);

    protected override async Task<IObservable<CardUpgradeNotificationScreenModel>?> CreateModel(
        Uri url,
        Parameters? parameters
    )
    {
        audioService.StartMusicAndAmbience(AudioSection.Home);
        hasLeft = false;
        commandId = parameters?.GetParam<string>(NavigationParams.UICommandId);
        returnUrl = parameters?.GetParam<string>(NavigationParams.ReturnURL);
        var changes = parameters?.GetParam<IReadOnlyDictionary<string, CardXpGain>>(NavigationParams.XpChanges);
        if (changes is null)
            GameLogger.Error("Card xp changes were missing");

        // A match in which no card was played earns no experience, but its rank is still to be seen.
        if (changes is not { Count: > 0 })
            return Observable.Return(NoUpgrades());

        // One entry is shown, whichever the dictionary yields first. The check above ensures that
        // there is one.
        var (instanceId, gain) = changes.First();
        // Awaited before the lookup, so that the check and the stream below work on the refreshed
        // inventory.
        await cardCollectionService.UpdateCardInventory();
        if (cardCollectionService.GetCardInstance(instanceId) is null)
        {
            GameLogger.Error($"Card instance {instanceId} not found");
            Leave();
            return null;
        }

        // The first model comes once all three sources have a value, and a new one follows each
        // change, so the upgrade's cost is weighed against the current wallet.
        return cardCollectionService
            .GetCardInstanceObservable(instanceId)
            .WhereNotNull()
            .CombineLatest(
                walletService.Wallet,
                upgrader.HasUpgraded,
                (instance, wallet, hasUpgraded) => UpgradeView(instanceId, instance, wallet, gain, hasUpgraded)
            );
    }

    /// <summary>
    /// The base calls this only after a first model was bound. When CreateModel has left and
    /// returned null, the location is therefore not forgotten on top of that navigation.
    /// </summary>
    protected override Task AfterLoad(Parameters? parameters)
    {
        metricsService.StopTimer(parameters?.GetParam<Metric>(NavigationParams.Metric));
        NavigationService.ForgetCurrent();
        return Task.CompletedTask;
    }

    protected override void OnDestroyed()
    {
        BlockBackKey(false);
        audioService.StopResultMusic();
        ftueService.RemoveParameter(ICardXpService.UpgradableInFullscreenParameter);
    }

    /// <summary>
    /// The upgrader receives the two view fields as they are at injection, so they must be set by
    /// then. It has injected members of its own, which the container fills here, and it is disposed
    /// with this component.
    /// </summary>
    [Inject]
    void Initialise(Container container) =>
        upgrader = container.Inject(new CardUpgrader(cardCollectionFullscreen, closeButton)).AddTo(this);

    CardUpgradeNotificationScreenModel NoUpgrades() =>
        new()
        {
            NoUpgrades = true,
            CardCollectionFullscreenModel = new()
            {
                Show = true,
                FullscreenControlModel = new() { AutoClose = false, OnClosePressed = Leave },
            },
        };

    /// <summary>
    /// Called for each emission, so the callbacks hold the card and wallet of the model they belong
    /// to. After an upgrade the gain is passed as null, and the model no longer carries the
    /// experience that led up to it.
    /// </summary>
    CardUpgradeNotificationScreenModel UpgradeView(
        string instanceId,
        CardInstanceView instance,
        IReadOnlyDictionary<string, int> wallet,
        CardXpGain gain,
        bool hasUpgraded
    )
    {
        var model = cardCollectionService.CreateCardUpgradeNotificationScreenModel(
            instanceId,
            wallet,
            hasUpgraded ? null : gain,
            onClose: Close,
            onUpgradeCompleted: ShowCollectionLevel,
            onUpgrade: animation =>
                upgrader.Upgrade(instanceId, instance.UpgradeView, animation, onStarted: FinishSequence)
        );
        model.CardCollectionFullscreenModel.HasUpgradedCard = hasUpgraded;
        return model;

        void Close()
        {
            // NewlyUpgradeable describes the match and stays true after an upgrade, so the card's
            // present state is tested too. A card that was upgradeable before this match leaves no
            // reminder.
            if (gain.NewlyUpgradeable && instance.UpgradeView.IsUpgradeable(wallet))
                cardCollectionService.CardUpgradeAvailable = instanceId;
            Leave();
        }
    }

    /// <summary>
    /// Hands returnUrl to the collection level service instead of following it, and does not look
    /// for ranked rewards as Leave does.
    /// </summary>
    void ShowCollectionLevel()
    {
        FinishSequence();
        BlockBackKey(false);
        collectionLevelService.ShowCollectionLevelIncrease(returnUrl, returnParams: null);
    }

    void FinishSequence() => awardedBundleService.RewardSequenceFinished(commandId);

    void BlockBackKey(bool blocked) => sceneNavigator.DisableBackButton(BackButtonDisableReason.GachaRewards, blocked);

    /// <summary>
    /// Waiting ranked rewards come first and take returnUrl along for their own way back. Otherwise
    /// a given returnUrl is opened, and a null or empty one means going back.
    /// </summary>
    void Leave()
    {
        if (hasLeft || upgrader.IsBusy)
            return;

        hasLeft = true;
        FinishSequence();
        BlockBackKey(false);
        if (NavigationService.TryOpenRankedRewards(rankedService, seasonService, returnUrl))
            return;

        if (string.IsNullOrEmpty(returnUrl))
            NavigationService.Back();
        else
            NavigationService.PushState(returnUrl);
    }
}
