namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Whether the player is setting up a private game, and which side of it.</summary>
public sealed record PrivateGameInfo(bool MakingPrivateGame = false, bool Joining = false, string LobbyCode = "")
{
    public bool CanPlay => !Joining || LobbyCodeIsValid(LobbyCode);

    public static bool LobbyCodeIsValid(string? code) => code is { Length: 4 } && code.All(char.IsAsciiLetterOrDigit);
}
