namespace QuillmoorGames.Velk.Scenes;

/// <summary>Where the game sends a player for help and for the small print.</summary>
public static class Addresses
{
    public const string Support = "support@velk.example";
    public const string PrivacyPolicy = "https://quillmoor.example/privacy-policy";
    public const string TermsOfService = "https://velk.example/terms-of-service";
}
