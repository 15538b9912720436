/*
 * Fetches mock match configurations, exports them and starts matches from them. The two Update
 * methods set their list to null, which the panel shows as loading, and assign the new one only
 * when it is complete. StartMockMatch takes the configuration's text, whatever its source, asks
 * the server for a match, joins it and opens the match screen. Initialise follows the connection's
 * match, so that the panel can withdraw its controls during one.
 */
using Games.Quillmoor.Navigation;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>Starts a match that the server sets up from a configuration: one that it stores, or a developer's file.</summary>
public sealed partial class MockMatchService : IDisposable
{
    const string ConfigCollection = "mock_match_configs";
    const string LocalConfigFolder = "MockMatchConfigs";
    /// <summary>
    /// The most entries asked of the server, in the single page that is fetched.
    /// </summary>
    const int PageSize = 100;

    readonly CompositeDisposable disposables = [];

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    INavigationService navigationService = null!;

    volatile bool inMatch;

    /// <summary>By storage key; null while they are being fetched.</summary>
    OrderedDictionary<string, string>? remoteConfigs;

    /// <summary>By file name; null while they are being read.</summary>
    OrderedDictionary<string, string>? localConfigs;

    static string LocalConfigPath => Path.Combine(PersistentStore.InternalStorage, LocalConfigFolder);

    /// <summary>Writes a configuration out, indented, and asks the developer where to keep it.</summary>
    public static async Task DownloadConfig(string fileName, string fileData)
    {
        // A storage key may contain slashes, and only its last part names the file: "tests/duel"
        // becomes "duel.json".
        var name = Path.GetFileName(fileName.Replace('\\', '/')) + ".json";
        var folder = Directory.CreateDirectory(Path.Combine(PersistentStore.InternalStorage, "Exports"));
        var path = Path.Combine(folder.FullName, name);
        // Reformat runs first, so text that is not JSON throws before the file is written. The
        // export stays in this folder even if the developer then picks no destination.
        await File.WriteAllTextAsync(path, MockMatchFile.Reformat(fileData, Formatting.Indented)).Tracked();

        // Copying a file onto itself would fail, so picking the export itself as the destination
        // skips the copy.
        if (await Application.Current.Platform.PickDestination(name) is { } destination && destination != path)
            File.Copy(path, destination, overwrite: true);
    }

    public async Task UpdateRemoteMockMatchConfigs()
    {
        remoteConfigs = null;
        var session = await nakamaConnection.GetConnectedSession();
        var page = await nakamaConnection.Client.ListUsersStorageObjectsAsync(
            session,
            ConfigCollection,
            Consts.Users.ServerUserId,
            PageSize
        );
        remoteConfigs = new(page.Objects.Select(config => KeyValuePair.Create(config.Key, config.Value)));
    }

    /// <summary>Reads the developer's own folder of configurations. A broken file is reported, and hides no other.</summary>
    public async Task UpdateLocalMockMatchConfigs()
    {
        (localConfigs, errorMessage) = (null, null);
        OrderedDictionary<string, string> found = [];
        // Creates the folder if it is missing and otherwise returns the existing one, so a first
        // use gives an empty list instead of an error.
        var files = Directory.CreateDirectory(LocalConfigPath).GetFiles();
        foreach (var file in files.Where(file => MockMatchFile.IsConfig(file.Name)).OrderBy(file => file.Name))
        {
            try
            {
                found[file.Name] = await MockMatchFile.GetDataFromFile(file.FullName);
            }
            catch (Exception exception)
            {
                // The file's name is put in front because the panel shows only the message.
                LogException(new InvalidDataException($"{file.Name}: {exception.Message}", exception));
            }
        }

        localConfigs = found;
    }

    public async Task StartMockMatch(string configJson)
    {
        var request = JsonConvert.SerializeObject(new StartMockMatchRequest(configJson));
        var reply = WireJson.Require<StartMockMatchResponse>(
            await nakamaConnection.SendRpc("start_mock_match", request)
        );
        // The screen opens only after the join has succeeded. A failure at an earlier step throws
        // to the caller and leaves the navigation alone.
        await nakamaConnection.JoinMatchWithId(reply.MatchId);
        navigationService.PushState(Routes.Match);
    }

    public void Dispose() => disposables.Clear();

    [Inject]
    void Initialise() => nakamaConnection.Match.Subscribe(match => inMatch = match is not null).AddTo(disposables);
}

/// <summary>
/// The configuration travels as a string, not as a nested object: {} is sent as {"config":"{}"}.
/// </summary>
sealed record StartMockMatchRequest([property: JsonProperty("config")] string Config);

/// <summary>
/// Json.NET throws if the id is missing or null, so no join is tried without one.
/// </summary>
sealed record StartMockMatchResponse([property: JsonProperty("match_id", Required = Required.Always)] string MatchId);
