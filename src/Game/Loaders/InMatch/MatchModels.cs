/*
 * Turns a queued state and its input into the model that the screen shows. MatchStateLoop calls
 * CreateModel for each state it shows, with the state shown before it. The open tutorial stage is
 * settled first, then the game model is built, then the screen model around it, and last the
 * controls attach to both.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Builds the screen's model for a state, and has every control attach itself to it.</summary>
public sealed class MatchModels(
    BehaviorSubject<PlayerTeams> teams,
    PlannedTurn plan,
    TutorialStages stages,
    InspectedCard openCard,
    ReplayPlayer? replay,
    IObservable<InvalidInputBannerModel> refusals,
    IReadOnlyList<IMatchControl> controls
)
{
    [Inject]
    IMatchService matchService = null!;

    [Inject]
    IGameLocationService gameLocationService = null!;

    [Inject]
    ICardDataService cardDataService = null!;

    /// <summary>
    /// Kept from the first read that is not null; until then each read asks again. A replay brings
    /// its own id.
    /// </summary>
    string? MatchId => field ??= replay is null ? matchService.MatchId.Current() : replay.MatchId;

    public Curve AbilityComboSpeedCurve { get; init; } = Curve.Constant(1);

    public MatchScreenModel CreateModel(MatchLocationLoader.MatchState next, GameState? previous, out GameModel game)
    {
        try
        {
            var (state, input) = next;

            // What was picked for an earlier request no longer counts.
            if (input.Id is not null && input.Id != state.InputRequired?.Id)
                input = new();

            // Asks only on entering the phase: from another phase or from no previous state, but
            // not from Turns to Turns. The request is not awaited, so it does not hold up the
            // model.
            if (state.Phase == GamePhase.Turns && previous?.Phase != GamePhase.Turns)
                matchService.SendTimeRemainingRequest().Forget();

            var stage = stages.FirstOpen(state);

            // The player may have raised the stake before it is taught.
            if (stage is { ForceStake: true } && state.Teams[teams.Value.PlayerIndex].HasStaked)
            {
                stages.Complete(stage);
                // Asked again so that the game, the screen and the controls get the stage that
                // follows, not the one just completed.
                stage = stages.FirstOpen(state);
            }

            game = CreateGameModel(state, previous, input, stage);
            var screen = new MatchScreenModel(game, gameLocationService.GetLocations(), input, stages.MatchId, stage)
            {
                InvalidInputBannerModelObservable = refusals.StartWith(new InvalidInputBannerModel()),
            };
            // Controls attach in list order, once the screen model exists, and all get the same
            // game and stage.
            foreach (var control in controls)
                control.Attach(screen, game, stage);
            return screen;
        }
        catch (Exception exception)
        {
            // Any failure above, a control's included, reaches the caller as this one type with
            // its cause inside.
            throw new MatchModelCreationException(exception);
        }
    }

    /// <summary>
    /// The plan, its lock and the open card are read at the time of the call, not when the state
    /// was queued, so a state that waited gets their current values.
    /// </summary>
    GameModel CreateGameModel(GameState state, GameState? previous, InputState input, FtueStage? stage) =>
        new(
            state,
            previous,
            teams.Value.PlayerIndex,
            teams.Value.OpponentIndex,
            MatchId,
            input,
            new() { ShowingFullscreenCard = openCard.IsOpen, InspectedCards = stages.InspectedCards },
            cardDataService,
            plan.IsLocked,
            stage
        )
        {
            AbilityComboSpeedCurve = AbilityComboSpeedCurve,
            ReplayModel = replay?.Model,
            IsFtue = stages.IsLesson,
            Actions = plan.Actions,
            FtueMatch = stages.Match,
        };
}
