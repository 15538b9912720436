/*
 * Display names for card rarities and kinds of cosmetic items, plus the game's motto; each is a
 * plain string without arguments.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString GameMotto => Text("Six clans. One seat.");

    public static LocalisedString RarityCommon => Text("Common");
    public static LocalisedString RarityRare => Text("Rare");
    public static LocalisedString RarityEpic => Text("Epic");
    public static LocalisedString RarityLegendary => Text("Legendary");
    /// <summary>
    /// A neutral name for a rarity that none of the four above describes.
    /// </summary>
    public static LocalisedString RarityUnknown => Text("Unknown");

    public static LocalisedString CosmeticTypeAvatar => Text("Avatar");
    public static LocalisedString CosmeticTypeTitle => Text("Title");
    public static LocalisedString CosmeticTypeCardBack => Text("Card back");
    /// <summary>
    /// Reads "Cosmetic" and not "Other", so it still makes sense as a label on its own.
    /// </summary>
    public static LocalisedString CosmeticTypeOther => Text("Cosmetic");
}
