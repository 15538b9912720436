namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Relates asset kinds to the server's reward keywords and to reward displays.</summary>
public static class AssetTypeExtensions
{
    /// <summary>The kind of asset that stands for a reward of this keyword.</summary>
    public static AssetType Parse(string? itemType) =>
        itemType switch
        {
            null or "" => AssetType.Icon,
            "card" or "character" or "quick_upgrade" => AssetType.Character,
            "currency" => AssetType.Currency,
            "avatar" => AssetType.Avatar,
            "card_back" => AssetType.CardBack,
            "title" => AssetType.Title,
            "generic_card_experience" => AssetType.GenericCardExperience,
            "specific_card_experience" => AssetType.SpecificCardExperience,
            "pack" or "cache" or "card_table" or "item_table" => AssetType.Pack,
            "season_pass_experience" => AssetType.SeasonPassExperience,
            "challenge_event_points" => AssetType.ChallengeEventPoints,
            _ => Unhandled(itemType),
        };

    public static AssetVisualType GetVisualType(this AssetType type) =>
        type switch
        {
            AssetType.Character or AssetType.QuickUpgrade => AssetVisualType.Card,
            AssetType.Currency
            or AssetType.Avatar
            or AssetType.Icon
            or AssetType.GenericCardExperience
            or AssetType.Pack => AssetVisualType.Image,
            AssetType.CardBack => AssetVisualType.CardBack,
            AssetType.Title => AssetVisualType.Text,
            AssetType.SpecificCardExperience => AssetVisualType.SpecificCardXp,
            _ => AssetVisualType.Invalid,
        };

    static AssetType Unhandled(string itemType)
    {
        GameLogger.Error("Unhandled BundleVisualItem.Type: " + itemType);
        return AssetType.Icon;
    }
}
