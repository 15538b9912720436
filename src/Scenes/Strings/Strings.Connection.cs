namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString ConnectionLostTitle => Text("Reconnecting");
    public static LocalisedString ConnectionLostHint =>
        Text("The connection was lost. Your match will go on as soon as it is back.");
    public static LocalisedString ConnectionLostLeave => Text("Stop waiting");
    public static LocalisedString ConnectionLostNotice => Text("Connection lost. Reconnecting");
    public static LocalisedString Downloading => Text("Downloading");
}
