using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.PostMatch;

/// <summary>The player's rank after a match, and the stake that it was played for.</summary>
public sealed class PostMatchScreenModel
{
    public bool RankEnabled { get; set; }
    public RankAndFavourModel? RankAndFavourModel { get; set; }
    public bool StakeEnabled { get; set; }
    public NumberChangeModel? StakeNumberChangeModel { get; set; }
}

/// <summary>Shows the final stake, and runs the rank from where it stood to where it stands.</summary>
public sealed class PostMatchScreenViewModel : HudViewModel<PostMatchScreenModel>
{
    public SceneObject? rankContainer;
    public SceneObject? stakeContainer;
    public RankAndFavourViewModel? rankAndFavour;
    public NumberChangeViewModel? stakeNumberChange;

    protected override void OnModelChanged(PostMatchScreenModel model)
    {
        UpdateLayout(model);
        rankAndFavour?.Model = model.RankAndFavourModel;
    }

    protected override async Task Transition(PostMatchScreenModel newModel)
    {
        UpdateLayout(newModel);
        await rankAndFavour.TransitionTo(newModel.RankAndFavourModel);
        Hold(newModel);
    }

    void UpdateLayout(PostMatchScreenModel model)
    {
        stakeNumberChange?.Model = model.StakeNumberChangeModel;
        stakeContainer?.SetActive(model.StakeEnabled);
        rankContainer?.SetActive(model.RankEnabled);
    }
}
