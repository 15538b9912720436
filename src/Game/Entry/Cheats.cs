/*
 * Draws entries of the cheat menu and carries out what their buttons ask for. The attributed
 * methods are the entry points, and take the services they need as parameters. Time and error
 * entries act at once. The cluster entry either saves another cluster's name and restarts the
 * game, or edits the custom cluster, whose value lives in a static property of
 * ClustersConfiguration and so is shared with everything that reads the configuration.
 */
using System.Globalization;
using Games.Quillmoor.Config;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Entry;

/// <summary>The cheat menu's general entries: restarting, time, simulated errors and switching cluster.</summary>
public static class Cheats
{
    const float ErrorButtonWidth = 250;

    [CheatAction("Game/Restart Game")]
    public static void RestartGame() => RestartGame("cheat_action");

    public static void RestartGame(string reason) => GameUtils.RestartGame(reason);

    [CheatGUI("Time")]
    public static void TimeGUI()
    {
        using var row = Gui.Row();
        // Handled before the slider reads the scale, which would otherwise write the old value
        // back.
        if (Gui.Button("1x", width: 20))
            Time.Scale = 1;
        // The slider works on powers of ten: -2 is a hundredth of normal speed, 0 is normal and 2
        // is a hundredfold.
        Time.Scale = MathF.Pow(10, Gui.Slider(MathF.Log10(Time.Scale), -2, 2));
    }

    [CheatGUI("Simulate Error")]
    public static void SimulateErrorGUI(IErrorService errorService, ErrorCodeMapping errorCodeMapping)
    {
        using var column = Gui.Column();
        if (Gui.Button("Unknown Error", ErrorButtonWidth))
            errorService.ReportException(new ClientException("okearngfpiasehrfig", ""));

        foreach (var info in errorCodeMapping.ErrorInfoList)
            if (Gui.Button(info.ErrorCode, ErrorButtonWidth))
                errorService.ReportException(new ClientException(info.ErrorCode, ""));

        // Thrown instead of reported, so it takes the path of an exception that nothing here
        // catches.
        if (Gui.Button("Unhandled Exception", ErrorButtonWidth))
            throw new Exception("Simulated unhandled exception");
    }

    [CheatGUI("Change Cluster")]
    public static void ChangeCluster(ILocalGameDataService localGameData, IConfigService configService)
    {
        var current = localGameData.GetCluster().Current();
        // Without a configuration this is an empty one, so the list below has no buttons but the
        // custom settings can still be edited.
        var configuration = ClustersConfiguration.FromConfigService(configService).Current() ?? new();

        Gui.Label($"Current cluster: {current}");
        foreach (var name in configuration.Clusters?.Keys.ToList() ?? [])
        {
            using var _ = Gui.Disabled(name == current);
            if (Gui.Button(name == configuration.Default ? $"{name} (default)" : name))
                SwitchCluster(localGameData, name).Forget();
        }

        Gui.Label("Custom Cluster Settings");
        var custom = ClustersConfiguration.CustomClusterSubject;
        // Defaults go in before the edit, so key and asset address reach their fields as text and
        // not as null. The result is written back on each draw, and FromConfigService merges it
        // into the clusters.
        custom.Value = Edit(configuration.WithCustomDefaults(custom.Value));
    }

    static async Task SwitchCluster(ILocalGameDataService localGameData, string name)
    {
        localGameData.SetCluster(name);
        // The restart waits for the save to answer, so that it does not overtake the storing of
        // the new name.
        await localGameData.Save().FirstValue();
        RestartGame("change_cluster_cheat");
    }

    /// <summary>
    /// Cluster is an immutable value, so each field yields a changed copy and the caller has to
    /// store the one returned.
    /// </summary>
    static Cluster Edit(Cluster cluster)
    {
        using (Labelled("Host"))
        {
            cluster = cluster with { Host = Gui.TextField(cluster.Host) };
            // Text that is no whole number, such as an emptied field, leaves the port as it was.
            if (int.TryParse(Gui.TextField($"{cluster.Port}"), CultureInfo.InvariantCulture, out var port))
                cluster = cluster with { Port = port };
        }
        using (Labelled("Server Key"))
            cluster = cluster with { ServerKey = Gui.PasswordField(cluster.ServerKey) };
        using (Labelled("Secure"))
            cluster = cluster with { Secure = Gui.Toggle(cluster.Secure, cluster.Secure.ToString()) };
        using (Labelled("UpdatesUrl"))
            return cluster with { UpdatesUrl = Gui.TextField(cluster.UpdatesUrl) };
    }

    /// <summary>
    /// The row is handed over open; the caller's using closes it after drawing the field beside the
    /// label.
    /// </summary>
    static GuiScope Labelled(string label)
    {
        var row = Gui.Row();
        Gui.Label(label);
        return row;
    }
}
