/*
 * Supplies a configuration layer of weight 50, read from the "config" object in the server's
 * static data, with a developer's overrides written on top. The overrides live only in this
 * object's memory and are applied during Fetch, so the panel fetches again after each change to
 * publish it.
 */
using Games.Quillmoor.Config;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Config;

/// <summary>The layer that the game server's storage holds, with the flags that a developer has overridden.</summary>
public sealed class RemoteDataConfigService(INakamaConnection connection) : RemoteConfigProvider(connection)
{
    static readonly (string Label, string Key)[] OverridableFlags =
    [
        ("Currencies", "show_currencies"),
        ("Tasks", "show_tasks"),
        ("Collection", "show_card_collection"),
        ("Name Editing", "allow_name_editing"),
        ("Hide UI Commands", "hide_ui_commands"),
        ("Show QR Code", "show_qr_code"),
        ("Collection View Only", "card_collection_view_only_mode"),
    ];

    readonly Dictionary<string, bool> overrides = [];

    public override int ConfigurationWeight => 50;

    protected override async Task<JToken?> Fetch()
    {
        var stored = await Connection.GetStorageObject(Consts.StorageCollections.StaticData, "config", isUser: false);
        // Without a stored document the overrides have nothing to be written to; null is returned
        // and the layer published earlier stays.
        var document = Parse(stored?.Value);
        foreach (var (key, value) in overrides)
            document?[key] = value;
        return document;
    }

    [CheatGUI("Remote Config")]
    static void CheatGUI(RemoteDataConfigService service)
    {
        if (Gui.Button("Force Refresh"))
            service.UpdateRemoteConfig().Forget();

        Gui.Label(Describe("Diffing", service.FlagOf("match_state_diffing")));
        foreach (var (label, key) in OverridableFlags)
            service.DrawFlag(label, key);
    }

    static string Describe(string label, bool? value) => $"{label}: {value?.ToString() ?? "Unknown"}";

    /// <summary>
    /// Reads this layer alone, not the composed configuration. A missing or non-boolean value gives
    /// null, shown as "Unknown".
    /// </summary>
    bool? FlagOf(string key) =>
        JSONPointer.GetImmediateChild(Configuration.Current(), key) is JValue { Value: bool flag } ? flag : null;

    void DrawFlag(string label, string key)
    {
        using var row = Gui.Row();
        var shown = FlagOf(key);
        // Pressing turns true into false, and false or unknown into true. "X" drops the override,
        // so the stored value returns with the next fetch.
        if (Gui.Button(Describe(label, shown)))
            overrides[key] = shown != true;
        else if (overrides.ContainsKey(key) && Gui.Button("X", width: 20))
            overrides.Remove(key);
        else
            return;

        // Reached only after a press; the return above keeps mere drawing from fetching.
        UpdateRemoteConfig().Forget();
    }
}
