namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString CardCost => Text("Cost");
    public static LocalisedString CardPower => Text("Power");
}
