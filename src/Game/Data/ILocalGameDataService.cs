using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Data;

/// <summary>Owns the local save file: publishes every change, and writes it a second after the last.</summary>
public interface ILocalGameDataService
{
    /// <summary>The record after the load and after every change (always the same object); null before the load.</summary>
    IObservable<LocalGameData?> OnChanged { get; }

    int PlatformLoginsShown { get; set; }
    string? DeviceId { get; set; }
    bool ManualLogin { get; set; }
    bool FtueEnabled { get; set; }
    bool SeasonTransitionEnabled { get; set; }
    bool FirstOpenTriggered { get; set; }
    string? AppleSignInUserId { get; set; }
    string? AppleSignInUserToken { get; set; }

    void SetLanguage(string? locale);
    void ViewSeasonPopup(string itemId);
    void ClearSeasonPopup();

    /// <summary>Starts reading the file at once; the stream fires when the record has been published.</summary>
    IObservable<Unit> Load();

    /// <summary>Starts writing the file at once; the stream fires when it is on disk.</summary>
    IObservable<Unit> Save();

    /// <summary>The saved cluster name, from the load on, whenever it differs from the last.</summary>
    IObservable<string?> GetCluster();
    void SetCluster(string? cluster);

    void AddNewCosmetic(CosmeticType type, string itemId);
    void RemoveNewCosmetic(CosmeticType type, string itemId);
    void ClearNewCosmetics(CosmeticType type);
    void ClearNewCosmetics();

    /// <summary>Never lowers a stored level.</summary>
    void SetCollectionLevelSeen(string userId, int collectionLevel);
    bool HasSeenCollectionLevel(string? userId, int collectionLevel, bool setIfNotExist = false);

    /// <summary>Forgets one user's level, or everyone's for an empty id.</summary>
    void ClearCollectionLevelSeen(string? userId = null);

    void IncrementUaEventSends(string? id, int amount = 1);
    int GetUaEventSends(string? id);
    decimal? GetUAFtueStep();
    void SetUAFtueStep(decimal step);

    void SetDeviceScore(DeviceScore score);
    void SetDefaultSettings(DefaultSettings settings);
    void SetResolutionScales(Dictionary<ResolutionScale, float>? scales);
}
