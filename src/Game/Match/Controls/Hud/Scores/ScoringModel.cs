/*
 * Gathers from one game state what a display of both sides' scores needs: totals, the increments
 * behind them, the target, the order of the slots and the tutorial stages. The constructor works
 * it all out and the properties are init-only, so a new state calls for a new model. The
 * parameterless constructor leaves empty lists and zeros for an initialiser to fill in.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Both teams' scores in one state, with every step that led to them.</summary>
public sealed class ScoringModel
{
    public ScoringModel() { }

    public ScoringModel(GameModel game)
    {
        var state = game.State;
        PlayerIndex = game.PlayerIndex;
        PlayerScoreIncrements = game.PlayerTeam.State.ScoreIncrements;
        OpponentScoreIncrements = game.OpponentTeam.State.ScoreIncrements;
        PlayerScore = game.PlayerTeam.State.TotalScore;
        OpponentScore = game.OpponentTeam.State.TotalScore;
        TargetScore = state.GameTemplate.RequiredScore;
        // A first state has nothing to be compared with and gives false. The last condition
        // catches the end of the setup even where the displayed round number stays the same; a
        // step within round 3 gives false, one from 3 to 4 true.
        ForceScoreToBeCorrect =
            game.LastState is { } last
            && (
                state.EndState is not null
                || state.GetRoundNumberDisplayed() > last.GetRoundNumberDisplayed()
                || (state.SetupFinished && !last.SetupFinished)
            );
        PlayerWon = game.PlayerWon;
        // The match must have ended by strength and its end must not have been dismissed yet.
        // While EndState is null the pattern fails, so a running match gives false.
        ShowsDecision = state.EndState is { Dismissed: false, WinReason: WinReason.Strength };
        // Only the first entry of the stack is kept; an empty stack gives the default.
        ActiveAbility = state.ActiveAbilityStack.FirstOrDefault();
        IsScoringPhase = state.Phase == GamePhase.Scoring;
        ShowScoring = state.GameTemplate.UsesScoringIndicators;
        // The ids keep the order in which the board layout lists its slots, in a list of the
        // model's own.
        SlotOrder = [.. state.GameTemplate.BoardLayout.Slots.Select(slot => slot.ID)];
        PlayerFtueStagesModel = new HighlightTarget("score", game.PlayerIndex).StagesOf(state);
        OpponentFtueStagesModel = new HighlightTarget("score", game.OpponentIndex).StagesOf(state);
        FtueStages = state.FtueStage;
    }

    public int PlayerIndex { get; init; }
    public IReadOnlyList<ScoreIncrement> PlayerScoreIncrements { get; init; } = [];
    public IReadOnlyList<ScoreIncrement> OpponentScoreIncrements { get; init; } = [];
    public int PlayerScore { get; init; }
    public int OpponentScore { get; init; }
    public int TargetScore { get; init; }

    /// <summary>A new round or the end of the match: the figures must show the totals, whatever was animated.</summary>
    public bool ForceScoreToBeCorrect { get; init; }

    public bool? PlayerWon { get; init; }

    /// <summary>Whether the points that have decided the match are being shown.</summary>
    public bool ShowsDecision { get; init; }

    public ActiveAbility? ActiveAbility { get; init; }
    public bool IsScoringPhase { get; init; }
    public bool ShowScoring { get; init; }
    public List<string> SlotOrder { get; init; } = [];
    public FtueStagesModel PlayerFtueStagesModel { get; init; } = FtueStagesModel.None;
    public FtueStagesModel OpponentFtueStagesModel { get; init; } = FtueStagesModel.None;
    public IReadOnlyList<FtueStage> FtueStages { get; init; } = [];
}
