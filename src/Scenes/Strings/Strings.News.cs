/*
 * Texts of the news list, from the gift to the two lines for an empty list, each keyed by its
 * property's name.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString NewsGift => Text("Claim your gift");
    public static LocalisedString NewsClaimed => Text("Claimed");
    public static LocalisedString NewsFollow => Text("Follow Velk");
    public static LocalisedString NewsEmpty => Text("No news");
    public static LocalisedString NewsEmptyHint => Text("The criers have nothing to tell tonight.");
}
