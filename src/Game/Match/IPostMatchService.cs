using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>Keeps the results of finished matches until the player has seen them.</summary>
public interface IPostMatchService
{
    /// <summary>Hands out the oldest result that is still waiting.</summary>
    bool CheckForPostMatches([NotNullWhen(true)] out NotificationData? data);

    /// <summary>The result of one match, if it is waiting.</summary>
    NotificationData? ResultOf(string? matchId);

    /// <summary>Forgets every waiting result, here and on the server. Never fails.</summary>
    Task ClearPostMatches();
}
