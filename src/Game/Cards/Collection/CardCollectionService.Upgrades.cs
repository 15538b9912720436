/*
 * Upgrades cards by level and through chronicle upgrades, and prepares the models that show it.
 * UpgradeCard notes the card's state, sends the request and hands the answer to
 * PlayUpgradeCardAnim, which lets the animation choose when the answer is applied to the client.
 * Chronicle changes have no such animation: they call the server and then reload the inventory.
 * Requests go through Changes, and where a change can be recognised in the local collection, a
 * check for it goes along.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Cards;

public sealed partial class CardCollectionService
{
    (string InstanceId, int Level)? awaitsUpgrade;

    /// <summary>
    /// Remembers an instance together with its level at the time of setting, and gives it back only
    /// while that level still holds and the wallet can pay. Set at level 3, it reads as null once
    /// the card is at level 4, without having to be cleared.
    /// </summary>
    public string? CardUpgradeAvailable
    {
        get =>
            awaitsUpgrade is var (instanceId, level)
            && GetCardInstance(instanceId)?.UpgradeView is { } upgrade
            && upgrade.Level == level
            && upgrade.IsUpgradeable(walletService.Wallet.Current())
                ? instanceId
                : null;
        set => awaitsUpgrade = value is null ? null : (value, GetCardInstance(value).GetCardLevel());
    }

    public Task UpgradeCard(string cardInstanceId, OnUpgradeCompleted? upgradeAnimation)
    {
        var metric = new Metric(MetricType.UpgradeCard);
        metricsService.StartTimer(metric);

        // Read before the request is sent: the level is what the later check compares with, and
        // the card is the animation's starting point.
        var card = GetCardFromCardInstanceId(cardInstanceId);
        var shown = card?.CardInstance;
        var level = shown.GetCardLevel();
        var request = new UpgradeCardRequest(cardInstanceId, level, shown?.UpgradeView?.RequiredCurrencyCost);
        return Changes.Begin($"upgrade {cardInstanceId}", Upgrade);

        async Task Upgrade()
        {
            // Filled only when the server's answer to this call arrives; staying null tells the
            // code below that the upgrade was confirmed by other means.
            ServerResponse? envelope = null;
            await Changes.Send(
                async () => envelope = Responses.GetServerResponse(await Connection.Call("upgrade_card", request)),
                new(this, () => GetCardInstance(cardInstanceId).GetCardLevel() != level)
            );

            // Without the server's own answer, the card has been read again, and shows its new level.
            if (envelope is null)
            {
                // There is no answer to animate, so the timing is dropped, but the tutorial
                // condition is still met because the card has been upgraded.
                metricsService.CancelTimer(metric);
                ftueService.RegisterPotentialStageConditionPassed(Consts.FtuePassConditionTypes.CardUpgraded);
                return;
            }

            await PlayUpgradeCardAnim(
                envelope,
                envelope.AdditionalData?.ToObject<UpgradeCardResponse>(),
                metric,
                card,
                upgradeAnimation
            );
        }
    }

    public CardUpgradeNotificationScreenModel CreateCardUpgradeNotificationScreenModel(
        string cardInstanceId,
        IReadOnlyDictionary<string, int> wallet,
        CardXpGain? xpGain,
        Action? onClose,
        Action? onUpgradeCompleted,
        Action<OnUpgradeCompleted?>? onUpgrade
    )
    {
        var card =
            GetCardFromCardInstanceId(cardInstanceId)
            ?? throw new KeyNotFoundException($"Card instance {cardInstanceId} not found");
        // May be a different entry from the finished card. The comparisons of the two below are by
        // reference, and decide whether the experience gain and the upgrade button are shown.
        var shown = GetNewestEdition(card);
        var view = new CardCollectionFullscreenModel(
            shown,
            wallet,
            false,
            null,
            null,
            CardCollectionFullScreenMode.Upgrade,
            shown == card ? xpGain : null
        )
        {
            Show = true,
            OnCardUpgradeCompletePressed = onUpgradeCompleted,
        };
        view.FullscreenControlModel.OnClosePressed = onClose;
        view.UpgradeCardButtonModel?.OnUpgradePressed = onUpgrade;
        if (shown != card)
        {
            // The gain was the finished card's, and the new edition is only shown.
            var details = new CardDetailsModel(shown.CardData);
            view.UpgradeCardButtonModel?.ShowUpgradeButton = false;
            view.FullscreenControlModel.CardDetailsModel = details;
            view.FullscreenControlModel.CardUpgradeDetailsModel = details;
        }

        // Judged by the finished card, not by the edition shown. The parameter is removed in the
        // other case, so that an earlier card's id does not linger.
        if (card.CardInstance?.UpgradeView.IsUpgradeable(wallet) == true)
            ftueService.SetParameter(ICardXpService.UpgradableInFullscreenParameter, card.Id);
        else
            ftueService.RemoveParameter(ICardXpService.UpgradableInFullscreenParameter);
        return new() { CardCollectionFullscreenModel = view };
    }

    /// <summary>
    /// Shows the upgrade and makes sure the server's answer is processed exactly once, whether the
    /// animation applies it, ends without doing so, is cancelled or fails. A cancelled animation
    /// still counts as a completed upgrade for the metric and the tutorial; any other exception
    /// passes on to the caller after the answer has been processed.
    /// </summary>
    public async Task PlayUpgradeCardAnim(
        ServerResponse? serverResponse,
        UpgradeCardResponse? response,
        Metric metric,
        CardCollectionCardData? card,
        OnUpgradeCompleted? upgradeAnimation
    )
    {
        var dispatched = false;
        try
        {
            if (response is null || card is null)
            {
                // Nothing can be animated without both, but the finally block still processes the
                // answer on this way out.
                metricsService.CancelTimer(metric);
                return;
            }

            // The animation receives DispatchOnce, and can update the client at the moment that
            // suits what is on screen.
            if (upgradeAnimation is not null)
                await upgradeAnimation(DescribeUpgrade(card, response, DispatchOnce));
        }
        catch (OperationCanceledException)
        {
            GameLogger.Debug("The player has left the card whose upgrade was being shown");
        }
        finally
        {
            // The server has made the upgrade, whatever became of its animation.
            DispatchOnce();
        }

        metricsService.StopTimer(metric);
        ftueService.RegisterPotentialStageConditionPassed(Consts.FtuePassConditionTypes.CardUpgraded);

        void DispatchOnce()
        {
            if (dispatched)
                return;

            // Set before processing, so a nested call, or the one in the finally block after an
            // exception, does not process the answer again.
            dispatched = true;
            Responses.ProcessServerResponse(serverResponse);
        }
    }

    public async Task PurchaseChronicleUpgrade(string cardInstanceId, string chronicleUpgradeId)
    {
        // The check looks for the upgrade among those the local instance owns, which shows that
        // the purchase went through.
        await Changes.Make(
            $"chronicle upgrade {cardInstanceId} {chronicleUpgradeId}",
            () =>
                Connection.Call(
                    "purchase_chronicle_upgrade",
                    new ChronicleUpgradeRequest(cardInstanceId, chronicleUpgradeId)
                ),
            new(
                this,
                () =>
                    GetCardInstance(cardInstanceId)
                        ?.ChronicleUpgradeState?.OwnedUpgrades.ContainsKey(chronicleUpgradeId) == true
            )
        );
        // Brings the bought upgrade into the local collection; the account is refreshed after it.
        await UpdateCardInventory();
        await Connection.UpdateAccount().WarnOnFailure();
    }

    public async Task SelectChronicleUpgrades(string cardInstanceId, string[] chronicleUpgradeIds)
    {
        await Changes.Make(
            name: null,
            () =>
                Connection.Call(
                    "select_chronicle_upgrade",
                    new ChronicleUpgradeSelectRequest(cardInstanceId, chronicleUpgradeIds)
                )
        );
        // The new selection reaches the local collection through this reload, not by editing the
        // instance here.
        await UpdateCardInventory();
    }

    /// <summary>
    /// Describes the card before and after the upgrade. The end state is built by hand, because the
    /// server's answer may not be applied until the animation asks for it: a split shows a new copy
    /// on its new base, anything else the same card one level higher.
    /// </summary>
    static UpgradeAnimationParameters DescribeUpgrade(
        CardCollectionCardData card,
        UpgradeCardResponse response,
        Action applyServerResponse
    ) =>
        new()
        {
            StartCardModel = FullscreenModel(card.CardData, card.CardInstance),
            EndCardModel = FullscreenModel(
                card.CardData,
                response.NewSplit
                    ? SplitCopy(card.CardInstance, response.NewSplitBaseId)
                    : NextLevelCopy(card.CardInstance)
            ),
            SplitBaseId = response.NewSplit ? response.NewSplitBaseId : null,
            ApplyServerResponse = applyServerResponse,
        };

    static FullCardModel FullscreenModel(CardData card, CardInstanceView? instance) =>
        new(card, instance, chronicleUpgradeView: false, CardLocationType.Fullscreen) { DrawOverUI = true };

    /// <summary>
    /// Carries over only the variant and the base, so the old copy's level and upgrades are not
    /// shown on the new one. An empty base id falls back to the old base.
    /// </summary>
    static CardInstanceView SplitCopy(CardInstanceView? instance, string? newBaseId) =>
        new()
        {
            VariantId = instance?.VariantId,
            BaseId = string.IsNullOrEmpty(newBaseId) ? instance?.BaseId : newBaseId,
        };

    static CardInstanceView NextLevelCopy(CardInstanceView? instance)
    {
        // Works on a clone because the instance passed in is also the start model's: from level 3,
        // the start must stay at 3 while the end shows 4.
        var copy = instance?.Clone() ?? new();
        (copy.UpgradeView ??= CardUpgradeView.Default).Level++;
        return copy;
    }
}
