namespace QuillmoorGames.Velk.Game.Network;

/// <summary>What an attempt to get back into a match leaves the caller to do.</summary>
public enum RejoinOutcome
{
    /// <summary>The player is in no match, and free to look for one.</summary>
    NoMatch,

    /// <summary>There is a match to show: the player is back in it, or it has ended and its replay has been loaded.</summary>
    Rejoined,

    /// <summary>
    /// Nothing. The connection was lost again, and the next one brings another attempt; or the player has been told
    /// that the match is lost.
    /// </summary>
    Unsettled,
}
