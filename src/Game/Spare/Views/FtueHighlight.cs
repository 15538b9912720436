/*
 * Follows the tutorial's status while enabled and shows the highlights, after the stage's delay if
 * it has one.
 */
namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Switches its decorations on while the tutorial's stage names its id.</summary>
public sealed class FtueHighlight : Component
{
    public string id = "";
    public List<SceneObject> highlights = [];

    readonly SerialDisposable following = new();

    [Inject]
    IFtueService ftueService = null!;

    /// <summary>
    /// Only a change between matching and not matching passes, so a second matching stage does not
    /// restart the delay. Switch drops a pending timer: with a Delay of 3, a stage left after 2
    /// seconds shows nothing.
    /// </summary>
    protected override void OnEnabled() =>
        following.Disposable = ftueService
            .FtueSequenceStatus.Select(status => status?.Stage is { } stage && stage.HighlightId == id ? stage : null)
            .DistinctUntilChanged(stage => stage is not null)
            .Select(stage =>
                stage is { Delay: > 0 }
                    ? Streams.Timer(TimeSpan.FromSeconds(stage.Delay)).Select(_ => true)
                    : Observable.Return(stage is not null)
            )
            .Switch()
            .Subscribe(Show);

    protected override void OnDisabled()
    {
        following.Disposable = null;
        Show(false);
    }

    void Show(bool show) => highlights.ForEach(highlight => highlight.OrNull()?.SetActive(show));
}
