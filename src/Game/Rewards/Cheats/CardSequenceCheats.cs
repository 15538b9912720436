/*
 * Lets a developer put together a list of card rewards and play it as a reward sequence. The
 * static entries, selection and error text last between draws of the panel. Each draw edits the
 * selected entry and then offers the buttons that select, add or remove one. Playing turns every
 * entry into a reward through FindCard and ToReward, then hands the list to
 * RewardSequenceCheats.Play.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>The developer panel that composes a sequence of card rewards and plays it.</summary>
static class CardSequenceCheats
{
    static readonly List<CardSequenceEntry> Entries = [new()];

    /// <summary>
    /// Index into Entries. It must stay in range, because each draw reads Entries[selected] before
    /// anything else can correct it.
    /// </summary>
    static int selected;
    static string? error;

    [CheatGUI("Card Reward Sequence")]
    static void CheatGUI(
        IAwardedBundleService sequences,
        ICardCollectionService collection,
        ICardDataService cards,
        CheatMenu menu
    )
    {
        var entries = collection.CollectionData.Current() ?? [];
        // The clan choices come from the collection, with null in front for "None". Before the
        // collection has a value, null is the sole choice.
        EditEntry(Entries[selected], [.. entries.Select(entry => entry.CardData.Clan).Prepend(null).Distinct()]);
        ChooseEntry();

        CheatControls.TaskButton("Play Sequence", PlaySequence, failure => error = failure.Message);
        CheatControls.ErrorLabel(error);

        async Task PlaySequence()
        {
            error = null;
            // The rewards are all built before Play is called, so one entry without a usable card
            // stops the whole sequence.
            await RewardSequenceCheats.Play(
                sequences,
                menu,
                Entries.ConvertAll(entry => ToReward(entry, FindCard(entry, collection, entries), cards))
            );
        }
    }

    static void EditEntry(CardSequenceEntry entry, string?[] clans)
    {
        entry.CardId = CheatControls.LabelledField("Optional Specific Card", entry.CardId);
        entry.Style = CheatControls.LabelledField("Style", entry.Style);
        entry.Edition = CheatControls.LabelledField("Edition", entry.Edition);
        entry.Clan = CheatControls.Choice("Clan", entry.Clan, clans, clan => clan ?? "None");
        entry.Rarity = CheatControls.Choice(
            "Rarity",
            entry.Rarity,
            Enum.GetValues<CardRarity>(),
            rarity => rarity == CardRarity.Invalid ? "None" : $"{rarity}"
        );
    }

    static void ChooseEntry()
    {
        Gui.Label("Rewarded Cards");
        using (Gui.Row())
        {
            for (var i = 0; i < Entries.Count; i++)
            {
                if (Gui.Button(i == selected ? $"[{i}]" : $"{i}"))
                    selected = i;
            }

            // The copy keeps card id, clan and rarity but clears style and edition. It goes to the
            // end of the list and isn't selected.
            if (Gui.Button("+"))
                Entries.Add(Entries[selected] with { Style = "", Edition = "" });
        }

        if (Entries.Count > 1 && Gui.Button($"Remove [{selected}]"))
        {
            // The button needs more than one entry, so the list can't become empty. Removing the
            // last of three (index 2) moves the selection to 1; removing the middle one leaves it
            // at 1, now the entry that followed.
            Entries.RemoveAt(selected);
            selected = Math.Min(selected, Entries.Count - 1);
        }
    }

    static CardCollectionCardData FindCard(
        CardSequenceEntry entry,
        ICardCollectionService collection,
        List<CardCollectionCardData> cards
    )
    {
        try
        {
            // A typed card id takes precedence and skips the clan and rarity match. Without one,
            // the first collectable match is used, whether owned or not.
            return entry.CardId != ""
                ? collection.GetCardFromCardId(entry.CardId)
                : cards.Find(card => RewardSequenceCheats.IsCollectable(card) && entry.Matches(card.CardData))
                    ?? throw new InvalidOperationException(
                        "no existing card found. PLease specify a valid card id to use!"
                    );
        }
        catch (CardNotFound e)
        {
            throw new InvalidOperationException($"Failed to get specific card {entry.CardId}: {e.Message}", e);
        }
    }

    static SingleRewardData ToReward(CardSequenceEntry entry, CardCollectionCardData source, ICardDataService cards)
    {
        // Clan and rarity are overwritten on a clone, so that the collection's own card data keeps
        // its values.
        var card = source.CardData.Clone();
        card.Clan = entry.Clan ?? card.Clan;
        card.Rarity = entry.Rarity == CardRarity.Invalid ? card.Rarity : entry.Rarity;

        // A style is appended to the card's id after a colon, as in "card:style"; without one the
        // plain id is used.
        var instance = new CardInstanceView(entry.Style == "" ? source.Id : $"{source.Id}:{entry.Style}")
        {
            BaseId = entry.Edition == "" ? null : entry.Edition,
        };
        return new(card, instance, 1, cards);
    }

    sealed record CardSequenceEntry
    {
        public string CardId { get; set; } = "";
        public string Style { get; set; } = "";
        public string Edition { get; set; } = "";
        public string? Clan { get; set; }
        public CardRarity Rarity { get; set; }

        /// <summary>
        /// An unset clan or rarity matches everything, so a blank entry accepts any card.
        /// </summary>
        public bool Matches(CardData card) =>
            (Clan is null || Clan == card.Clan) && (Rarity == CardRarity.Invalid || Rarity == card.Rarity);
    }
}
