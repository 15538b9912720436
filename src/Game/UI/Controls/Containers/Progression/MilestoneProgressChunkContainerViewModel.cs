namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>A list of the chunks of a progress bar.</summary>
public sealed class MilestoneProgressChunkContainerModel : BaseContainerModel<MilestoneProgressChunkModel>
{
    public MilestoneProgressChunkContainerModel() { }

    public MilestoneProgressChunkContainerModel(List<MilestoneProgressChunkModel> models) => Models = models;
}

/// <summary>Shows a list of the chunks of a progress bar.</summary>
public sealed class MilestoneProgressChunkContainerViewModel
    : BaseContainerViewModel<
        MilestoneProgressChunkViewModel,
        MilestoneProgressChunkContainerModel,
        MilestoneProgressChunkModel
    >;
