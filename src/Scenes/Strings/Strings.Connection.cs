/*
 * Wording for a dropped connection that may still come back, and for a running download. Text is
 * called on each read, and no string here takes an argument.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString ConnectionLostTitle => Text("Reconnecting");
    public static LocalisedString ConnectionLostHint =>
        Text("The connection was lost. You can go on as soon as it is back, or rejoin later from the city.");
    public static LocalisedString ConnectionLostLeave => Text("Stop waiting");
    public static LocalisedString Downloading => Text("Downloading");
}
