/*
 * Lists the challenges that await a claim, anew whenever the challenges change, and opens the
 * daily tasks for the one that is pressed. A challenge does not lead to its event directly, so the
 * press first searches the events for the one that holds it.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.DailyTasks.Controls;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The finished tasks that the hub lists, each of which leads to where its reward is claimed.</summary>
sealed class ClaimableTasks(
    IChallengeEventService challengeEventService,
    ICallToActionService callToActionService,
    INavigationService navigationService
)
{
    public CallToActionModel Badge => new() { Amount = callToActionService.SubscribeToCta(CallToActions.RoutineTasks) };

    public IObservable<DailyTasksWidgetContainerModel> Models =>
        challengeEventService.Challenges.Select(challenges => new DailyTasksWidgetContainerModel(
            challenges.Values.Where(challenge => challenge.AwaitsClaim),
            id =>
                NavigateToChallengeEventByChallengeId(id)
                    .Forget(exception =>
                        GameLogger.WarningFormat("Error finding challenge event for challenge {0}: {1}", id, exception)
                    )
        ));

    async Task NavigateToChallengeEventByChallengeId(string challengeId)
    {
        // One value is taken from each stream, so the search starts only when each event has
        // yielded once.
        var eventIds = await challengeEventService.ChallengeEventIds.FirstValue();
        var events = await Wait.All(eventIds.Select(id => challengeEventService.GetDailyTaskEvent(id).FirstValue()));
        var holder = events.FirstOrDefault(candidate =>
            candidate?.Challenges.Any(challenge => challenge.Id == challengeId) == true
        );
        // The parameter carries the id of the event, not of the challenge. If no event holds the
        // challenge it is null, and the route opens all the same.
        navigationService.Open(Routes.DailyTasks, new() { [NavigationParams.ChallengeId] = holder?.Id });
    }
}
