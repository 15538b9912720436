namespace QuillmoorGames.Velk.Game.Socials;

/// <summary>The links to the game's social media pages.</summary>
public interface ISocialService
{
    /// <summary>Null until the first refresh, and when the server has none.</summary>
    IObservable<SocialConfig?> SocialConfig { get; }

    Task RefreshSocial();
}
