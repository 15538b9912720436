/*
 * Shows rewards that arrive as navigation parameters as one row of tiles, followed by a tile for
 * each card that gained experience. CreateModel stores the command id and the way out, and
 * AfterLoad lets that way out follow the tutorial's routes. Continuing, opening a card and losing
 * focus all go through FinishSequence, where the stored id also serves as the mark that the end is
 * still to be reported.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Loaders.Errors;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the screen that sums up granted rewards in one line. Whichever way it is left, it ends their sequence once.</summary>
public sealed class BundleRewardsScreenLocationLoader
    : BaseScreenLocationLoader<BundleRewardsScreenViewModel, BundleRewardsScreenModel>
{
    [Inject]
    IAwardedBundleService awardedBundleService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    ICardCollectionService cardCollectionService = null!;

    /// <summary>Empty for rewards that no command of the server's announced, and null once their sequence is over.</summary>
    string? uiCommandId;
    /// <summary>
    /// Set once the rewards have been read and cleared by OnContinue, so a second press does not
    /// navigate again.
    /// </summary>
    RewardScreenExit? exit;

    public override void OnFocusLost() => FinishSequence();

    protected override Task<IObservable<BundleRewardsScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        // Without rewards there is nothing to show, so the error is logged, the player goes back
        // and no model is returned.
        if (
            parameters?.GetParam<IReadOnlyList<SingleRewardData>>(Consts.NavigationParams.BundleRewards)
            is not { } rewards
        )
        {
            GameLogger.Exception(new InvalidParamsClientException(Consts.NavigationParams.BundleRewards, this));
            NavigationService.Back();
            return Task.FromResult<IObservable<BundleRewardsScreenModel>?>(null);
        }

        // The fallback must not be null, because FinishSequence takes null for a sequence that is
        // already over and would report nothing.
        uiCommandId = parameters.GetParam<string>(Consts.NavigationParams.UICommandId) ?? "";
        exit = new(NavigationService, parameters);
        var xpChanges = parameters.GetParam<IReadOnlyDictionary<string, CardXpGain>>(Consts.NavigationParams.XpChanges);
        // The rarest card that can be viewed, or the first of several equally rare ones. With none
        // it is null, and GotoCard then does nothing.
        var bestCard = rewards.Where(reward => reward.CanView).MaxBy(reward => reward.Rarity);
        return Task.FromResult<IObservable<BundleRewardsScreenModel>?>(
            Observable.Return(
                new BundleRewardsScreenModel(rewards)
                {
                    Tiles = new([.. rewards.Select(Tile), .. xpChanges?.Select(ExperienceTile) ?? []]),
                    OnContinuePressed = OnContinue,
                    OnViewPressed = () => GotoCard(bestCard?.Id),
                }
            )
        );
    }

    protected override Task AfterLoad(Parameters? parameters)
    {
        NavigationService.ForgetCurrent();
        // A route forced by the tutorial while the screen is open takes precedence over the return
        // URL when Leave is called.
        exit?.Follow(ftueService).AddTo(this);
        return Task.CompletedTask;
    }

    RewardVisualModel Tile(SingleRewardData reward) =>
        new(reward) { OnClick = reward.CanView ? () => GotoCard(reward.Id) : null };

    RewardVisualModel ExperienceTile(KeyValuePair<string, CardXpGain> change)
    {
        const AssetType kind = AssetType.SpecificCardExperience;
        // The tile shows the gain and not the total: from 120 to 170 XP it shows 50.
        var (id, gain) = (change.Key, change.Value.NextXp - change.Value.InitialXp);
        // A card that is not found still gets a tile with its amount, only without the card's own
        // model.
        var card = cardCollectionService.GetCardFromCardInstanceId(id);
        return new()
        {
            AssetModel = new(card?.Id, kind)
            {
                CardBaseControllerModel = card is null ? null : new(card.CardData, card.CardInstance),
            },
            RewardVisualAmountModel = new(card?.Id, kind, gain, multiplier: 1),
        };
    }

    void OnContinue()
    {
        // The end is reported before navigation starts. The loss of focus that follows then finds
        // the id cleared and reports nothing more.
        FinishSequence();
        exit?.Leave();
        exit = null;
    }

    void GotoCard(string? cardId)
    {
        // Returning before FinishSequence keeps the sequence open when there is no card to go to.
        if (string.IsNullOrEmpty(cardId))
            return;

        FinishSequence();
        NavigationService.PushState(Routes.Card + cardId);
    }

    void FinishSequence()
    {
        if (uiCommandId is not null)
            awardedBundleService.RewardSequenceFinished(uiCommandId);
        uiCommandId = null;
    }
}
