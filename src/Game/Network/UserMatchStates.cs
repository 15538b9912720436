namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The player's relation to a match, as the connection sees it.</summary>
public enum UserMatchStates
{
    NotInMatch,
    FindingMatch,
    DisconnectedFromMatch,
    InMatch,
}
