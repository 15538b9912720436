/*
 * Holds the English texts for quitting, for deleting or switching an account, for names, ratings
 * and deck codes. Each property calls Text when it is read. Most groups are made for one dialog,
 * with a title, a question or hint and the label of the button that agrees.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString QuitTitle => Text("Leave Velk?");
    public static LocalisedString QuitQuestion => Text("The lamps will still be lit when you return.");
    public static LocalisedString QuitConfirm => Text("Quit");
    public static LocalisedString DeleteAccountTitle => Text("Delete your account?");
    public static LocalisedString DeleteAccountQuestion =>
        Text("Your cards, decks, coins and rank will be lost for good. This cannot be undone.");
    public static LocalisedString DeleteAccountConfirm => Text("Delete");
    public static LocalisedString DeletingAccountTitle => Text("Deleting your account");
    public static LocalisedString DeletingAccountText =>
        Text("The server has been asked to delete it. This cannot be called off any more.");
    public static LocalisedString DeletingAccount => Text("Deleting…");
    public static LocalisedString SwitchAccountTitle => Text("Switch account?");
    /// <summary>
    /// Switching keeps the account and deleting does not, so the two questions must not be
    /// confused. The refusal below is for an account that couldn't be reached again.
    /// </summary>
    public static LocalisedString SwitchAccountQuestion =>
        Text("This device will be signed out and the game will restart. Your account stays as it is.");
    public static LocalisedString SwitchAccountRefused =>
        Text("This device is the only way into your account, so signing out would lose it for good.");
    public static LocalisedString SwitchAccountConfirm => Text("Switch");
    public static LocalisedString NameTitle => Text("Your name");
    public static LocalisedString NameQuestion => Text("What should the city call you? Your rivals will see it.");
    /// <summary>
    /// The dialog for renaming a deck shows this hint and NameConfirm too, so neither may speak of
    /// the player.
    /// </summary>
    public static LocalisedString NameHint => Text("Enter a name");
    public static LocalisedString NameConfirm => Text("Save");
    public static LocalisedString NameSaving => Text("Saving your name…");
    public static LocalisedString RateTitle => Text("Enjoying Velk?");
    public static LocalisedString RateQuestion => Text("A rating helps other players find the city.");
    public static LocalisedString RateSure => Text("Rate it");
    public static LocalisedString RateLater => Text("Later");
    public static LocalisedString RateNever => Text("Don't ask again");
    public static LocalisedString DeckCodeExportTitle => Text("Share deck");
    /// <summary>
    /// The cond part prints the argument if there is one, and the words after the bar if not. With
    /// "Harbour" the line ends in "the same cards as Harbour."; with null it ends in "the same
    /// cards as this one."
    /// </summary>
    public static LocalisedString DeckCodeExportHint =>
        Text("Anyone with this code can build a deck of the same cards as {0:cond:{}|this one}.");
    public static LocalisedString DeckCodeCopy => Text("Copy code");
    public static LocalisedString DeckCodeImportTitle => Text("Import deck");
    public static LocalisedString DeckCodeImportHint => Text("Paste a deck code");
    public static LocalisedString DeckCodeImport => Text("Import");
}
