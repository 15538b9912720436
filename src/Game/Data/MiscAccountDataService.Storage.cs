/*
 * Reads the account record from Nakama storage and writes it back, naming the version it last knew
 * so that the server can refuse to overwrite another device's work. Requests pass through onSave
 * and its delay to SaveUnlessSaving, which saves now, after the running save or after a reconnect.
 * When the version is refused, the stored record is read and merged into this one. Nothing is
 * written before a load has succeeded.
 */
using Nakama;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Reactive;

namespace QuillmoorGames.Velk.Game.Data;

public sealed partial class MiscAccountDataService
{
    public const string StorageKey = "miscsavedata";

    // The server accepts this version only while the object does not exist.
    const string NotYetStored = "*";

    static readonly TimeSpan SaveDelay = TimeSpan.FromSeconds(10);

    readonly Subject<Unit> onSave = new();
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection nakamaConnection = null!;

    /// <summary>
    /// Follows the record as last read or acknowledged: if a read brings version 1, the write names
    /// 1, the reply brings 2, and the next write names 2.
    /// </summary>
    string? dataVersion;
    bool loaded;
    bool saving;
    bool saveWhenDone;
    bool saveOnReconnect;

    public IObservable<Unit> Load() => LoadRecord().ToOutcome();

    public IObservable<Unit> Save()
    {
        if (loaded)
            return SaveRecord().ToOutcome();

        GameLogger.Error("Account data save failed: Data has not been loaded yet.");
        return Observable.Return(Unit.Default);
    }

    public void Dispose() => disposables.Dispose();

    [Inject]
    void Initialise()
    {
        onSave.Debounce(SaveDelay).Subscribe(_ => SaveUnlessSaving()).AddTo(disposables);
        nakamaConnection
            .Connected.Where(connected => connected && saveOnReconnect)
            .ObserveOnMainThread()
            .Subscribe(_ =>
            {
                // Cleared first, so that a second reconnect does not ask again.
                saveOnReconnect = false;
                RequestSave();
            })
            .AddTo(disposables);
    }

    /// <summary>
    /// Each request restarts the ten seconds: changes at 0, 4 and 9 seconds give one write at 19.
    /// </summary>
    void RequestSave() => onSave.OnNext(Unit.Default);

    void SaveUnlessSaving()
    {
        // The account may have been deleted while the save was waiting.
        if (nakamaConnection.GetSession() is null)
            saveOnReconnect = true;
        else if (saving)
            saveWhenDone = true;
        else
            Save();
    }

    async Task LoadRecord()
    {
        try
        {
            (accountData, var needsSave, dataVersion) = await Read();
            // Not reached when the read fails, so an earlier record and its version stay in use.
            loaded = true;
            onChanged.OnNext(accountData);
            if (needsSave)
                RequestSave();
        }
        catch (Exception exception)
        {
            GameLogger.Error($"Account data load failed: '{exception.Message}'");
            throw;
        }
    }

    async Task SaveRecord()
    {
        // Set before the first await, so that a delayed save coming due meanwhile sees it and sets
        // saveWhenDone instead.
        saving = true;
        try
        {
            dataVersion = await Write();
            saveOnReconnect = false;
        }
        catch (Exception exception)
        {
            GameLogger.Error($"Account data save failed: '{exception.Message}'");
            saveOnReconnect |= !nakamaConnection.Connected.Current();
            // A NoAnswer is tried again after the delay. If the server did store that write, the
            // retry names an old version and ends in the merge below.
            saveWhenDone |= exception is NoAnswer;
            if (IsVersionConflict(exception))
                await MergeStoredRecord();
            throw;
        }
        finally
        {
            saving = false;
            if (saveWhenDone)
                RequestSave();
            saveWhenDone = false;
        }
    }

    // Another device has written since this one read. The lists only record what has been seen, so both sides are kept.
    async Task MergeStoredRecord()
    {
        (var stored, _, dataVersion) = await Read();
        // The stored version has just been taken over, so the next write can pass the check. A
        // list of a and b here and one of b and c there become a, b, c. ShowHiddenCards is not
        // merged and keeps this device's value.
        accountData.SeenInAppMessages.AddRange([.. stored.SeenInAppMessages.Except(accountData.SeenInAppMessages)]);
        accountData.TimelinesPlayed.AddRange([.. stored.TimelinesPlayed.Except(accountData.TimelinesPlayed)]);
        accountData.SeenCards.UnionWith(stored.SeenCards);
        Changed();
    }

    static bool IsVersionConflict(Exception exception) =>
        exception is StorageVersionCheckFailed
        || exception.Message.Contains("version check failed", StringComparison.Ordinal);

    async Task<LoadedData> Read()
    {
        var stored = await nakamaConnection.GetStorageObject(Consts.StorageCollections.PlayerData, StorageKey, true);
        if (stored?.Value is null)
            return new(new(), NeedsSave: true, NotYetStored);

        // Broken JSON throws and fails the read, rather than passing for an empty record. The JSON
        // text null gives a new record under the stored version, since the object does exist.
        var record = JsonConvert.DeserializeObject<AccountData>(stored.Value);
        return new(record ?? new(), NeedsSave: record is null, stored.Version);
    }

    async Task<string?> Write()
    {
        var session = await nakamaConnection.GetConnectedSession();
        // Built after the wait for a session, so that changes made during that wait are included.
        var write = new WriteStorageObject
        {
            Collection = Consts.StorageCollections.PlayerData,
            Key = StorageKey,
            Value = JsonConvert.SerializeObject(accountData),
            Version = dataVersion,
        };
        var reply = await nakamaConnection.Client.WriteStorageObjectsAsync(session, [write]);
        return reply.Acks.FirstOrDefault()?.Version;
    }

    /// <summary>The result of a read, with the version that the next write must name.</summary>
    readonly record struct LoadedData(AccountData Data, bool NeedsSave, string Version);
}
