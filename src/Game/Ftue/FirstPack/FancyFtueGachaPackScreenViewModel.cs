/*
 * Hands the cards and their best rarity to the card container and the pack, then opens the pack,
 * plays the timeline and reports its end. One serial disposable, watching, holds whichever phase
 * is under way, so a new model, a cleared model or destruction stops it.
 */
using QuillmoorGames.Velk.Game.Gacha.Controls;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>The cards of the first pack, and who to tell when they have been shown.</summary>
public sealed record FancyFtueGachaPackScreenModel(
    FancyGachaCardContainerModel FancyGachaCardContainerModel,
    bool PlayTimeline,
    Action? OnTimelineFinished = null
);

/// <summary>Plays the timeline on which the first pack bursts open.</summary>
public sealed class FancyFtueGachaPackScreenViewModel : ViewModel<FancyFtueGachaPackScreenModel>
{
    public FancyGachaCardContainerViewModel? cardContainer;
    public TimelinePlayer? playableDirector;

    /// <summary>What the cards come out of.</summary>
    public PackOpeningViewModel? packOpening;
    public string packId = "";

    readonly SerialDisposable watching = new();

    protected override void OnModelChanged(FancyFtueGachaPackScreenModel model)
    {
        // This comes first, so that the previous model's callback is not called once a new model
        // is in.
        watching.Disposable = null;
        cardContainer?.Model = model.FancyGachaCardContainerModel;
        cardContainer?.SetActive(model.PlayTimeline);
        packOpening?.Present(packId, model.FancyGachaCardContainerModel.Rarest);
        packOpening?.SetActive(model.PlayTimeline);
        if (playableDirector is { } director && model.PlayTimeline)
            Play(director, model).Forget();
    }

    protected override void OnModelCleared() => watching.Disposable = null;

    protected override void OnDestroyed() => watching.Dispose();

    async Task Play(TimelinePlayer director, FancyFtueGachaPackScreenModel model)
    {
        var turn = new CancellationDisposable();
        // While the pack opens, dropping this cancels the token passed to it.
        watching.Disposable = turn;
        if (packOpening is not null)
            await packOpening.Open(Observable.Never<Unit>(), turn.Token);

        director.Play();
        // This replaces the finished opening's turn. The end is polled each frame and reported
        // once.
        watching.Disposable = Streams
            .EveryFrame()
            .FirstAsync(_ => director.IsFinished(countBlocking: true))
            .Subscribe(_ => model.OnTimelineFinished?.Invoke());
    }
}
