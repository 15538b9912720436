/*
 * Holds the English texts for cards, their upgrades and facts, deck boxes, reveals, clans and
 * callings. Clans and callings come in pairs, a name and a sentence about it whose property ends
 * in About. Some help texts end in a placeholder with room for such a sentence, so the sentences
 * have to make sense on their own.
 */
namespace QuillmoorGames.Velk.Scenes;

public static partial class Strings
{
    public static LocalisedString CardCost => Text("Cost");
    /// <summary>
    /// Players read "Influence" where the code says power, so a text that mentions the value should
    /// use their word.
    /// </summary>
    public static LocalisedString CardPower => Text("Influence");
    public static LocalisedString CardLevel => Text("Level");
    public static LocalisedString CardLevelMax => Text("Max");
    /// <summary>
    /// This and the next two stand in for facts about a rival's card that the player may not see.
    /// CardFactUnknown is a separate text, for a fact with no known value.
    /// </summary>
    public static LocalisedString CardLevelHidden => Text("Level unknown");
    public static LocalisedString CardRarityHidden => Text("Hidden");
    public static LocalisedString CardHidden => Text("Your rival keeps this card hidden.");
    public static LocalisedString CardUpgradeTo => Text("Next level");
    /// <summary>
    /// A promise to the player: an upgrade changes the frame and must not change how the card
    /// plays.
    /// </summary>
    public static LocalisedString CardUpgradeAbout => Text("A finer frame. The card plays the same.");
    public static LocalisedString CardUpgradeSplit => Text("Win a new edition");
    /// <summary>
    /// Names the order of the editions, gilded before moonlit, and the level at which a new one
    /// begins. It has to follow the upgrade rules if they change.
    /// </summary>
    public static LocalisedString CardUpgradeSplitAbout =>
        Text("You keep this card, and get it once more, to upgrade from level 1: first gilded, then moonlit.");
    public static LocalisedString CardEditionWon => Text("A new edition is yours");
    public static LocalisedString CardCollectionScore => Text("Collection level");
    public static LocalisedString CardNew => Text("New to you");
    /// <summary>
    /// The argument is a clan's bare name, as in "From clan Ember, and not yet yours". ClanNone
    /// would read badly here.
    /// </summary>
    public static LocalisedString CardFirstSight => Text("From clan {0}, and not yet yours");
    /// <summary>
    /// Passes its argument through unchanged, so a plain value such as a number can go where a
    /// LocalisedString is wanted.
    /// </summary>
    public static LocalisedString CardFactValue => Text("{0}");
    public static LocalisedString CardFactUnknown => Text("Unknown");
    public static LocalisedString CardFactFounder => Text("Founder");
    public static LocalisedString CardFactClan => Text("Clan");
    /// <summary>
    /// The argument follows a full stop and so must be a whole sentence: with ClanEmberAbout the
    /// text ends in "the Prince's seat. Smiths and brawlers." The six are the clans named below,
    /// without ClanNone, and a seventh would make the count wrong.
    /// </summary>
    public static LocalisedString CardFactClanHelp => Text("One of the six clans that contest the Prince's seat. {0}");
    public static LocalisedString CardFactGeneration => Text("Generation");
    public static LocalisedString CardFactGenerationHelp =>
        Text("How many generations lie between this character and the clan's founder.");
    public static LocalisedString CardFactDeath => Text("Died");
    public static LocalisedString CardFactDeathHelp =>
        Text("The day on which the harbour bells rang for them, if they have.");
    public static LocalisedString CardFactCalling => Text("Calling");
    /// <summary>
    /// Takes a sentence in the same way. With CallingSmithAbout it reads "How this character makes
    /// a living. They work iron and fire."
    /// </summary>
    public static LocalisedString CardFactCallingHelp => Text("How this character makes a living. {0}");
    /// <summary>
    /// The row for a deck uses this as its backup name, and DeckBoxNew as the label of an empty
    /// slot.
    /// </summary>
    public static LocalisedString DeckBoxDefaultName => Text("My deck");
    public static LocalisedString DeckBoxNew => Text("New deck");
    public static LocalisedString DeckBoxEdit => Text("Edit");
    public static LocalisedString DeckBoxCopy => Text("Copy");
    public static LocalisedString DeckBoxShare => Text("Share");
    /// <summary>
    /// The name speaks of a tap but the text of a click, as do the hints on the board. Keep the
    /// wording alike in all of them.
    /// </summary>
    public static LocalisedString RevealTap => Text("Click to continue");
    public static LocalisedString RevealNextReward => Text("Next reward");
    /// <summary>
    /// For a character outside the six clans. It has a sentence of its own, so it can be shown in
    /// the same way as a clan.
    /// </summary>
    public static LocalisedString ClanNone => Text("No clan");
    public static LocalisedString ClanNoneAbout => Text("They answer to nobody.");
    public static LocalisedString ClanEmber => Text("Ember");
    public static LocalisedString ClanEmberAbout => Text("Smiths and brawlers.");
    public static LocalisedString ClanGilt => Text("Gilt");
    public static LocalisedString ClanGiltAbout => Text("Bankers and judges.");
    public static LocalisedString ClanThorn => Text("Thorn");
    public static LocalisedString ClanThornAbout => Text("Keepers of hounds and hawks.");
    public static LocalisedString ClanAsh => Text("Ash");
    public static LocalisedString ClanAshAbout => Text("Knives for hire.");
    public static LocalisedString ClanVeil => Text("Veil");
    public static LocalisedString ClanVeilAbout => Text("Players and courtiers.");
    public static LocalisedString ClanTide => Text("Tide");
    public static LocalisedString ClanTideAbout => Text("Pilots and smugglers.");
    /// <summary>
    /// There are six callings, as there are clans, but none for a character without one.
    /// </summary>
    public static LocalisedString CallingSmith => Text("Smith");
    public static LocalisedString CallingSmithAbout => Text("They work iron and fire.");
    public static LocalisedString CallingMagistrate => Text("Magistrate");
    public static LocalisedString CallingMagistrateAbout => Text("They weigh coin and guilt.");
    public static LocalisedString CallingKeeper => Text("Keeper");
    public static LocalisedString CallingKeeperAbout => Text("They raise beasts for the hunt.");
    public static LocalisedString CallingKnife => Text("Knife");
    public static LocalisedString CallingKnifeAbout => Text("They settle what others owe.");
    /// <summary>
    /// Here a player is an actor on a stage, not the person at the game. A translation needs the
    /// word for the trade.
    /// </summary>
    public static LocalisedString CallingPlayer => Text("Player");
    public static LocalisedString CallingPlayerAbout => Text("They wear a face for every room.");
    public static LocalisedString CallingMariner => Text("Mariner");
    public static LocalisedString CallingMarinerAbout => Text("They know each channel by night.");
}
