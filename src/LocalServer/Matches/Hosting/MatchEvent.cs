using System.Text.Json.Serialization;
using QuillmoorGames.Velk.LocalServer.Matches.Wire;

namespace QuillmoorGames.Velk.LocalServer.Matches.Hosting;

/// <summary>Something from outside that moves a match on.</summary>
[JsonDerivedType(typeof(Arrival), "arrival")]
[JsonDerivedType(typeof(Attendance), "attendance")]
[JsonDerivedType(typeof(Message), "message")]
[JsonDerivedType(typeof(TimeUp), "time_up")]
[JsonDerivedType(typeof(Restart), "restart")]
[JsonDerivedType(typeof(NewStart), "new_start")]
abstract record MatchEvent(DateTimeOffset Time);

/// <summary>A player came for the first time.</summary>
sealed record Arrival(DateTimeOffset Time, string UserId) : MatchEvent(Time);

/// <summary>One player's wait for the other, who has gone, begins, stops, goes on, or is over.</summary>
sealed record Attendance(DateTimeOffset Time, Absence? Absence) : MatchEvent(Time);

sealed record Message(DateTimeOffset Time, string UserId, ClientOp Op, byte[] Data) : MatchEvent(Time);

sealed record TimeUp(DateTimeOffset Time) : MatchEvent(Time);

/// <summary>The match goes on after it stood still, as when the server was away.</summary>
/// <param name="Time">When it goes on.</param>
/// <param name="StoodSince">When it is last known to have run. After a restart of the server, that is its latest event.</param>
sealed record Restart(DateTimeOffset Time, DateTimeOffset StoodSince) : MatchEvent(Time);

/// <summary>The player of a lesson has started the game again, and goes on from here.</summary>
sealed record NewStart(DateTimeOffset Time) : MatchEvent(Time);
