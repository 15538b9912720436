/*
 * Wording for the ranking screen, including its empty state. LeaderboardResetsIn has no
 * placeholder, so the remaining time has to be displayed next to it.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString LeaderboardTitle => Text("Leaderboard");
    public static LocalisedString LeaderboardResetsIn => Text("Resets in");
    public static LocalisedString LeaderboardYourPlace => Text("Your place");
    public static LocalisedString LeaderboardEmpty => Text("Nobody is ranked yet");
    public static LocalisedString LeaderboardEmptyHint => Text("Play a ranked match to take the first place.");
}
