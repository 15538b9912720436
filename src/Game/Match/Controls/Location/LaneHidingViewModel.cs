using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The lanes of the board that the state hides.</summary>
public sealed class LaneHidingModel(GameModel? game = null)
{
    public IReadOnlyList<Lane> LanesHidden { get; init; } = game?.State.LanesHidden ?? [];
}

/// <summary>Covers each hidden lane, and holds the match while a cover comes or goes.</summary>
public sealed class LaneHidingViewModel : AnimatedViewModel<LaneHidingModel>
{
    const float HoldSeconds = 2;

    public Dictionary<Lane, SceneObject> laneHideEffects = [];

    protected override async Task Transition(LaneHidingModel newModel)
    {
        if (!newModel.LanesHidden.ToHashSet().SetEquals(Model?.LanesHidden ?? []))
        {
            OnModelChanged(newModel);
            await Wait.Seconds(HoldSeconds);
        }
        StoreModel(newModel);
    }

    protected override void OnModelChanged(LaneHidingModel model)
    {
        foreach (var (lane, cover) in laneHideEffects)
            cover.SetActive(model.LanesHidden.Contains(lane));
    }
}
