/*
 * Fetches the top records and the player's own record, then combines them with the live ranked
 * configuration. The records are read before the stream is returned, so a change of configuration
 * rebuilds the model from the same records and only renews the name and the countdown.
 */
using Cronos;
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Reads the top of a leaderboard and the player's own record, once for each opening of the screen.</summary>
public sealed class LeaderboardLocationLoader
    : BaseScreenLocationLoader<LeaderboardScreenViewModel, LeaderboardScreenModel>
{
    const string DefaultBoard = "ranked";
    const int TopCount = 50;

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    INakamaConnection nakamaConnection = null!;

    protected override async Task<IObservable<LeaderboardScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        var boardId = parameters?.GetParam<string>(Consts.NavigationParams.LeaderboardId) ?? DefaultBoard;
        var session = await nakamaConnection.GetConnectedSession();
        // The session comes first, since this call needs it and its user id is later passed to
        // every entry.
        var top = await nakamaConnection
            .Client.ListLeaderboardRecordsAsync(session, boardId, limit: TopCount)
            .ConvertExceptions();
        // Fetched separately, because the player may rank below the top records; null leaves
        // PlayerEntry empty.
        var own = await nakamaConnection.GetOwnLeaderboardRecord(boardId);

        // Nothing is shown until a configuration arrives. UntilReset takes the next occurrence of
        // its cron schedule: "0 0 * * 1", read on a Wednesday, gives the coming Monday at 00:00
        // UTC. A missing or unreadable schedule, or one with no further occurrence, gives an empty
        // countdown.
        return rankedService
            .RankedConfig.WhereNotNull()
            .Select(config => new LeaderboardScreenModel
            {
                EventName = config.LocName,
                TimeRemaining = UntilReset(config.ResetSchedule),
                Entries = [.. top.Records.Select(record => LeaderboardEntryModel.From(record, session.UserId))],
                PlayerEntry = own is null ? null : LeaderboardEntryModel.From(own, session.UserId),
                OnCloseButton = () => NavigationService.Back(),
            });
    }

    // The schedule is the server's, which keeps UTC, and so does the clock that the countdown runs on.
    static TimeRemainingModel UntilReset(string? schedule) =>
        schedule is not null
        && CronExpression.TryParse(schedule, out var cron)
        && cron.GetNextOccurrence(Time.UtcNow) is { } reset
            ? new(start: null, reset, additionalParams: new() { ["started"] = true })
            : new();
}
