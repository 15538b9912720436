/*
 * Names the interface areas that a UI tag can address, and ties each, through its EnumMember text,
 * to the name used for it in JSON. The converter is handed Invalid as its fallback value.
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.UITags;

/// <summary>The areas of the interface that can be hidden, disabled or stripped of their badges.</summary>
[JsonConverter(typeof(DefaultingStringEnumConverter), Invalid)]
public enum UITagID
{
    /// <summary>
    /// At -1 it leaves 0, the value of an unset field, to None. The areas then count up from 1, so
    /// inserting one shifts the numbers after it but not the wire names.
    /// </summary>
    Invalid = -1,
    None,

    [EnumMember(Value = "navigation_bar")]
    NavigationBar,

    [EnumMember(Value = "ranked")]
    Ranked,

    [EnumMember(Value = "season")]
    Season,

    [EnumMember(Value = "tasks")]
    Tasks,

    [EnumMember(Value = "profile")]
    Profile,

    [EnumMember(Value = "collection")]
    Collection,

    [EnumMember(Value = "news")]
    News,

    [EnumMember(Value = "play")]
    Play,

    [EnumMember(Value = "shop")]
    Shop,

    [EnumMember(Value = "decks")]
    Decks,

    [EnumMember(Value = "season_widget")]
    SeasonWidget,

    [EnumMember(Value = "collection_level")]
    CollectionLevel,

    [EnumMember(Value = "selection_location")]
    SelectionLocation,

    [EnumMember(Value = "location_info_button")]
    LocationInfoButton,

    [EnumMember(Value = "lore")]
    Lore,

    [EnumMember(Value = "upgrade_mode")]
    UpgradeMode,

    [EnumMember(Value = "drag_rotator")]
    DragRotator,
}
