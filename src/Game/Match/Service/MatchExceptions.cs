using Games.Quillmoor.Errors;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>The server did not take a turn.</summary>
public class InputException(string code, string message) : ClientException(code, message, null);

/// <summary>The turn broke a rule.</summary>
public sealed class InputInvalid(string? error) : InputException("match_input_exception", error ?? "");

/// <summary>The turn came too late.</summary>
public sealed class InputMaxTime()
    : InputException("match_input_max_time", "Sending input took longer than the maximum allowed time");

/// <summary>The turn was sent too often.</summary>
public sealed class InputMaxAttempts()
    : InputException("match_input_max_attempts", "Sending input took more than the max attempts");

/// <summary>The server refused a concession.</summary>
public sealed class InvalidInput() : Exception("the input payload sent was declared invalid by the server");

/// <summary>The match screen waited too long for its first state.</summary>
public sealed class MatchLoadTimeout(string message, Exception? inner = null)
    : ClientException("match_load_timeout", message, inner);

/// <summary>The animation from one state to the next failed.</summary>
public sealed class MatchModelTransitionException(Exception inner)
    : ClientException(
        "match_model_transition_exception",
        "There was an exception while transitioning to the next match state",
        inner
    );

/// <summary>No screen model could be built from a state.</summary>
public sealed class MatchModelCreationException(Exception inner)
    : ClientException("match_model_creation_exception", "There was an exception while creating the match model", inner);

/// <summary>A screen model could not be shown.</summary>
public sealed class MatchModelSetException(Exception inner)
    : ClientException("match_model_set_exception", "There was an exception while setting the next match model", inner);
