namespace QuillmoorGames.Velk.Scenes;

/// <summary>Where the game sends a player for help.</summary>
public static class Addresses
{
    public const string Support = "support@velk.example";
}
