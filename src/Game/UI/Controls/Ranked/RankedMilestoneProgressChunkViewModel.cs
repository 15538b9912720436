namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A rank below which a player cannot fall.</summary>
public sealed class RankedMilestoneProgressCheckpointModel
{
    public bool Active { get; set; }
}

/// <summary>Marks a rank floor as reached or not.</summary>
public sealed class RankedMilestoneProgressCheckpointViewModel : ViewModel<RankedMilestoneProgressCheckpointModel>
{
    public SceneObject? activeObject;
    public SceneObject? inactiveObject;

    protected override void OnModelChanged(RankedMilestoneProgressCheckpointModel model)
    {
        activeObject?.SetActive(model.Active);
        inactiveObject?.SetActive(!model.Active);
    }
}

/// <summary>One rank between two milestones. It is active once the player has reached it.</summary>
public sealed class RankedMilestoneProgressChunkModel(bool active)
{
    public bool IsCheckpoint { get; set; }
    public RankedMilestoneProgressCheckpointModel RankedMilestoneProgressCheckpointModel { get; } =
        new() { Active = active };
    public MilestoneProgressChunkModel MilestoneProgressChunkModel { get; } = new(active);
}

/// <summary>A segment of the ranked track, with a checkpoint where the rank is a floor.</summary>
public sealed class RankedMilestoneProgressChunkViewModel
    : ViewModel<RankedMilestoneProgressChunkModel>,
        IAnimatedViewModel<RankedMilestoneProgressChunkModel?>
{
    public MilestoneProgressChunkViewModel? chunk;
    public RankedMilestoneProgressCheckpointViewModel? checkpoint;

    public Task TransitionToModel(RankedMilestoneProgressChunkModel? newModel)
    {
        Model = newModel;
        return Task.CompletedTask;
    }

    protected override void OnModelChanged(RankedMilestoneProgressChunkModel model)
    {
        chunk?.Model = model.MilestoneProgressChunkModel;
        checkpoint?.SetActive(model.IsCheckpoint);
        checkpoint?.Model = model.RankedMilestoneProgressCheckpointModel;
    }
}
