namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Where the player stands with the server. Only what it says of the search or the match in question changes that.</summary>
public enum UserMatchStates
{
    NotInMatch,

    /// <summary>A search has been sent, so there may be a match by now.</summary>
    FindingMatch,

    /// <summary>A lost connection has led the player out of a match that goes on.</summary>
    DisconnectedFromMatch,
    InMatch,

    /// <summary>The player has given the match up, and the server may not have heard of it.</summary>
    RetreatedFromMatch,
}
