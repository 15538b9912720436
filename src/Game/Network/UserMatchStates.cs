namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Where the player stands with the server's matches.</summary>
public enum UserMatchStates
{
    NotInMatch,

    /// <summary>The matchmaker looks for an opponent.</summary>
    FindingMatch,

    /// <summary>A match goes on without the player, who may return to it.</summary>
    DisconnectedFromMatch,
    InMatch,
}
