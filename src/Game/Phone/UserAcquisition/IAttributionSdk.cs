using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UserAcquisition;

/// <summary>The attribution SDK. It holds what it is given before it has been started.</summary>
public interface IAttributionSdk
{
    /// <summary>Starts in the production environment.</summary>
    void Start(string? appToken);

    /// <summary>Sent with every later event.</summary>
    void AddGlobalCallbackParameter(string key, string value);

    void SetPushToken(string token);

    void TrackThirdPartySharing(string partner, IReadOnlyDictionary<string, string> options);

    void TrackEvent(string eventToken);
}

/// <summary>The tokens that the attribution service has issued for the game: the configuration's "attribution" section.</summary>
public sealed class AttributionConfiguration
{
    [JsonProperty("appToken")]
    public string? AppToken { get; set; }

    [JsonProperty("eventTokens")]
    public UserAcquisitionService.AdjustEventNames EventTokens { get; set; } = new();
}

/// <summary>For a desktop, which has no such SDK: it sends nothing anywhere, and keeps the tokens out of the log.</summary>
public sealed class OfflineAttributionSdk : IAttributionSdk
{
    public void Start(string? appToken) => GameLogger.Debug("Attribution: started");

    public void AddGlobalCallbackParameter(string key, string value) => GameLogger.Debug($"Attribution: {key} set");

    public void SetPushToken(string token) => GameLogger.Debug("Attribution: push token set");

    public void TrackThirdPartySharing(string partner, IReadOnlyDictionary<string, string> options) =>
        GameLogger.Debug($"Attribution: sharing with {partner}: {options.PrintKeyValues()}");

    public void TrackEvent(string eventToken) => GameLogger.Debug("Attribution: event tracked");
}
