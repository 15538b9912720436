/*
 * Opens and closes the full-screen view of an inspected card, and presents queued first-sight
 * cards one by one. ShowFullscreenCard subscribes to the game models so that the open card follows
 * the match, and HideFullscreenCard ends that subscription. Both publish the change through
 * showingFullscreenCard and queue a displayed state. A first-sight card closes any inspected card
 * before it appears.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

// Cards shown over the whole screen: one that the player inspects, and one that is seen for the first time.
public sealed partial class MatchLocationLoader
{
    [Inject]
    INeverBeforeSeenService neverBeforeSeenService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    readonly BehaviorSubject<bool> showingFullscreenCard = new(false);
    /// <summary>
    /// Holds the subscription of the open card only: assigning another disposes the one before, so
    /// two cards cannot update the view in turn.
    /// </summary>
    readonly SerialDisposable detailCardUpdates = new();
    readonly Queue<string> neverBeforeSeenQueue = new();

    StateObservables StateObservables =>
        new() { ShowingFullscreenCard = showingFullscreenCard, InspectedCards = stages.InspectedCards };

    void ShowFullscreenCard(CharacterRef card)
    {
        // A request to open is dropped, not postponed, while the view is missing or still
        // animating.
        if (detailCardScreen is not { Animating: false } view)
            return;

        stages.CheckCardInspection(stages.FirstOpen(currentState), card, opened: true);
        SetShowingFullscreenCard(true);
        // Every game model that arrives rebuilds the card's details, after a frame's debounce so
        // that a burst of models leads to one transition.
        detailCardUpdates.Disposable = currentModel
            .WhereNotNull()
            .DebounceFrames(1)
            .Subscribe(game => view.TransitionToModel(CreateDetailModel(game, card)).Forget());

        if (!isFtue)
            return;

        // Past this point only lessons continue: opening sets enterState here, and closing sets
        // exitState in HideFullscreenCard.
        enterState?.Set();
        analyticService
            .SendAnalyticEvent(
                "tutorial_card_interaction",
                new()
                {
                    ["match_id"] = stages.MatchId,
                    ["round_number"] = gameState?.GetRoundNumberDisplayed(),
                    ["card_id"] = gameState?.Teams[card.Team].Cards[card.Card].Id,
                }
            )
            .Forget();
    }

    /// <summary>
    /// Each model carries its own close callback bound to the card, so a close by the player names
    /// the card and counts as inspected.
    /// </summary>
    MatchCardFullscreenModel CreateDetailModel(GameModel game, CharacterRef card)
    {
        var model = new MatchCardFullscreenModel(game.Teams[card.Team].Cards[card.Card]) { Show = true };
        model.FullscreenControlModel.AutoClose = false;
        model.FullscreenControlModel.OnClosePressed = () => HideFullscreenCard(card);
        return model;
    }

    /// <summary>Closes the open card. Only one that the player closed is named, and counts as inspected.</summary>
    void HideFullscreenCard(CharacterRef? card)
    {
        if (detailCardScreen is not { Animating: false } view || !showingFullscreenCard.Value)
            return;

        // Updates must end before the view is hidden, since each of them builds a model with Show
        // on and would bring the card back.
        detailCardUpdates.Disposable = null;
        if (isFtue)
            exitState?.Set();
        if (card is not null)
            stages.CheckCardInspection(stages.FirstOpen(currentState), card, opened: false);
        SetShowingFullscreenCard(false);

        // The flag is already cleared and the state queued at this point, even if the view has no
        // model to animate away.
        if (view.Model is not { } model)
            return;
        model.Show = false;
        view.TransitionToModel(model).Forget();
    }

    void SetShowingFullscreenCard(bool showing)
    {
        // The new value is published before the state is queued, so whatever reads the flag for
        // that state finds it up to date.
        showingFullscreenCard.OnNext(showing);
        QueueDisplayedState();
    }

    async Task ShowFirstSightCards(CancellationToken token)
    {
        // Cards added to the queue while another is on show are picked up by the same loop.
        while (neverBeforeSeenQueue.TryDequeue(out var cardId))
        {
            // Transitions count too: 5 seconds from start to finish lead to a request for about 5
            // seconds of match time.
            var start = Time.RealNow;
            await ShowNeverBeforeSeen(cardId, token);
            neverBeforeSeenService.RegisterCardAsSeen(cardId);
            matchService.RequestTime((float)(Time.RealNow - start)).Forget();
        }
    }

    async Task ShowNeverBeforeSeen(string cardId, CancellationToken token)
    {
        if (neverBeforeSeenScreen is not { } view)
            return;

        // Null marks a closing that the player did not ask for, so the card is not recorded as
        // inspected.
        HideFullscreenCard(null);
        var config = neverBeforeSeenService.Config;
        var deadline = Time.LocalNow.AddSeconds(config.MaxDuration);
        var closed = false;
        var model = new NeverBeforeSeenFullscreenModel(
            cardDataService.GetCard(cardId),
            deadline,
            TimeSpan.FromSeconds(config.ProgressBarAppearTime)
        )
        {
            Show = true,
        };
        model.FullscreenControlModel.AutoClose = false;
        model.FullscreenControlModel.OnClosePressed = () => closed = true;

        await view.TransitionToModel(model);
        // Whichever comes first ends the wait, a press on close or the deadline fixed before the
        // opening transition, which therefore uses up part of MaxDuration.
        await Wait.Until(() => closed || Time.LocalNow >= deadline, token);
        model.Show = false;
        await view.TransitionToModel(model);
    }
}
