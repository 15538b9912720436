namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString BoardTakeBack => Text("Drop here to take it back");
    public static LocalisedString BoardContinue => Text("Tap anywhere to continue");
}
