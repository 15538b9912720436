namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Where the player stands with the server's matches.</summary>
public enum UserMatchStates
{
    NotInMatch,

    /// <summary>A search has been sent, so there may be a match by now.</summary>
    FindingMatch,

    /// <summary>A match goes on without the player, who may return to it.</summary>
    DisconnectedFromMatch,
    InMatch,
}
