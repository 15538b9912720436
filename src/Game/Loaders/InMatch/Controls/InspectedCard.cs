/*
 * Runs the full-screen view of one card. Attach gives the cards on the table and in the hand a
 * callback that opens it, if the lesson stage allows. While it is open, a subscription rebuilds
 * the view's model from the newest game, so the card keeps up with the match. Opening and closing
 * report to the tutorial stages, and SetOpen announces the new value and has the state queue show
 * its state again.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The card that the player has opened over the whole screen. It follows the match for as long as it is open.</summary>
public sealed class InspectedCard(
    MatchCardFullscreenViewModel? view,
    MatchStateQueue states,
    TutorialStages stages,
    IObservable<GameModel?> shown
) : IMatchControl, IDisposable
{
    readonly BehaviorSubject<bool> isOpen = new(false);
    readonly SerialDisposable updates = new();

    [Inject]
    IAnalyticService analyticService = null!;

    /// <summary>Set while a card is open in a lesson.</summary>
    public SoundState? EnterState { get; init; }
    public SoundState? ExitState { get; init; }
    public IObservable<bool> IsOpen => isOpen;

    /// <summary>
    /// Read afresh at each use, since the stage passed to Attach can be out of date by the time a
    /// card is opened.
    /// </summary>
    FtueStage? OpenStage => stages.FirstOpen(shown.Current()?.State);

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        foreach (
            var card in screen.BoardCardsModel.BoardCardModels.Values.Concat(
                screen.BoardCardsModel.PendingCardModels.Values
            )
        )
            card.ShowDetail += Inspecting(card);

        foreach (var (_, card) in screen.PlayerHandModel.CardModels)
        {
            card.ShowDetail += Inspecting(card);
            card.OnDragStart += () => HideFullscreenCard(new(card.TeamIndex, card.CardIndex));
        }

        // Returns null for a card that may not be inspected; adding null to ShowDetail leaves it
        // as it was.
        Action? Inspecting(BaseCardModel card) =>
            GameStateUtils.CanInspectCard(stage, card.TeamIndex, card.CardIndex)
                ? () => ShowFullscreenCard(new(card.TeamIndex, card.CardIndex))
                : null;
    }

    /// <summary>Closes the open card. Only one that the player closed is named, and counts as inspected.</summary>
    public void HideFullscreenCard(CharacterRef? card)
    {
        // Ignored while the view is animating or nothing is open, so a second press does not count
        // as another inspection.
        if (view is not { Animating: false } || !isOpen.Value)
            return;

        // Stopped before hiding, as the next game would otherwise set a model with Show true and
        // bring the card back.
        updates.Disposable = null;
        if (stages.IsLesson)
            ExitState?.Set();
        if (card is not null)
            stages.CheckCardInspection(OpenStage, card, opened: false);
        SetOpen(false);

        if (view.Model is not { } model)
            return;
        model.Show = false;
        view.TransitionToModel(model).Forget();
    }

    /// <summary>Some lessons stand still while the player reads.</summary>
    public Task UntilRead(CancellationToken token) =>
        stages.Match is { FullscreenCardPausesState: true } && isOpen.Value
            ? Wait.While(() => isOpen.Value, token)
            : Task.CompletedTask;

    public void Dispose() => updates.Dispose();

    void ShowFullscreenCard(CharacterRef card)
    {
        // A lesson may have gone on since the card on the table was given its callback.
        if (view is not { Animating: false } || !GameStateUtils.CanInspectCard(OpenStage, card.Team, card.Card))
            return;

        stages.CheckCardInspection(OpenStage, card, opened: true);
        SetOpen(true);
        // Replaces any earlier card's subscription. Several games in quick succession lead to one
        // transition, to the last of them.
        updates.Disposable = shown
            .WhereNotNull()
            .DebounceFrames(1)
            .Subscribe(game => view.TransitionToModel(CreateModel(game, card)).Forget());

        if (!stages.IsLesson)
            return;

        EnterState?.Set();
        analyticService
            .SendAnalyticEvent(
                "tutorial_card_interaction",
                new()
                {
                    ["match_id"] = stages.MatchId,
                    ["round_number"] = states.ServerState?.GetRoundNumberDisplayed(),
                    ["card_id"] = states.ServerState?.Teams[card.Team].Cards[card.Card].Id,
                }
            )
            .Forget();
    }

    MatchCardFullscreenModel CreateModel(GameModel game, CharacterRef card)
    {
        var model = new MatchCardFullscreenModel(game.Teams[card.Team].Cards[card.Card]) { Show = true };
        // Closing is left to the callback, which knows the card and so lets the lesson count it.
        model.FullscreenControlModel.AutoClose = false;
        model.FullscreenControlModel.OnClosePressed = () => HideFullscreenCard(card);
        return model;
    }

    void SetOpen(bool open)
    {
        // Changed before ShowAgain, so that whatever reacts to that call finds the new value.
        isOpen.OnNext(open);
        states.ShowAgain();
    }
}
