/*
 * Applies the hiding rules of the model's first uncompleted stage to the blood and end-turn areas.
 * OnModelChanged follows the completed stages, so Apply runs anew for each value they deliver. A
 * stage with CompletesStage is completed by Apply once both areas are done, which lets the next
 * stage take its turn.
 */
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The tutorial stages that may hide or show parts of the screen.</summary>
public sealed record HiddenWorldHudModel(IReadOnlyList<FtueStage> FtueStages, string? FtueMatchId);

/// <summary>Hides and shows the blood and end-turn areas as the tutorial asks, and completes the stages that only do that.</summary>
public sealed class HiddenWorldHudViewModel : HudViewModel<HiddenWorldHudModel>
{
    public SceneObject? bloodContainer;
    public SceneObject? endTurnContainer;

    [Inject]
    IFtueService ftueService = null!;

    protected override void OnModelChanged(HiddenWorldHudModel model)
    {
        Subscriptions.Clear();
        ftueService
            .CompletedMatchStages.Select(completed =>
                model.FtueStages.FirstOrDefault(stage => !completed.Contains(stage.StageId))
            )
            .Subscribe(stage => Apply(stage, model.FtueMatchId).Forget())
            .AddTo(Subscriptions);
    }

    /// <summary>
    /// Null leaves the area as it is, true hides it and false shows it.
    /// </summary>
    static Task SetHidden(SceneObject? area, bool? hidden, float delay) =>
        hidden is { } hide ? area.DoTweenSetActive(!hide, delay) : Task.CompletedTask;

    async Task Apply(FtueStage? stage, string? ftueMatchId)
    {
        if (stage?.HideUI is not { } hiding)
            return;

        await Wait.All(
            SetHidden(bloodContainer, hiding.HideBlood, hiding.DelaySeconds),
            SetHidden(endTurnContainer, hiding.HideEndTurn, hiding.DelaySeconds)
        );
        // The view may be destroyed, or the stage completed elsewhere, during the wait, so both
        // are checked again to avoid completing it twice.
        if (hiding.CompletesStage && !IsDestroyed && !ftueService.CheckCompletedStage(stage.StageId))
            ftueService.CompleteMatchStage(ftueMatchId, stage);
    }
}
