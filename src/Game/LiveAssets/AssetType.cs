using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>The kinds of downloaded asset. The kind decides where a file lies and how it is loaded.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum AssetType
{
    [EnumMember(Value = "character")]
    Character,

    [EnumMember(Value = "currency")]
    Currency,

    [EnumMember(Value = "avatar")]
    Avatar,

    [EnumMember(Value = "character_depth_map")]
    CharacterDepthMap,

    [EnumMember(Value = "cardback")]
    CardBack,

    [EnumMember(Value = "icon")]
    Icon,

    [EnumMember(Value = "data_file")]
    DataFile,

    [EnumMember(Value = "map_pin_featured_image")]
    MapPinFeaturedImage,

    [EnumMember(Value = "background")]
    Background,

    [EnumMember(Value = "title")]
    Title,

    [EnumMember(Value = "map_pin_background")]
    MapPinBackground,

    [EnumMember(Value = "card_texture")]
    CardTexture,

    [EnumMember(Value = "generic_card_experience")]
    GenericCardExperience,

    [EnumMember(Value = "specific_card_experience")]
    SpecificCardExperience,

    [EnumMember(Value = "pack")]
    Pack,

    [EnumMember(Value = "card_table")]
    CardTable,

    [EnumMember(Value = "background_layer")]
    BackgroundLayer,

    [EnumMember(Value = "season_pass_experience")]
    SeasonPassExperience,

    [EnumMember(Value = "challenge_event_points")]
    ChallengeEventPoints,

    [EnumMember(Value = "card_thumbnail")]
    CardThumbnail,

    [EnumMember(Value = "location_nameplate")]
    LocationNameplate,

    [EnumMember(Value = "shop_background")]
    ShopBackground,

    [EnumMember(Value = "location_story_image")]
    LocationStoryImage,

    [EnumMember(Value = "quick_upgrade")]
    QuickUpgrade,
}

/// <summary>How a reward display shows an asset.</summary>
public enum AssetVisualType
{
    Invalid,
    Card,
    Image,
    CardBack,
    Text,
    SpecificCardXp,
}
