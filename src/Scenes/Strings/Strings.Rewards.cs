/*
 * Texts for handing out rewards and for choosing an avatar, title and card back; the placeholder
 * and markup in the summary belong in its translations too.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString RewardsTogether => Text("You received");
    /// <summary>
    /// The size tag covers only the heading, and {0} follows on a line of its own. Without the
    /// closing tag the size would run on into the list.
    /// </summary>
    public static LocalisedString RewardsSummary => Text("<size=64>You received</size>\n{0}");
    public static LocalisedString RewardsNone => Text("Nothing new, but experience for your cards");
    public static LocalisedString RewardsViewCard => Text("Open in Cards");
    public static LocalisedString RewardsExperience => Text("Experience gained");
    public static LocalisedString RewardsUnclaimed => Text("You left this unclaimed");
    public static LocalisedString RewardsAvatarHint => Text("To change your avatar, click your name in the city.");

    public static LocalisedString CustomiseTitle => Text("Your look");
    public static LocalisedString CustomiseAvatars => Text("Avatars");
    public static LocalisedString CustomiseTitles => Text("Titles");
    public static LocalisedString CustomiseCardBacks => Text("Card backs");
    public static LocalisedString CustomiseHint =>
        Text("Win more on the season's track, in chronicles and in the shop.");
}
