/*
 * Builds the reminder from the card instance id held in CardUpgradeAvailable, which
 * CardXpGainedScreenLocationLoader sets when its screen is closed on a card that can still be
 * upgraded. CreateModel reads the id at load and gives either one model or null, which makes the
 * base loader hide the screen. Both buttons clear the id, so a later load shows nothing until
 * another is stored.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Reminds the player, back in the hub, of a card that was left ready for its upgrade.</summary>
public sealed class CardUpgradeAvailableLocationLoader
    : BaseScreenLocationLoader<CardUpgradeAvailableScreenViewModel, CardUpgradeAvailableScreenModel>
{
    [Inject]
    ICardCollectionService cardCollectionService = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>The tutorial darkens the hub, and would leave the reminder out of reach.</summary>
    bool IsInTutorial => ftueService.GetFtueConfig().HasFtueStepsRemaining(ftueService.GetFtueProgress());

    /// <summary>
    /// The pattern needs at least one character, so a null id and an empty one both end in no
    /// model. The stream emits once and does not follow later changes of the id.
    /// </summary>
    protected override Task<IObservable<CardUpgradeAvailableScreenModel>?> CreateModel(
        Uri url,
        Parameters? parameters
    ) =>
        Task.FromResult(
            !IsInTutorial && cardCollectionService.CardUpgradeAvailable is [_, ..] instanceId
                ? Observable.Return(Reminder(instanceId))
                : null
        );

    CardUpgradeAvailableScreenModel Reminder(string instanceId) =>
        new()
        {
            CardName = serverLocalisationService.GetString(
                cardCollectionService.GetCardFromCardInstanceId(instanceId)?.CardData.Name
            ),
            OnClosePressed = () =>
            {
                cardCollectionService.CardUpgradeAvailable = null;
                viewModel?.SetActive(false);
            },
            OnToCollectionPressed = () =>
            {
                cardCollectionService.CardUpgradeAvailable = null;
                // The route uses the id captured when the model was built, so clearing the stored
                // one first does not affect it.
                NavigationService.PushState(Routes.CardInstance + instanceId);
            },
        };
}
