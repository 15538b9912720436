namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The rows of a leaderboard.</summary>
public sealed class LeaderboardEntryContainerModel : BaseLargeCapacityContainerModel<LeaderboardEntryModel>
{
    public LeaderboardEntryContainerModel(List<LeaderboardEntryModel> entries) => Models = entries;
}

/// <summary>Shows those rows of a leaderboard that are in view.</summary>
public sealed class LeaderboardEntryContainerViewModel
    : BaseLargeCapacityContainerViewModel<
        LeaderboardEntryViewModel,
        LeaderboardEntryContainerModel,
        LeaderboardEntryModel
    >;
