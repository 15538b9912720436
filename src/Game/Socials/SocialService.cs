/*
 * Fetches the shared social links on request and hands them to subscribers through a
 * BehaviorSubject, which replays the latest value to late ones.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Socials;

/// <summary>Reads the social media links from the server's storage.</summary>
public sealed class SocialService(INakamaConnection connection) : ISocialService
{
    readonly BehaviorSubject<SocialConfig?> socialConfig = new(null);

    public IObservable<SocialConfig?> SocialConfig => socialConfig;

    /// <summary>
    /// OnNext runs only after the read completes, so a read that throws leaves the previous links
    /// in place.
    /// </summary>
    public async Task RefreshSocial() =>
        socialConfig.OnNext(
            await connection.GetStorageObject<SocialConfig>(
                Consts.StorageCollections.StaticData,
                "socials",
                isUser: false
            )
        );
}
