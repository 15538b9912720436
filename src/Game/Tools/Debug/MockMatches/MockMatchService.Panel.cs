/*
 * Draws the panel that picks a mock match configuration and starts a match from it. The server
 * list, the local list and the file picker all end in Select, which keeps the chosen text for the
 * start button in RenderSelection to pass to StartMockMatch. Loading and starting run as tasks
 * that the drawing does not wait for, so their outcome shows in later draws through shared fields.
 * The controls appear only with a session and outside a match.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Debug;

public sealed partial class MockMatchService
{
    const float SectionGap = 10;
    const float DownloadButtonWidth = 50;

    MockMatchSelectionLocation openList;
    /// <summary>
    /// Holds the text as it was when picked, so reloading a list or editing the file does not
    /// change what starts.
    /// </summary>
    ConfigSelection? configSelection;
    string? errorMessage;

    enum MockMatchSelectionLocation
    {
        None,
        Remote,
        Local,
        /// <summary>
        /// Marks where a selection came from; unlike Remote and Local, it has no list to open.
        /// </summary>
        Browse,
    }

    [CheatGUI("Mock Match")]
    static void CheatGUI(MockMatchService mockMatchService, INakamaConnection nakamaConnection)
    {
        if (nakamaConnection.GetSession() is null)
            Gui.Label("Not logged in!");
        else if (mockMatchService.inMatch)
            Gui.Label("Currently in a match!");
        else
            mockMatchService.Render();
    }

    void Render()
    {
        // A list that is opened now shows from the next frame on, when the other is gone.
        var open = openList;
        RenderList("Server Configs", MockMatchSelectionLocation.Remote, open, UpdateRemoteMockMatchConfigs);
        RenderList("Local Configs", MockMatchSelectionLocation.Local, open, UpdateLocalMockMatchConfigs);
        CheatControls.TaskButton("Browse", Browse, LogException);
        RenderSelection();
        CheatControls.ErrorLabel(errorMessage);
    }

    /// <summary>One list is open at a time. It is loaded whenever it opens, and closes again if that fails.</summary>
    void RenderList(
        string caption,
        MockMatchSelectionLocation location,
        MockMatchSelectionLocation open,
        Func<Task> load
    )
    {
        if (Gui.Button(caption))
        {
            openList = openList == location ? MockMatchSelectionLocation.None : location;
            // The list may have changed by the time a load fails. If the server's list fails after
            // the local one was opened, openList is Local and stays so.
            if (openList == location)
                load().Forget(_ => openList = openList == location ? MockMatchSelectionLocation.None : openList);
        }

        using var column = Gui.Column();
        if (open == location)
            RenderConfigs(location);
    }

    void RenderConfigs(MockMatchSelectionLocation location)
    {
        var isRemote = location == MockMatchSelectionLocation.Remote;
        var configs = isRemote ? remoteConfigs : localConfigs;
        if (!isRemote)
            Gui.Label(LocalConfigPath);
        // Null means that the load is still running, while an empty dictionary means that it
        // finished and found nothing.
        if (configs is not { Count: > 0 })
        {
            Gui.Label(configs is null ? "Loading Configs..." : "No configs found");
            return;
        }

        foreach (var (key, text) in configs)
        {
            using var row = Gui.Row();
            // For a listed configuration the key is both name and id.
            if (Gui.Button(key))
                Select(new(key, key, text, location));
            if (isRemote && Gui.Button("Download", DownloadButtonWidth))
                DownloadConfig(key, text).Forget(LogException);
        }

        Gui.Space(SectionGap);
    }

    void RenderSelection()
    {
        if (configSelection is not { } selection)
        {
            Gui.Label("No config selected!");
            return;
        }

        var isRemote = selection.Location == MockMatchSelectionLocation.Remote;
        // Only a picked file has an id that says more than its name, namely its full path.
        if (selection.Location == MockMatchSelectionLocation.Browse)
        {
            Gui.Label(selection.Id);
            Gui.Space(SectionGap);
        }

        // A picked file counts as local here.
        Gui.Label($"Selected ({(isRemote ? "Remote" : "Local")}): {selection.Name}");
        if (Gui.Button("Start Mock Match"))
        {
            // Cleared first, so that a message seen afterwards does not come from an earlier
            // attempt.
            errorMessage = null;
            StartMockMatch(selection.Data).Forget(LogException);
        }
    }

    /// <summary>
    /// A cancelled pick changes nothing. A file that cannot be read or converted throws before
    /// Select, which leaves the former selection in place.
    /// </summary>
    async Task Browse()
    {
        if (await Application.Current.Platform.PickFile("yaml", "json") is not { } picked)
            return;

        var path = Path.GetFullPath(picked);
        var text = await MockMatchFile.GetDataFromFile(path);
        Select(new(Path.GetFileName(path), path, text, MockMatchSelectionLocation.Browse));
    }

    void Select(ConfigSelection selection) => (configSelection, errorMessage) = (selection, null);

    /// <summary>
    /// Also called for each broken file while the local list loads. The panel keeps the last
    /// message; the log gets them all.
    /// </summary>
    void LogException(Exception exception)
    {
        GameLogger.Exception(exception);
        errorMessage = exception.Message;
    }

    /// <summary>The id is a storage key, a name in the local folder, or a picked file's full path.</summary>
    sealed record ConfigSelection(string Name, string Id, string Data, MockMatchSelectionLocation Location);
}
