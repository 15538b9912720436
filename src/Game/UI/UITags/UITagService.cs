/*
 * Holds the current tag configuration in one subject and turns it into a live stream of entries
 * per area. Each emission of tutorial progress starts UpdateConfigFlag, which fetches the flag,
 * parses it and publishes the result; every stream from GetEntry then looks its areas up again.
 * The developer toggle feeds the same path, publishing an empty configuration in place of the
 * fetched one.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.UI.UITags;

/// <summary>Live operations' say over which areas of the interface are available.</summary>
public interface IUITagService
{
    Task UpdateConfigFlag();
    IObservable<UITagConfigEntry> GetEntry(UITagID id);
    IObservable<UITagConfigEntry> GetEntry(IReadOnlyList<UITagID> ids);
}

/// <summary>Reads the flag again whenever the player's tutorial progress changes. If that fails, nothing is restricted.</summary>
public sealed class UITagService : IUITagService, IDisposable
{
    const string DisabledPreference = "disable_satori_ui_tags";

    /// <summary>
    /// Starts empty, so a subscriber gets an entry at once, before the first fetch has ended.
    /// </summary>
    readonly BehaviorSubject<UITagConfig> config = new([]);
    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection nakamaConnection = null!;

    public static bool DisableUITags
    {
        get => Application.Current.Preferences.GetString(DisabledPreference, "false") == "true";
        set => Application.Current.Preferences.SetString(DisabledPreference, value ? "true" : "false");
    }

    public async Task UpdateConfigFlag()
    {
        await MainThread.Switch();
        config.OnNext(DisableUITags ? [] : await Fetch());
    }

    public IObservable<UITagConfigEntry> GetEntry(UITagID id) => config.Select(current => current.GetForId(id));

    public IObservable<UITagConfigEntry> GetEntry(IReadOnlyList<UITagID> ids) =>
        config.Select(current => current.GetForIds(ids));

    public void Dispose() => disposables.Clear();

    [CheatGUI("Frontend UI")]
    static void CheatGUI(IUITagService service)
    {
        var disabled = Gui.Toggle(DisableUITags, "Disable Satori UITagConfig");
        // The panel hands back the current value while nobody clicks, so only a real change is
        // stored and triggers a new fetch.
        if (disabled == DisableUITags)
            return;

        DisableUITags = disabled;
        service.UpdateConfigFlag().Forget();
    }

    [Inject]
    void Initialise(IFtueService ftueService) =>
        ftueService.FtueProgress.Subscribe(_ => UpdateConfigFlag().Forget()).AddTo(disposables);

    async Task<UITagConfig> Fetch()
    {
        try
        {
            var flag = await nakamaConnection.GetFlag("UITagConfig", "{}");
            // A missing flag or value is read as an empty object, and text that deserialises to
            // null gives an empty configuration.
            return JsonConvert.DeserializeObject<UITagConfigFlag>(flag?.Value ?? "{}")?.ToUITagConfig() ?? [];
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            GameLogger.ErrorFormat("Failed to update UI Tag config from flag! {0}", error);
            return [];
        }
    }
}
