/*
 * Decides when to ask the player for a rating and records what came of it. Once the connection is
 * up, the configuration and the stored statistics are read and tutorial progress is followed.
 * Callers then pass in game events, and the first definition that matches one raises DisplayPopup.
 * UpdateConfigSeen must come before UpdateConfigResponded, because the response clears the
 * triggered definition from which both analytics events are built. The statistics are written back
 * whole, under one storage key.
 */
using Games.Quillmoor.Navigation;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Store;

namespace QuillmoorGames.Velk.Game.RateGame;

/// <summary>Matches what happens in the game against the configured moments to ask for a rating.</summary>
public sealed class RateGameService : IRateGameService, IDisposable
{
    const string StatsKey = "rate_game_stats";

    readonly ReactiveProperty<bool> displayPopup = new();
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection connection = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IAnalyticService analyticService = null!;

    [Inject]
    INavigationService navigationService = null!;

    [Inject]
    IStoreService storeService = null!;

    /// <summary>
    /// The definition behind the current prompt. While it is set no further event is matched, and
    /// only UpdateConfigResponded clears it.
    /// </summary>
    RateGameDefinition? triggeredDefinition;
    bool tutorialComplete;

    // Until the stored statistics are known, nothing prompts and nothing may overwrite them.
    bool statsRead;

    public RateGameConfig RateGameConfig { get; private set; } = new();
    public PlayerRateGameStats PlayerRateGameStats { get; private set; } = new();
    public IReadOnlyReactiveProperty<bool> DisplayPopup => displayPopup;

    /// <summary>
    /// With HoursBetweenRatings at 24, a prompt seen 23.5 hours ago still blocks. A new player's
    /// LastSeen is the default date, so for them the wait is already over.
    /// </summary>
    bool MayPrompt =>
        statsRead
        && PlayerRateGameStats is { AlreadyRated: false, NeverShowAgain: false } stats
        && (Time.UtcNow - stats.LastSeen).TotalHours >= RateGameConfig.HoursBetweenRatings;

    public void ResetWinStreak()
    {
        PlayerRateGameStats.WinStreak = 0;
        StoreStats();
    }

    public void ResetPlayerRateGameStats()
    {
        PlayerRateGameStats = new();
        StoreStats();
    }

    public void UpdateConfigSeen()
    {
        // The flag has to fall again, since a reactive property notifies only on a change and the
        // next match could not raise it otherwise.
        displayPopup.Value = false;
        PlayerRateGameStats.SeenRateGameCount++;
        PlayerRateGameStats.LastSeen = Time.UtcNow;
        // This write also saves the definition that PromptIfMatched added to SeenDefinitions
        // without storing it.
        StoreStats();
        SendAnalytic("shown_popup", response: "");
    }

    public void UpdateConfigResponded(RateGameResponse response)
    {
        // An earlier true is kept whatever the new response is. Dismissed leaves the flag as it
        // was, so the player can be asked again after the wait.
        PlayerRateGameStats.AlreadyRated |= response is RateGameResponse.Reviewed or RateGameResponse.Denied;
        StoreStats();
        SendAnalytic("responded", JsonConvert.SerializeObject(response));
        triggeredDefinition = null;
    }

    public void DisplayRateGamePopup()
    {
        if (MayPrompt)
            navigationService.PushState(Routes.RateGame, new() { [Consts.NavigationParams.IsPopup] = true });
    }

    public void RegisterRateGameTriggers(IReadOnlyList<BaseRateGameData> triggers)
    {
        // Where there is no store, nobody can rate the game.
        if (
            !tutorialComplete
            || triggeredDefinition is not null
            || !MayPrompt
            || storeService.GetMarketplaceUrl().Length == 0
        )
            return;

        foreach (var trigger in triggers)
        {
            if (trigger is WinStreakData win)
            {
                // The event arrives without a count, so the raised streak is put into it before
                // matching: with 2 wins stored, this one makes 3 and satisfies a definition whose
                // Wins is 3.
                win.CurrentWinStreak = ++PlayerRateGameStats.WinStreak;
                StoreStats();
            }

            // Only the matching stops after a prompt. The loop goes on, so a win later in the same
            // list still counts towards the streak.
            if (triggeredDefinition is null)
                PromptIfMatched(trigger);
        }
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise() => LoadOnceConnected().Forget();

    async Task LoadOnceConnected()
    {
        await connection.WhenConnected();
        // Neither read waits for the other. Until the configuration arrives, the default one has
        // no definitions and matches nothing; if reading the statistics throws, statsRead stays
        // false and nothing prompts.
        ReadConfig().Forget();
        ReadStats().Forget();
        ftueService
            .FtueProgress.Subscribe(progress =>
                tutorialComplete = progress is not null && !ftueService.GetFtueConfig().HasFtueStepsRemaining(progress)
            )
            .AddTo(disposables);
    }

    async Task ReadConfig()
    {
        var flag = await connection.GetFlag("RateGameConfig", defaultValue: "");
        RateGameConfig = WireJson.Read<RateGameConfig>(flag?.Value) ?? new();
    }

    async Task ReadStats()
    {
        PlayerRateGameStats =
            await connection.GetStorageObject<PlayerRateGameStats>(
                Consts.StorageCollections.PlayerData,
                StatsKey,
                isUser: true
            ) ?? new();
        statsRead = true;
    }

    void StoreStats()
    {
        if (statsRead)
            connection
                .WriteStorageObjects(
                    ConnectionCalls.PrivateObject(Consts.StorageCollections.PlayerData, StatsKey, PlayerRateGameStats)
                )
                .Forget();
    }

    void PromptIfMatched(BaseRateGameData trigger)
    {
        var seen = PlayerRateGameStats.SeenDefinitions;
        // Find stops at the first match, so the configured order decides. With Wins 3 listed
        // before Wins 5, a streak of 5 picks the 3 unless that has been seen.
        triggeredDefinition = RateGameConfig.RateGameDefinitions.Find(definition => definition.Process(trigger, seen));
        if (triggeredDefinition is null)
            return;

        seen.Add(triggeredDefinition);
        displayPopup.Value = true;
        GameLogger.WarningFormat("Triggered rate game popup: {0}", trigger.Trigger);
    }

    void SendAnalytic(string action, string response)
    {
        if (triggeredDefinition is not { } definition)
            return;

        var payload = new RateGameEventPayload(
            action,
            response,
            definition.RateGameTrigger,
            definition.GetValue(),
            PlayerRateGameStats.SeenRateGameCount
        );
        // The round trip through JSON turns the attribute names and enum texts of the payload into
        // the dictionary's keys and values.
        var fields = WireJson.Require<Dictionary<string, object?>>(JsonConvert.SerializeObject(payload));
        analyticService.SendAnalyticEvent("rate_game_popup", fields).Forget();
    }
}
