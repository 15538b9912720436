namespace QuillmoorGames.Velk.Game.Network;

/// <summary>How an attempt to get back into a match ended.</summary>
public enum RejoinOutcome
{
    /// <summary>The server has no match for the player, who is free to look for one.</summary>
    NoMatch,

    /// <summary>There is a match to show: the player is back in it, or it has ended and its replay has been loaded.</summary>
    Rejoined,

    /// <summary>The match is lost to the player, who has been told, and is led on once they have read it.</summary>
    Lost,

    /// <summary>Nobody knows. The connection was lost again, or the old one still takes the player's place.</summary>
    Unanswered,

    /// <summary>Nobody knows either: the server answered, but would not say, or did not let the player in.</summary>
    Refused,
}
