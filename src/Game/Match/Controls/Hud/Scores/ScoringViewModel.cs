/*
 * Shows both teams' scores and plays an effect for every score increment not yet shown. A model
 * that arrives through OnModelChanged puts the sums straight onto the widgets, while one that
 * arrives through Transition has its new gains sorted, played one after another and only then
 * stored. Both paths share two counters of shown increments, and MarkAllShown must move them
 * whenever the numbers catch up, or old gains would fly again. UpdateLayout then refreshes the
 * target, the flares, the crowns and the tutorial highlights.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Shows both scores, and turns each new gain into points that fly to them. The effects do the counting.</summary>
public sealed class ScoringViewModel : HudViewModel<ScoringModel>
{
    public NumberChangeViewModel? playerSideScoringWidget;
    public NumberChangeViewModel? opponentSideScoringWidget;
    public NumberChangeViewModel? targetScore;
    public SceneObject? playerScoreFtueHighlight;
    public SceneObject? opponentScoreFtueHighlight;
    public SceneObject? playerFlare;
    public SceneObject? opponentFlare;
    public SceneObject? playerCrown;
    public SceneObject? opponentCrown;
    public SoundEvent? audioOnFinishIncreasePlayerGeneric;
    public SoundEvent? audioOnFinishIncreasePlayerPrince;

    [Inject]
    IMatchVfxService matchVfxService = null!;

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>
    /// Counts the increments already shown, not points. NewGainsInBoardOrder skips this many from
    /// the front of the list, so new gains have to be appended at its end to be noticed.
    /// </summary>
    int playerScoreIncrementIndex;
    int opponentScoreIncrementIndex;
    /// <summary>
    /// Set once gains were handled in the scoring phase and kept until Transition has posted the
    /// closing sound, so that the sound comes once per scoring phase.
    /// </summary>
    bool playFinishAudio;
    /// <summary>
    /// Holds the answer for the last gain played, which picks the closing sound.
    /// </summary>
    bool finishingWithPrince;

    protected override void OnModelChanged(ScoringModel model)
    {
        MarkAllShown(model);
        foreach (
            var figure in (NumberChangeViewModel?[])[playerSideScoringWidget, opponentSideScoringWidget, targetScore]
        )
            figure?.SetActive(model.ShowScoring);
        // The sums come from the same lists that MarkAllShown has just counted, so the next
        // transition starts from exactly what is on show.
        Snap(
            model.PlayerScoreIncrements.Sum(gain => gain.Amount),
            model.OpponentScoreIncrements.Sum(gain => gain.Amount)
        );
        UpdateLayout(model);
    }

    protected override async Task Transition(ScoringModel newModel)
    {
        if (newModel == Model)
            return;

        await AnimateFlyingScores(newModel);
        // Model is still the previous one here, because StoreModel runs last. The test therefore
        // means that the scoring phase has just been left.
        if (playFinishAudio && !newModel.IsScoringPhase && Model is { IsScoringPhase: true })
        {
            playFinishAudio = false;
            (finishingWithPrince ? audioOnFinishIncreasePlayerPrince : audioOnFinishIncreasePlayerGeneric)?.Post(this);
        }
        UpdateLayout(newModel);
        StoreModel(newModel);
    }

    /// <summary>
    /// Chooses by the number of slots and by whether a source type is given. Two slots with a type
    /// give ScorePointsPrinceSlot, and one slot without a type gives ScorePointsAbilitySingle. A
    /// source without slots never gets here, since Play returns first.
    /// </summary>
    static Consts.VFXTriggerTypes TriggerFor(ScoreSource source) =>
        (source.SourceSlots.Count > 1, string.IsNullOrEmpty(source.SourceType)) switch
        {
            (true, false) => Consts.VFXTriggerTypes.ScorePointsPrinceSlot,
            (true, true) => Consts.VFXTriggerTypes.ScorePointsAbilityCombo,
            (false, false) => Consts.VFXTriggerTypes.ScorePointsOtherSlot,
            (false, true) => Consts.VFXTriggerTypes.ScorePointsAbilitySingle,
        };

    /// <summary>
    /// Each side's threshold is the other side's score: at 12 to 9 the player's widget gets 12 with
    /// threshold 9, and the opponent's gets 9 with threshold 12.
    /// </summary>
    void Snap(int player, int opponent)
    {
        playerSideScoringWidget?.Model = new(player, shineThreshold: opponent);
        opponentSideScoringWidget?.Model = new(opponent, shineThreshold: player);
    }

    void MarkAllShown(ScoringModel model) =>
        (playerScoreIncrementIndex, opponentScoreIncrementIndex) = (
            model.PlayerScoreIncrements.Count,
            model.OpponentScoreIncrements.Count
        );

    void UpdateLayout(ScoringModel model)
    {
        // Drops the highlights of the previous model before the two subscriptions below replace
        // them.
        Subscriptions.Clear();
        targetScore?.Model = new(model.TargetScore);
        playerFlare?.SetActive(model is { ShowsDecision: true, PlayerWon: true });
        opponentFlare?.SetActive(model is { ShowsDecision: true, PlayerWon: false });
        // PlayerWon can be null, and null equals neither true nor false, so both crowns stay
        // hidden while there is no winner.
        playerCrown?.SetActive(model.PlayerWon == true);
        opponentCrown?.SetActive(model.PlayerWon == false);
        ftueService.HighlightAfterDelay(playerScoreFtueHighlight, model.PlayerFtueStagesModel).AddTo(Subscriptions);
        ftueService.HighlightAfterDelay(opponentScoreFtueHighlight, model.OpponentFtueStagesModel).AddTo(Subscriptions);
    }

    async Task AnimateFlyingScores(ScoringModel model)
    {
        var gains = NewGainsInBoardOrder(model);
        // With nothing to animate, a model may still demand the exact totals. The early return
        // leaves playFinishAudio as it was.
        if (gains.Count == 0 && model.ForceScoreToBeCorrect)
        {
            Snap(model.PlayerScore, model.OpponentScore);
            return;
        }

        playFinishAudio |= model.IsScoringPhase;
        var blocked = false;
        foreach (var (index, gain) in gains.Index())
        {
            var parameters = ParametersFor(gain, model, later: gains[(index + 1)..]);
            // At most one gain per call carries the block. Since the effects are awaited in turn,
            // the gains behind it wait as well.
            if (!blocked && TutorialBlock(gain, model) is { } block)
                (parameters[Consts.VFXParameters.BlockOnHighlight], blocked) = (block, true);
            await Play(gain, model.ActiveAbility, parameters);
        }
        // Counts gains that Play skipped as shown too, so they are not tried again with the next
        // model.
        MarkAllShown(model);
    }

    /// <summary>
    /// Sorts by the position in SlotOrder of the last slot of a gain's first source. A gain without
    /// a source or slot gets -1 and comes first. OrderBy is stable, so on equal positions the
    /// player's gains stay ahead of the opponent's.
    /// </summary>
    List<ScoreIncrement> NewGainsInBoardOrder(ScoringModel model)
    {
        List<ScoreIncrement> own = [.. model.PlayerScoreIncrements.Skip(playerScoreIncrementIndex)];
        List<ScoreIncrement> theirs = [.. model.OpponentScoreIncrements.Skip(opponentScoreIncrementIndex)];
        // The side has to be marked before the lists are merged, because ParametersFor and
        // TutorialBlock tell the sides apart by IsPlayer alone.
        own.ForEach(gain => gain.IsPlayer = true);
        theirs.ForEach(gain => gain.IsPlayer = false);
        return
        [
            .. own.Concat(theirs)
                .OrderBy(gain =>
                    gain.Sources is [{ SourceSlots: [.., var slot] }, ..] ? model.SlotOrder.IndexOf(slot) : -1
                ),
        ];
    }

    /// <summary>
    /// Works back from the final scores by taking off what is still to come. With a final player
    /// score of 10 and own gains of 3 and then 2, the first effect gets 10 - 2 = 8 and the second
    /// gets 10.
    /// </summary>
    VFX.Parameters ParametersFor(ScoreIncrement gain, ScoringModel model, List<ScoreIncrement> later) =>
        new()
        {
            [Consts.VFXParameters.ScoreIncrement] = gain,
            [Consts.VFXParameters.ViewModel] = gain.IsPlayer ? playerSideScoringWidget : opponentSideScoringWidget,
            [Consts.VFXParameters.PlayerScore] =
                model.PlayerScore - later.Where(next => next.IsPlayer).Sum(next => next.Amount),
            [Consts.VFXParameters.OpponentScore] =
                model.OpponentScore - later.Where(next => !next.IsPlayer).Sum(next => next.Amount),
        };

    /// <summary>True for as long as an open tutorial stage holds this gain back; null when none does.</summary>
    IObservable<bool>? TutorialBlock(ScoreIncrement gain, ScoringModel model) =>
        ftueService.FirstOpenStage(model.FtueStages) is { BlockDuringScoring: { } block } stage
        && gain.IsPlayer == (block.Team == model.PlayerIndex)
            ? ftueService.CompletedMatchStages.Select(completed => !completed.Contains(stage.StageId))
            : null;

    async Task Play(ScoreIncrement gain, ActiveAbility? ability, VFX.Parameters parameters)
    {
        // A gain without a source plays nothing and leaves finishingWithPrince as the previous
        // gain set it.
        if (gain.Sources is not [var source, ..])
            return;
        if (source.SourceSlots.Count == 0)
        {
            GameLogger.Warning("Skipping score increment because it has no source slot!");
            return;
        }

        var trigger = TriggerFor(source);
        finishingWithPrince = trigger == Consts.VFXTriggerTypes.ScorePointsPrinceSlot;
        await matchVfxService.PlayVFXFromAbility(trigger, ability, parameters);
    }
}
