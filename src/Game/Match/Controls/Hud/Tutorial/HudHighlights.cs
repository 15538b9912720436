using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Ties the controls around the board to the tutorial stages that point at them.</summary>
public static class HudHighlights
{
    /// <summary>Shows the highlight as soon as one of the stages is up next.</summary>
    public static IDisposable Highlight(
        this IFtueService ftueService,
        SceneObject? highlight,
        FtueStagesModel stages
    ) => ftueService.CompletedMatchStages.Subscribe(completed => highlight?.SetActive(stages.IsNextStage(completed)));

    /// <summary>Shows the highlight once one of the stages has been up next for its delay.</summary>
    public static IDisposable HighlightAfterDelay(
        this IFtueService ftueService,
        SceneObject? highlight,
        FtueStagesModel stages
    ) => stages.MakeActiveObservable(ftueService.CompletedMatchStages).Subscribe(on => highlight?.SetActive(on));

    public static FtueStage? FirstOpenStage(this IFtueService ftueService, IEnumerable<FtueStage> stages) =>
        stages.FirstOrDefault(stage => !ftueService.CheckCompletedStage(stage.StageId));
}
