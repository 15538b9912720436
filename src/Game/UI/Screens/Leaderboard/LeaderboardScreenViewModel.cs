/*
 * Shows a leaderboard from one model: the list of entries, the countdown, and the player's own
 * row, which is separate from the list. Each new model refreshes all of them in OnModelChanged,
 * and the close button leads to the model's action.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The top of a leaderboard, the player's own place, and the time until it is reset.</summary>
public sealed class LeaderboardScreenModel
{
    /// <summary>A server key.</summary>
    public string? EventName { get; init; }
    public TimeRemainingModel? TimeRemaining { get; init; }
    /// <summary>
    /// Empty by default, so the count can be read without a null check.
    /// </summary>
    public List<LeaderboardEntryModel> Entries { get; init; } = [];
    public LeaderboardEntryModel? PlayerEntry { get; init; }
    public Action? OnCloseButton { get; init; }
}

/// <summary>The leaderboard, with the player's row pinned below it.</summary>
public sealed class LeaderboardScreenViewModel : ViewModel<LeaderboardScreenModel>
{
    public ServerLocaliseText? eventName;
    public TimeRemainingViewModel? timeRemaining;
    public LeaderboardEntryContainerViewModel? entries;
    public LeaderboardEntryViewModel? playerEntry;
    public SceneObject? emptyNotice;
    public Button? closeButton;

    protected override void OnStart() => Forward(closeButton, model => model.OnCloseButton);

    protected override void OnModelChanged(LeaderboardScreenModel model)
    {
        eventName?.SetKey(model.EventName);
        timeRemaining?.Model = model.TimeRemaining;
        entries?.Model = new(model.Entries);
        // Only the list counts here: with no entries but a PlayerEntry, the notice and the pinned
        // row both show.
        emptyNotice?.SetActive(model.Entries.Count == 0);
        // A player without a place has a null entry, which hides the row.
        playerEntry?.SetActive(model.PlayerEntry is not null);
        playerEntry?.Model = model.PlayerEntry;
    }
}
