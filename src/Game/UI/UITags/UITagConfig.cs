/*
 * Holds the three flags of a tagged area and the lookup of them by id. The flag document is turned
 * into a UITagConfig, whose lookups return entries that Combine can merge. An entry stores the
 * flags as given and works out on reading what hiding implies.
 */
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.UI.UITags;

/// <summary>What is done to a tagged area. Hiding it also disables it and suppresses its badges.</summary>
[JsonObject(MemberSerialization.OptIn)]
public record struct UITagConfigEntry
{
    [JsonProperty("hide")]
    bool hide;

    [JsonProperty("hide_ctas")]
    bool hideCtas;

    [JsonProperty("disable")]
    bool disable;

    public UITagConfigEntry(bool hide = false, bool hideCtas = false, bool disable = false) =>
        (this.hide, this.hideCtas, this.disable) = (hide, hideCtas, disable);

    public bool Hide
    {
        readonly get => hide;
        set => hide = value;
    }
    /// <summary>
    /// On a hidden entry this stays true even after being set to false, since the setter changes
    /// only the stored flag.
    /// </summary>
    public bool HideCtas
    {
        readonly get => hide || hideCtas;
        set => hideCtas = value;
    }
    public bool Disable
    {
        readonly get => hide || disable;
        set => disable = value;
    }

    /// <summary>
    /// Merges the stored flags, not the implied ones. A hidden entry with a disabled one stores
    /// hide and disable, and HideCtas reads true only for as long as hide is set.
    /// </summary>
    public static UITagConfigEntry Combine(UITagConfigEntry a, UITagConfigEntry b) =>
        new(a.hide || b.hide, a.hideCtas || b.hideCtas, a.disable || b.disable);
}

/// <summary>The remote entry of each tagged area.</summary>
public sealed class UITagConfig : Dictionary<UITagID, UITagConfigEntry>
{
    /// <summary>
    /// An id without an entry gives one with no flags set.
    /// </summary>
    public UITagConfigEntry GetForId(UITagID id) => this.GetValueOrDefault(id);

    /// <summary>
    /// Any flag set for one of the ids is set in the result, so order and repeats do not matter,
    /// and no ids give no flags.
    /// </summary>
    public UITagConfigEntry GetForIds(IEnumerable<UITagID> ids) =>
        ids.Select(GetForId).Aggregate(default(UITagConfigEntry), UITagConfigEntry.Combine);
}

/// <summary>The document of the live-operations flag "UITagConfig".</summary>
public sealed class UITagConfigFlag
{
    [JsonProperty("entries")]
    public List<Entry> Entries { get; set; } = [];

    /// <summary>The first entry for an id wins.</summary>
    public UITagConfig ToUITagConfig()
    {
        UITagConfig config = [];
        // Entries with the same id are not merged: one that hides followed by one that disables
        // leaves only the hiding.
        foreach (var entry in Entries)
            config.TryAdd(entry.ID, new(entry.Hidden, entry.HideCtas, entry.Disable));
        return config;
    }

    /// <summary>
    /// The key for hiding here is "hidden", whereas UITagConfigEntry uses "hide", so the two JSON
    /// shapes are not interchangeable.
    /// </summary>
    public sealed class Entry
    {
        [JsonProperty("id")]
        public UITagID ID { get; set; }

        [JsonProperty("hidden")]
        public bool Hidden { get; set; }

        [JsonProperty("hide_ctas")]
        public bool HideCtas { get; set; }

        [JsonProperty("disable")]
        public bool Disable { get; set; }
    }
}
