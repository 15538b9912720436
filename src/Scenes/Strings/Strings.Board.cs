/*
 * Holds the English texts shown during a match: hints for dropping and choosing cards, and the
 * names of ranks.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString BoardTakeBack => Text("Drop here to take it back");
    public static LocalisedString BoardReplaces => Text("Replaces your card");
    public static LocalisedString BoardOpeningHand => Text("Your opening hand");
    public static LocalisedString BoardNoAbility => Text("No ability");
    /// <summary>
    /// The 1 is part of the text, so it has to be changed by hand if the opening blood changes.
    /// </summary>
    public static LocalisedString BoardRedraw => Text("You begin with 1 blood. Click any cards to swap them");
    /// <summary>
    /// The argument is used twice, as the number and to choose the word: 1 gives "Choose 1 card"
    /// and 3 gives "Choose 3 cards". The "up to" texts work alike.
    /// </summary>
    public static LocalisedString BoardPickCards => Text("Choose {0} {0:plural:card|cards}");
    public static LocalisedString BoardMayPickCards => Text("Choose up to {0} {0:plural:card|cards}");
    public static LocalisedString BoardPickSlots => Text("Choose {0} {0:plural:slot|slots}");
    public static LocalisedString BoardMayPickSlots => Text("Choose up to {0} {0:plural:slot|slots}");
    public static LocalisedString BoardGrunt => Text("Grunt");
    public static LocalisedString BoardOfficer => Text("Officer");
    public static LocalisedString BoardLieutenant => Text("Lieutenant");
    public static LocalisedString BoardPrince => Text("Prince");
    public static LocalisedString BoardContinue => Text("Click anywhere to continue");
}
