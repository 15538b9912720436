namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The ranks between two milestones.</summary>
public sealed class RankedMilestoneProgressChunkContainerModel : BaseContainerModel<RankedMilestoneProgressChunkModel>
{
    public RankedMilestoneProgressChunkContainerModel(List<RankedMilestoneProgressChunkModel>? models = null) =>
        Models = models;
}

/// <summary>Shows the ranks between two milestones.</summary>
public sealed class RankedMilestoneProgressChunkContainerViewModel
    : BaseContainerViewModel<
        RankedMilestoneProgressChunkViewModel,
        RankedMilestoneProgressChunkContainerModel,
        RankedMilestoneProgressChunkModel
    >;

/// <summary>The milestones of the ladder.</summary>
public sealed class RankedTrackMilestoneContainerModel : BaseContainerModel<RankedTrackMilestoneModel>
{
    public RankedTrackMilestoneContainerModel(List<RankedTrackMilestoneModel>? models = null) => Models = models;

    /// <summary>The track is held at this milestone for as long as the model names one.</summary>
    public int ScrollToIndex { get; set; } = -1;
}

/// <summary>The ranked track, a page for each milestone.</summary>
public sealed class RankedTrackMilestoneContainerViewModel
    : BaseContainerViewModel<
        RankedTrackMilestoneViewModel,
        RankedTrackMilestoneContainerModel,
        RankedTrackMilestoneModel
    >
{
    public PaginatedScroller? paginatedScroller;

    readonly Subject<Unit> hasScrolledToIndex = new();

    public IObservable<Unit> HasScrolledToIndex => hasScrolledToIndex;

    protected override void OnLateUpdate()
    {
        if (Model is { ScrollToIndex: >= 0 and var index } && index < ActiveViewModels.Count)
            ScrollTo(ActiveViewModels[index]).Forget();
    }

    async Task ScrollTo(RankedTrackMilestoneViewModel page)
    {
        // A new page has its place only after this frame's layout.
        await Wait.NextFrame(DestroyToken);
        paginatedScroller?.ScrollTo(page.SceneObject, instant: true);
        hasScrolledToIndex.OnNext(Unit.Default);
    }
}
