/*
 * Texts that lead a new player through the tutorial and on to the city.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString TutorialContinue => Text("Click to continue");
    /// <summary>
    /// The style tag must survive translation, or the button's name loses its Keyword style.
    /// </summary>
    public static LocalisedString TutorialEndTurn => Text("Now press <style=\"Keyword\">End turn</style>.");
    public static LocalisedString TutorialFirstDeck => Text("Your first deck");
    public static LocalisedString TutorialPreparing => Text("On to the city");
}
