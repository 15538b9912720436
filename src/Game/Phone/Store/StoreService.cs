using Games.Quillmoor.Config;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Store;

/// <summary>Knows where the game is offered, for updating and rating it.</summary>
public interface IStoreService
{
    /// <summary>The address of the game's page in this platform's store; empty when it has none.</summary>
    string GetMarketplaceUrl();
}

/// <summary>Takes the store addresses from the configuration.</summary>
public sealed class StoreService(IConfigService configService) : IStoreService
{
    public string GetMarketplaceUrl()
    {
        var pages = configService.GetConfig<StorePages>("/store").Current();
        return (OperatingSystem.IsIOS() ? pages.AppStore : pages.Default) ?? "";
    }

    readonly record struct StorePages(
        [property: JsonProperty("appStoreUrl")] string? AppStore,
        [property: JsonProperty("url")] string? Default
    );
}
