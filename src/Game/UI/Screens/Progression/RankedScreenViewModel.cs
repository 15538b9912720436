/*
 * Shows the ranked season's track, the player's rank, the season's name and a leaderboard button.
 * A new model arrives either through Transition, which animates the track and the rank together,
 * or through OnModelChanged, which assigns them directly. UpdateLayout serves both paths and sets
 * the name and the button, which have no animation here.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The ladder of the ranked season and the player's place on it.</summary>
public sealed class RankedScreenModel
{
    public RankedTrackMilestoneContainerModel? RankedTrackMilestoneContainerModel { get; set; }
    public RankAndFavourModel? RankAndFavourModel { get; set; }
    public string? SeasonNameId { get; set; }
    public RankedButtonModel? LeaderboardButtonModel { get; set; }
    /// <summary>
    /// Decides alone whether the button is visible; a LeaderboardButtonModel without this flag
    /// stays out of sight.
    /// </summary>
    public bool ShowLeaderboard { get; set; }
    public Action? OnBackPressed { get; set; }
}

/// <summary>Shows the ranked rewards screen.</summary>
public sealed class RankedScreenViewModel : AnimatedViewModel<RankedScreenModel>
{
    public RankedTrackMilestoneContainerViewModel? rankedTrackMilestoneContainer;
    public RankAndFavourViewModel? rankAndFavour;
    public ServerLocaliseText? seasonNameText;
    public RankedButtonViewModel? leaderboardButton;
    public Button? backButton;

    public RankedTrackMilestoneContainerViewModel? RankedTrackMilestoneContainerViewModel =>
        rankedTrackMilestoneContainer;
    /// <summary>
    /// A model with nothing set, so the screen has to cope with null in each of its parts.
    /// </summary>
    public static IReadOnlyDictionary<string, RankedScreenModel> StaticTestData =>
        new Dictionary<string, RankedScreenModel> { ["Example"] = new() };

    protected override async Task Transition(RankedScreenModel newModel)
    {
        // The name and the button change at once, before the animations begin, so they already
        // belong to the new model while the track still moves.
        UpdateLayout(newModel);
        await Wait.All(
            rankedTrackMilestoneContainer?.TransitionToModel(newModel.RankedTrackMilestoneContainerModel)
                ?? Task.CompletedTask,
            rankAndFavour.TransitionTo(newModel.RankAndFavourModel)
        );
        StoreModel(newModel);
    }

    protected override void OnStart() => Forward(backButton, model => model.OnBackPressed);

    protected override void OnModelChanged(RankedScreenModel model)
    {
        UpdateLayout(model);
        rankedTrackMilestoneContainer?.Model = model.RankedTrackMilestoneContainerModel;
        rankAndFavour?.Model = model.RankAndFavourModel;
    }

    void UpdateLayout(RankedScreenModel model)
    {
        seasonNameText?.SetKey(model.SeasonNameId);
        leaderboardButton?.SetActive(model.ShowLeaderboard);
        leaderboardButton?.Model = model.LeaderboardButtonModel;
    }
}
