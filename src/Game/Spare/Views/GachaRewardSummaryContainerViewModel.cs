/*
 * Runs a pack's summary in a fixed order: assign the models, hide the tiles, deal them one by one,
 * then reveal them together. SpawnCards and RevealCards work on the tiles active at the time, so
 * the model must be set before either is called.
 */
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Gacha.Controls.Containers;

/// <summary>All the cards of a pack.</summary>
public sealed class GachaRewardSummaryContainerModel : BaseContainerModel<GachaRewardSummaryCardModel>
{
    public GachaRewardSummaryContainerModel() { }

    public GachaRewardSummaryContainerModel(List<GachaRewardSummaryCardModel> models) => Models = models;

    public GachaRewardSummaryContainerModel(IEnumerable<SingleRewardData> rewards) =>
        Models = [.. rewards.Select(reward => new GachaRewardSummaryCardModel(reward))];
}

/// <summary>Deals a pack's cards face down one after another, and then turns them over together.</summary>
public sealed class GachaRewardSummaryContainerViewModel
    : BaseContainerViewModel<
        GachaRewardSummaryCardViewModel,
        GachaRewardSummaryContainerModel,
        GachaRewardSummaryCardModel
    >
{
    const float SpawnInterval = 0.2f;

    public override IReadOnlyDictionary<string, GachaRewardSummaryContainerModel> TestData =>
        new Dictionary<string, GachaRewardSummaryContainerModel> { ["Example"] = new() };

    public override async Task TransitionToModel(GachaRewardSummaryContainerModel? newModel)
    {
        Model = newModel;
        if (newModel?.Models is not { Count: > 0 })
            return;

        // A tile that is given its model directly snaps face up. Hiding them all before the first
        // wait keeps later cards out of sight until their turn.
        foreach (var tile in ActiveViewModels)
            tile.Hide();
        await SpawnCards();
        await RevealCards();
    }

    public Task SpawnCards() =>
        Wait.All(
            ActiveViewModels.Select(
                async (tile, index) =>
                {
                    // The delay grows with the index: the first card starts at once and the third
                    // after 0.4 seconds. The reveal waits until the last spawn has finished.
                    await Wait.Seconds(index * SpawnInterval, DestroyToken);
                    await tile.TransitionToModel(tile.Model);
                }
            )
        );

    public Task RevealCards() => Wait.All(ActiveViewModels.Select(tile => tile.Reveal()));
}
