/*
 * Supplies the English wording for browsing cards, filtering and sorting them, editing decks and
 * reading card lore. Each property hands a literal to Text when it is read and keeps nothing
 * itself, so callers get the result of a new call every time. Numbered placeholders such as {0}
 * are filled by whoever displays the string, so their positions are a contract with that caller.
 * The class is partial, so a property name used here cannot be used again in another part of it.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString CardsTitle => Text("Collection");
    /// <summary>
    /// Takes two arguments in this order: with 12 and 80 it reads "12/80 cards". The noun is fixed,
    /// so a total of 1 still gives "cards".
    /// </summary>
    public static LocalisedString CardsCount => Text("{0}/{1} cards");
    public static LocalisedString CardsNoneTitle => Text("No card matches");
    public static LocalisedString CardsNoneText => Text("Try another search, or clear the filters.");
    public static LocalisedString CardsNew => Text("New");
    public static LocalisedString CardsAddToDeck => Text("Add to deck");
    public static LocalisedString CardsRemoveFromDeck => Text("Remove");
    public static LocalisedString CardsUpgrade => Text("Upgrade");
    public static LocalisedString CardsChronicleBalance => Text("You have");
    /// <summary>
    /// The argument is the entire text, so wording and number format have to be settled before it
    /// gets here.
    /// </summary>
    public static LocalisedString CardsChronicleUpgradeText => Text("{0}");
    public static LocalisedString CardsChronicleBuy => Text("Buy for {0}");
    public static LocalisedString CardsChronicleSeen => Text("Got it");

    public static LocalisedString FilterSearch => Text("Search cards");
    public static LocalisedString FilterUnowned => Text("Unowned");
    public static LocalisedString FilterTitle => Text("Filter");
    public static LocalisedString FilterCost => Text("Blood cost");
    public static LocalisedString FilterKind => Text("Kind");
    public static LocalisedString FilterShowUnowned => Text("Show cards I do not own");
    public static LocalisedString FilterClear => Text("Clear");
    public static LocalisedString SortTitle => Text("Sort by");
    public static LocalisedString SortName => Text("Name");
    public static LocalisedString SortBlood => Text("Blood");
    public static LocalisedString SortPower => Text("Influence");
    public static LocalisedString SortUpgradable => Text("Upgradeable");
    /// <summary>
    /// This label and the next two state a direction, not a sort key, so each has to agree with the
    /// order that the list really uses.
    /// </summary>
    public static LocalisedString SortLowestFirst => Text("Lowest first");
    public static LocalisedString SortFromAToZ => Text("From A to Z");
    public static LocalisedString SortUpgradableLast => Text("Upgradeable last");

    public static LocalisedString DecksRanked => Text("Ranked decks");
    public static LocalisedString DecksChronicle => Text("Chronicle decks");
    public static LocalisedString DecksNone => Text("No decks here yet. Build one, or import a code.");
    /// <summary>
    /// Differs from DecksNone because a player without chronicle decks is not stuck: ranked decks
    /// are accepted in the chronicle as well.
    /// </summary>
    public static LocalisedString DecksNoneChronicle =>
        Text("No decks here yet. Switch to your ranked decks, which play the chronicle, too.");
    public static LocalisedString DecksSwitch => Text("Switch");
    public static LocalisedString DecksDone => Text("Done");
    public static LocalisedString DecksNameHint => Text("Name your deck");
    public static LocalisedString DecksEditHint => Text("Drag or hold a card to put it in or take it out.");
    public static LocalisedString DecksPaste => Text("Import copied code");
    public static LocalisedString DecksToChronicle => Text("Move to chronicle decks");
    public static LocalisedString DecksToRanked => Text("Move to ranked decks");
    public static LocalisedString DecksFull => Text("This deck is full. Take a card out first.");
    /// <summary>
    /// Promises that emptying a deck leaves its former cards in place, so it fits only where the
    /// empty version is thrown away.
    /// </summary>
    public static LocalisedString DecksEmpty => Text("A deck cannot be empty. It keeps the cards it had.");
    public static LocalisedString DecksNoCode => Text("Copy a deck code first, then press Import.");
    public static LocalisedString DecksCodeCopied => Text("Deck code copied.");

    public static LocalisedString DecksDeleteTitle => Text("Delete deck");
    public static LocalisedString DecksDeleteText => Text("This deck will be gone for good. You keep its cards.");
    public static LocalisedString DecksDelete => Text("Delete");
    public static LocalisedString DecksDeleting => Text("Deleting…");
    public static LocalisedString DecksDiscardTitle => Text("Discard changes");
    /// <summary>
    /// The point of return is the last save or move, whichever came later, and not the moment when
    /// the editor was opened.
    /// </summary>
    public static LocalisedString DecksDiscardText =>
        Text("This undoes every change since the deck was last saved or moved.");
    public static LocalisedString DecksDiscard => Text("Discard");
    public static LocalisedString DecksOverwriteTitle => Text("Replace deck");
    /// <summary>
    /// Importing into an existing deck replaces its cards and does not merge them, hence the
    /// separate confirmation.
    /// </summary>
    public static LocalisedString DecksOverwriteText =>
        Text("The cards of the copied code will replace those in this deck for good.");
    public static LocalisedString DecksOverwrite => Text("Replace");

    /// <summary>
    /// This and the next four texts each name one reason why a deck cannot be played. They give no
    /// figures, so a change to the deck size or copy limit needs no new wording.
    /// </summary>
    public static LocalisedString DecksTooFew => Text("This deck needs more cards before it can be played.");
    public static LocalisedString DecksTooMany => Text("This deck has too many cards.");
    public static LocalisedString DecksDuplicates => Text("This deck has too many copies of one card.");
    public static LocalisedString DecksTokens => Text("This deck holds a card that only other cards can summon.");
    public static LocalisedString DecksUnowned => Text("This deck holds cards that you do not own yet.");

    public static LocalisedString CardLore => Text("Lore");
    public static LocalisedString CardLoreChapter => Text("Chapter {0}");
    /// <summary>
    /// {0} is the number of the locked chapter: with 3 it reads "Upgrade this card to unlock
    /// chapter 3."
    /// </summary>
    public static LocalisedString CardLoreLocked => Text("Upgrade this card to unlock chapter {0}.");
    public static LocalisedString CardLoreClaimable => Text("A new chapter is waiting.");
    public static LocalisedString CardLoreRead => Text("Unlock");

    public static LocalisedString ErrorDeckSaveTitle => Text("Deck not saved");
    /// <summary>
    /// Makes two promises that the caller has to keep: the unsaved changes stay on the device, and
    /// they are sent again without the player's help.
    /// </summary>
    public static LocalisedString ErrorDeckSaveText =>
        Text("The server could not store your changes. They are kept here, and are stored as soon as it can.");
    public static LocalisedString ErrorDeckElsewhereTitle => Text("Changed elsewhere");
    /// <summary>
    /// Describes a conflict settled by keeping both versions. Since they share a name, the player
    /// needs this text to understand the apparent duplicate.
    /// </summary>
    public static LocalisedString ErrorDeckElsewhereText =>
        Text("This deck was also changed on another device. You now have both, under the same name.");
}
