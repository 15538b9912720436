/*
 * Queues the card ids requested by the never-before-seen service and, when ShowAll is called,
 * presents them one after another until the queue is empty. Listen subscribes before it calls
 * UpdateConfig, so that a request raised by that call is not missed. Each card stays until the
 * player closes it or its time runs out.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Introduces each card that the player has never met, between two states of the match.</summary>
public sealed class FirstSightCards(NeverBeforeSeenFullscreenViewModel? view, InspectedCard openCard) : IDisposable
{
    readonly Queue<string> waiting = new();
    readonly SerialDisposable requests = new();

    [Inject]
    INeverBeforeSeenService neverBeforeSeenService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IMatchService matchService = null!;

    public async Task ShowAll(CancellationToken token)
    {
        while (waiting.TryDequeue(out var cardId))
        {
            // The measured span covers both transitions and the wait, so a card that took 4
            // seconds in all leads to a request for about 4 seconds.
            var start = Time.RealNow;
            await ShowNeverBeforeSeen(cardId, token);
            neverBeforeSeenService.RegisterCardAsSeen(cardId);
            matchService.RequestTime((float)(Time.RealNow - start)).Forget();
        }
    }

    public void Dispose() => requests.Dispose();

    [Inject]
    void Listen()
    {
        requests.Disposable = neverBeforeSeenService.OnRequestReceived.Subscribe(waiting.Enqueue);
        neverBeforeSeenService.UpdateConfig();
    }

    async Task ShowNeverBeforeSeen(string cardId, CancellationToken token)
    {
        // Without a view nothing is shown, yet ShowAll still registers the card as seen.
        if (view is null)
            return;

        openCard.HideFullscreenCard(null);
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
        // Closing is left to this method: a press only sets the flag, which the wait below picks
        // up.
        model.FullscreenControlModel.AutoClose = false;
        model.FullscreenControlModel.OnClosePressed = () => closed = true;

        await view.TransitionToModel(model);
        await Wait.Until(() => closed || Time.LocalNow >= deadline, token);
        // Only when the deadline ended the wait: the player may be pressing just as the card goes,
        // so the event system is told to expect that click.
        if (!closed)
            EventSystem.Current.ExpectLateClick();
        model.Show = false;
        await view.TransitionToModel(model);
    }
}
