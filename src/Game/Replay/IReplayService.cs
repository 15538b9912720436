using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.Diffing;

namespace QuillmoorGames.Velk.Game.Replay;

/// <summary>Holds the stored match that is being watched.</summary>
public interface IReplayService
{
    /// <summary>The replay on show, or null.</summary>
    IObservable<ReplayData?> ReplayData { get; }

    void LeaveReplay();
}

/// <summary>A finished match as the server stores it: every state patch from first to last.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Ignore)]
public sealed record ReplayData(
    [property: JsonProperty("match_id")] string? MatchId,
    [property: JsonProperty("state_patch_message")] StatePatchMessage? StatePatchMessage
);
