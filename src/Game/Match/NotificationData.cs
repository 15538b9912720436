using Games.Quillmoor.Navigation;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>The result of a match, as the server's notification carries it.</summary>
public sealed record NotificationData(
    [property: JsonProperty("match_id")] string? MatchId,
    [property: JsonProperty("card_xp_gain")] Dictionary<string, CardXpGain>? CardXpGain,
    [property: JsonProperty("end_match_stake")] int EndMatchStake,
    [property: JsonProperty("stake_enabled")] bool StakeEnabled,
    [property: JsonProperty("rank_enabled")] bool RankEnabled
)
{
    /// <summary>Null for a draw.</summary>
    [JsonProperty("won")]
    public bool? Won { get; init; }

    /// <summary>What the player's rank gained or lost; null when the match left it alone.</summary>
    [JsonProperty("favour_change")]
    public int? FavourChange { get; init; }

    /// <summary>The rank before the match and after it, whatever has become of it since; absent from the results of an older server.</summary>
    [JsonProperty("rank_change")]
    public RankChangeNotificationContent? RankChange { get; init; }

    [JsonProperty("win_reason")]
    public WinReason WinReason { get; init; }

    /// <summary>False for a duel in which somebody never played a card, and which therefore pays nothing.</summary>
    [JsonProperty("counts")]
    public bool Counts { get; init; } = true;

    /// <summary>The player's score and the rival's; absent from the results of an older server.</summary>
    [JsonProperty("scores")]
    public int[]? Scores { get; init; }

    /// <summary>What the match paid, by currency id.</summary>
    [JsonProperty("currencies")]
    public Dictionary<string, int>? Currencies { get; init; }

    /// <summary>Null if there was none to gain, as at the season's last level.</summary>
    [JsonProperty("season_pass_experience")]
    public int? SeasonPassExperience { get; init; }

    /// <summary>When the season ends, or ended, in which the match counts; absent from the results of an older server.</summary>
    [JsonProperty("season_end_time")]
    public DateTime? SeasonEndTime { get; init; }

    /// <summary>Opens the post-match screen on this result.</summary>
    public void Navigate(INavigationService navigationService)
    {
        var parameters = new Parameters
        {
            [Consts.NavigationParams.IsPopup] = false,
            [Consts.NavigationParams.ReturnURL] = Routes.Frontend,
            [Consts.NavigationParams.MatchId] = MatchId,
            [Consts.NavigationParams.EndMatchStake] = EndMatchStake,
            [Consts.NavigationParams.StakeEnabled] = StakeEnabled,
            [Consts.NavigationParams.RankEnabled] = RankEnabled,
        };
        if (CardXpGain is not null)
            parameters[Consts.NavigationParams.XpChanges] = CardXpGain;
        navigationService.PushState(Routes.PostMatch, parameters);
    }
}
