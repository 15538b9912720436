namespace QuillmoorGames.Velk.Game.DailyTasks;

/// <summary>The player's tasks, and the events that group them.</summary>
public interface IChallengeEventService
{
    /// <summary>Every task, by its id.</summary>
    IObservable<Dictionary<string, Challenge>> Challenges { get; }

    IObservable<string[]> ChallengeEventIds { get; }

    /// <summary>The id of the event in which a task of this definition waits to be claimed, once there is one.</summary>
    IObservable<string> GetEventIdForClaimableChallenge(string challengeDataId);

    /// <summary>Fetches one event without publishing it.</summary>
    Task<ChallengeEvent> GetChallengeEvent(GetUserChallengeEventRequest request, bool updateChallenges);

    Task ClaimChallenge(ClaimUserChallengeRequest request);

    /// <summary>Claims the milestones that an event has reached.</summary>
    Task ClaimChallengeEvent(ClaimUserChallengeRewardsRequest request);

    Challenge? GetChallenge(string id);

    ChallengeEvent UserChallengeEventToChallengeEvent(UserChallengeEvent? userChallengeEvent);

    /// <summary>Fetches every event without publishing them.</summary>
    Task<Dictionary<string, ChallengeEvent>> GetChallengeEvents(bool updateChallenges);

    /// <summary>The id of an event's badge.</summary>
    string GetCtaName(string challengeEventId);

    string GetTabName(string challengeEventId);

    /// <summary>An event as it changes: null until it is known, and complete when the server drops it.</summary>
    IObservable<ChallengeEvent?> GetDailyTaskEvent(string? challengeEventId);

    Task UpdateUserChallengeEvent(string challengeEventId, bool updateChallenges);

    Task UpdateUserChallengeEvents(bool updateChallenges);
}
