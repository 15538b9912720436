/*
 * Keeps one record in memory and mirrors it to a file and its copy. Load reads the file, falls
 * back on the copy if it must, and publishes the record. Change and Changed then publish an edit
 * and request a save, and the debounce set up in Initialise turns a burst of requests into one
 * call of Save. Nothing is written before a load has succeeded, and Dispose writes what is still
 * waiting.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Reactive;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Data;

/// <inheritdoc cref="ILocalGameDataService"/>
public sealed partial class LocalGameDataService : ILocalGameDataService, IDisposable
{
    /// <summary>
    /// Counted from the last request: changes at 0, 0.6 and 1.2 seconds give one write at 2.2.
    /// </summary>
    static readonly TimeSpan SaveDelay = TimeSpan.FromSeconds(1);

    readonly BehaviorSubject<LocalGameData?> onChanged = new(null);
    readonly Subject<Unit> onSave = new();
    readonly CompositeDisposable disposables = [];

    [Inject]
    ISettingsService settingsService = null!;

    [Inject]
    IFileIo fileIo = null!;

    [Inject]
    ISecureStore secureStore = null!;

    LocalGameData data = new();
    /// <summary>
    /// Set once a read has succeeded. Without it, Save could replace a file that failed to load
    /// with default values.
    /// </summary>
    bool loaded;
    bool savePending;

    /// <summary>Only this record knows the player's account on a device, so it is kept twice.</summary>
    static string CopyPath => LocalGameDataPath + ".copy";

    public static string LocalGameDataPath => Path.Combine(PersistentStore.InternalStorage, "savedata.sav");

    public IObservable<LocalGameData?> OnChanged => onChanged;

    public IObservable<Unit> Load() => ReadFile().ToOutcome();

    public IObservable<Unit> Save()
    {
        if (!loaded)
        {
            GameLogger.Error("Local game data save failed: Data has not been loaded yet.");
            return Observable.Return(Unit.Default);
        }

        // Cleared before the write begins, so that a change made while it runs, or its failure,
        // can set it again.
        savePending = false;
        var write = fileIo.Save(data, LocalGameDataPath);
        write.Subscribe(_ => { }, OnSaveFailed);
        fileIo.Save(data, CopyPath);
        return write;
    }

    public void Dispose()
    {
        // The debounce and the binding of settings end first, so neither can start anything after
        // the last save.
        disposables.Dispose();
        DisposeSettings();
        if (loaded && savePending)
            Save();
        fileIo.Flush();
    }

    [CheatGUI("Data")]
    static void CheatGUI(ILocalGameDataService gameDataService)
    {
        if (Gui.Button("Copy savedata.sav to clipboard"))
            File.ReadAllText(LocalGameDataPath).CopyToClipboard();
        if (Gui.Button("Clear seen season popups"))
            gameDataService.ClearSeasonPopup();
    }

    [Inject]
    void Initialise()
    {
        onSave.Debounce(SaveDelay).Subscribe(_ => Save()).AddTo(disposables);
        onChanged.OfType<LocalGameData>().Subscribe(BindSettings).AddTo(disposables);
    }

    async Task ReadFile()
    {
        // Loading again must not undo changes that are still waiting to be written.
        if (loaded && savePending)
            _ = Save();

        (data, var needsSave) = await ReadOrRecover();
        // Both flags are set before the record is published: BindSettings stops short while loaded
        // is false, and a subscriber's change must be able to raise savePending again.
        loaded = true;
        savePending = false;

        // Moved before publication, so that subscribers find the token in its new place. The save
        // that follows writes the file without it.
        var heldToken = MoveTokenToSecureStore();
        onChanged.OnNext(data);
        if (needsSave || heldToken)
            RequestSave();
    }

    async Task<LoadedData> ReadOrRecover()
    {
        try
        {
            // A missing copy also asks for a save, since Save writes both files.
            if (await fileIo.Load<LocalGameData>(LocalGameDataPath).FirstValue() is { } stored)
                return new(stored, NeedsSave: !File.Exists(CopyPath));

            // A power cut can leave a file with nothing in it, or none if a damaged one had just been set aside.
            return new(await ReadCopy() ?? new(), NeedsSave: true);
        }
        catch (Exception exception)
        {
            GameLogger.Error($"Local game data load failed: '{exception.Message}'");
            // Only a JSON error leads to the file being set aside; after another failure it stays
            // in place for the next load.
            if (exception is not JsonException)
                throw;

            // A damaged file would fail every later start too. It may still hold the login, so it is kept.
            GameLogger.Warning($"The save file was kept as '{await fileIo.SetAside(LocalGameDataPath)}'.");
            if (await ReadCopy() is { } copy)
                return new(copy, NeedsSave: true);

            GameLogger.Warning("There is no copy of it. The next load starts a new one.");
            throw;
        }
    }

    /// <summary>
    /// Null also stands for a damaged copy; other errors reach the caller.
    /// </summary>
    async Task<LocalGameData?> ReadCopy()
    {
        try
        {
            return await fileIo.Load<LocalGameData>(CopyPath).FirstValue();
        }
        catch (JsonException)
        {
            return null;
        }
    }

    bool MoveTokenToSecureStore()
    {
        if (data.AppleSignInUserToken is not { } token)
            return false;

        secureStore[AppleTokenKey] = token;
        data.AppleSignInUserToken = null;
        return true;
    }

    void OnSaveFailed(Exception exception)
    {
        // No retry starts here; the save after the next change, a reload or Dispose writes the
        // record.
        savePending = true;
        GameLogger.Error($"Local game data save failed: '{exception.Message}'");
    }

    void Change(Action<LocalGameData> edit)
    {
        edit(data);
        Changed();
    }

    void Changed()
    {
        onChanged.OnNext(data);
        RequestSave();
    }

    void RequestSave()
    {
        savePending = true;
        onSave.OnNext(Unit.Default);
    }

    /// <summary>The result of a load. A record that either file lacked has yet to be written.</summary>
    readonly record struct LoadedData(LocalGameData Data, bool NeedsSave);
}
