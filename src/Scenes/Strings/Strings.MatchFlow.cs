namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString SearchPreparing => Text("Getting ready…");
    public static LocalisedString SearchRunning => Text("Finding a rival…");
    public static LocalisedString SearchCancelling => Text("Calling it off…");
    public static LocalisedString SearchCancel => Text("Cancel");
    public static LocalisedString SearchLobbyCode => Text("Your friend joins with this code");

    public static LocalisedString MatchPlayOneCard => Text("Play at least one card first.");
    public static LocalisedString RetreatTitle => Text("Retreat?");
    public static LocalisedString RetreatQuestion => Text("You lose the match, and the favour that is at stake now.");
    public static LocalisedString RetreatConfirm => Text("Retreat");
    public static LocalisedString RetreatCancel => Text("Stay");
}
