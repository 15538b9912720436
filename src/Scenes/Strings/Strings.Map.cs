/*
 * Supplies the wording for the places on the map and for private duels arranged by code. Text is
 * called on each read, and no string here takes an argument. Labels such as "Begins in" therefore
 * need their time shown beside them.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString MapFeatured => Text("Featured");
    public static LocalisedString MapFeaturedNext => Text("Up next");
    public static LocalisedString MapStarting => Text("Starting");
    public static LocalisedString MapEnding => Text("Ending");
    public static LocalisedString LocationsTitle => Text("Places of Velk");
    public static LocalisedString LocationOpensIn => Text("Begins in");
    public static LocalisedString LocationClosesIn => Text("Ends in");
    public static LocalisedString LocationContinue => Text("Continue");
    public static LocalisedString LocationRankedExplained =>
        Text("Each ranked match is played at an open place, drawn by lot.");
    /// <summary>
    /// A closed place does not stop the player from starting: the match simply moves to an open
    /// one, in line with the drawing of lots described in LocationRankedExplained.
    /// </summary>
    public static LocalisedString LocationClosed =>
        Text("This place is closed today. Your match will be played at one that is open.");
    /// <summary>
    /// The line break sits inside the first size tag, and the smaller second line has its own. Both
    /// pairs have to stay closed.
    /// </summary>
    public static LocalisedString LocationPlay =>
        Text("<size=76>Play ranked\n</size><size=36>at any open place</size>");
    public static LocalisedString LocationRanked => Text("Ranked");
    public static LocalisedString LocationChronicle => Text("Chronicle");
    public static LocalisedString LobbyTitle => Text("Private duel");
    public static LocalisedString LobbyShort => Text("Duel");
    public static LocalisedString LobbyCreate => Text("Host");
    public static LocalisedString LobbyJoin => Text("Join");
    public static LocalisedString LobbyCreateInstruction => Text("You will be given a code to pass to your friend.");
    public static LocalisedString LobbyJoinInstruction => Text("Enter the code that your friend was given.");
    public static LocalisedString LobbyCodeHint => Text("Code");
    /// <summary>
    /// Repeats the code format in words, so it must change together with the check that rejects a
    /// code.
    /// </summary>
    public static LocalisedString LobbyCodeInvalid => Text("A code is four letters or digits.");
}
