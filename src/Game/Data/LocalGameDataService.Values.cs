/*
 * Reads and changes the single values of the local record. Getters look straight into the shared
 * data field, while setters hand an edit to Change, or make it themselves and call Changed, so
 * that subscribers hear of it and a delayed save follows. Until the load has finished, getters
 * answer from a default record, which the load then replaces. The Apple token is kept apart, in
 * the secure store.
 */
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Data;

public sealed partial class LocalGameDataService
{
    const string FirstOpenEvent = "first_open_triggered";
    /// <summary>
    /// MoveTokenToSecureStore uses this key too; with another one here, a token moved out of a file
    /// would not be found.
    /// </summary>
    const string AppleTokenKey = "apple_sign_in_user_token";

    public int PlatformLoginsShown
    {
        get => data.PlatformLoginsShown;
        set => Change(save => save.PlatformLoginsShown = value);
    }

    public string? DeviceId
    {
        get => data.DeviceId;
        set
        {
            // Before the load, Save would only log an error, so the immediate write is left out
            // then.
            Change(save => save.DeviceId = value);

            // The only key to an account that may be made in the next moment does not wait for the delayed save.
            if (loaded)
                Save();
        }
    }

    public bool ManualLogin
    {
        get => data.ManualLogin;
        set => Change(save => save.ManualLogin = value);
    }

    public bool FtueEnabled
    {
        get => data.FtueEnabled ?? true;
        set => Change(save => save.FtueEnabled = value);
    }

    public bool SeasonTransitionEnabled
    {
        get => data.SeasonTransitionEnabled ?? true;
        set => Change(save => save.SeasonTransitionEnabled = value);
    }

    public bool FirstOpenTriggered
    {
        // A count above 0 or the stored flag is enough, but the setter writes the count alone:
        // setting true stores 1 over 0 and leaves a 3 as it is.
        get => FirstOpenCounted || data.FirstOpenTriggered == true;
        set
        {
            if (value != FirstOpenCounted)
                Change(save => save.UaEventSends[FirstOpenEvent] = value ? 1 : 0);
        }
    }

    public string? AppleSignInUserId
    {
        get => data.AppleSignInUserId;
        set => Change(save => save.AppleSignInUserId = value);
    }

    public string? AppleSignInUserToken
    {
        get => secureStore[AppleTokenKey];
        // The edit leaves the record as it is; Change is used so that subscribers are told.
        set => Change(_ => secureStore[AppleTokenKey] = value);
    }

    bool FirstOpenCounted => GetUaEventSends(FirstOpenEvent) > 0;

    public void SetLanguage(string? locale) => Change(save => save.Locale = locale);

    public void ViewSeasonPopup(string itemId)
    {
        if (!data.SeenSeasonPopups.Contains(itemId))
            Change(save => save.SeenSeasonPopups.Add(itemId));
    }

    public void ClearSeasonPopup() => Clear(data.SeenSeasonPopups);

    /// <summary>
    /// Once loaded, a new subscriber gets the current name at once, since onChanged replays its
    /// last value. A change of language publishes the record too, but with the same cluster, so
    /// nothing is emitted.
    /// </summary>
    public IObservable<string?> GetCluster() =>
        onChanged.OfType<LocalGameData>().Select(save => save.Cluster).DistinctUntilChanged();

    public void SetCluster(string? cluster)
    {
        if (cluster != data.Cluster)
            Change(save => save.Cluster = cluster);
    }

    public void AddNewCosmetic(CosmeticType type, string itemId)
    {
        // The list must exist before the two lookups below. Adding an empty one is not published.
        data.NewCosmetics.TryAdd(type, []);
        if (!data.NewCosmetics[type].Contains(itemId))
            Change(save => save.NewCosmetics[type].Add(itemId));
    }

    public void RemoveNewCosmetic(CosmeticType type, string itemId)
    {
        if (data.NewCosmetics.TryGetValue(type, out var items) && items.Remove(itemId))
            Changed();
    }

    public void ClearNewCosmetics(CosmeticType type) => Clear(data.NewCosmetics.GetValueOrDefault(type));

    public void ClearNewCosmetics() => Clear(data.NewCosmetics);

    public void SetCollectionLevelSeen(string userId, int collectionLevel)
    {
        // With 5 stored, 4 is ignored, 7 replaces it, and 5 is published again unchanged.
        if (!data.LastCollectionLevelSeenForUserId.TryGetValue(userId, out var seen) || collectionLevel >= seen)
            Change(save => save.LastCollectionLevelSeenForUserId[userId] = collectionLevel);
    }

    public bool HasSeenCollectionLevel(string? userId, int collectionLevel, bool setIfNotExist = false)
    {
        if (string.IsNullOrEmpty(userId))
            return false;
        if (data.LastCollectionLevelSeenForUserId.TryGetValue(userId, out var seen))
            return seen >= collectionLevel;

        // Reached only for a user with no level, who then gets this one. A stored 5 asked about 6
        // has already returned false and stays 5.
        if (setIfNotExist)
            SetCollectionLevelSeen(userId, collectionLevel);
        return setIfNotExist;
    }

    public void ClearCollectionLevelSeen(string? userId = null)
    {
        if (string.IsNullOrEmpty(userId))
            Clear(data.LastCollectionLevelSeenForUserId);
        else if (data.LastCollectionLevelSeenForUserId.Remove(userId))
            Changed();
    }

    public void IncrementUaEventSends(string? id, int amount = 1)
    {
        if (!string.IsNullOrEmpty(id))
            Change(save => save.UaEventSends[id] = GetUaEventSends(id) + amount);
    }

    public int GetUaEventSends(string? id) => string.IsNullOrEmpty(id) ? 0 : data.UaEventSends.GetValueOrDefault(id);

    public decimal? GetUAFtueStep() => data.UaFtueStep;

    public void SetUAFtueStep(decimal step)
    {
        // With no step stored yet, the comparison holds for any step, even 0.
        if (step != data.UaFtueStep)
            Change(save => save.UaFtueStep = step);
    }

    public void SetDeviceScore(DeviceScore score) => Change(save => save.DeviceScore = score);

    public void SetDefaultSettings(DefaultSettings settings) => Change(save => save.DefaultSettings = settings);

    public void SetResolutionScales(Dictionary<ResolutionScale, float>? scales) =>
        Change(save => save.ResolutionScales = scales);

    /// <summary>
    /// Null and empty collections are left alone, so nothing is published or saved for them. The
    /// items must belong to the record, because the edit ignores its argument.
    /// </summary>
    void Clear<T>(ICollection<T>? items)
    {
        if (items is { Count: > 0 })
            Change(_ => items.Clear());
    }
}
