/*
 * Draws a debug panel that picks a match config and starts a mock match from it. CheatGUI lets
 * Render run only when there is a session and no match in progress. A config comes from the server
 * list or from a picked file; both ways end in Select, and RenderSelection starts the match from
 * what Select stored. Failures of the asynchronous steps pass through LogException into
 * errorMessage, which Render shows last.
 */
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Debug;

public sealed partial class MockMatchService
{
    const float SectionGap = 10;
    const float DownloadButtonWidth = 50;

    bool isServerListOpen;
    ConfigSelection? configSelection;
    string? errorMessage;

    enum MockMatchSelectionLocation
    {
        Remote,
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
        // The right side runs only on a click, and flips the flag. Configs are requested only when
        // that click opens the list, and a failed request closes it, so the next click tries
        // again.
        if (Gui.Button("Server Configs") && (isServerListOpen = !isServerListOpen))
            UpdateRemoteMockMatchConfigs().Forget(_ => isServerListOpen = false);
        using (Gui.Column())
        {
            if (isServerListOpen)
                RenderServerList();
        }

        CheatControls.TaskButton("Browse", Browse, LogException);
        RenderSelection();
        CheatControls.ErrorLabel(errorMessage);
    }

    void RenderServerList()
    {
        // Null means that no answer has come yet, while an empty collection means that there is
        // nothing to list.
        if (remoteConfigs is not { Count: > 0 })
        {
            Gui.Label(remoteConfigs is null ? "Loading Configs..." : "No configs found");
            return;
        }

        foreach (var (key, text) in remoteConfigs)
        {
            using var row = Gui.Row();
            // A remote config has only its key, which serves as both name and id.
            if (Gui.Button(key))
                Select(new(key, key, text, MockMatchSelectionLocation.Remote));
            if (Gui.Button("Download", DownloadButtonWidth))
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
        // A picked file shows its full path, since its name alone doesn't tell the folder. For a
        // remote config the id would only repeat the name.
        if (!isRemote)
        {
            Gui.Label(selection.Id);
            Gui.Space(SectionGap);
        }

        Gui.Label($"Selected ({(isRemote ? "Remote" : "Local")}): {selection.Name}");
        if (Gui.Button("Start Mock Match"))
        {
            // Clears the last failure, so that a message shown afterwards belongs to this attempt
            // or a later action.
            errorMessage = null;
            StartMockMatch(selection.Data).Forget(LogException);
        }
    }

    async Task Browse()
    {
        // If no file is picked, the earlier selection and its error message stay.
        if (await Application.Current.Platform.PickFile("yaml", "json") is not { } picked)
            return;

        var path = Path.GetFullPath(picked);
        var text = await MockMatchFile.GetDataFromFile(path);
        Select(new(Path.GetFileName(path), path, text, MockMatchSelectionLocation.Browse));
    }

    /// <summary>
    /// Also drops the error, which belonged to what was done before this choice.
    /// </summary>
    void Select(ConfigSelection selection) => (configSelection, errorMessage) = (selection, null);

    void LogException(Exception exception)
    {
        GameLogger.Exception(exception);
        errorMessage = exception.Message;
    }

    /// <summary>The id is a storage key, or a file's full path.</summary>
    sealed record ConfigSelection(string Name, string Id, string Data, MockMatchSelectionLocation Location);
}
