/*
 * Plays sample reward sequences from developer buttons, using rewards composed on the spot. Both
 * buttons end in Play, which passes the rewards to the sequence service and then disables the
 * cheat menu. The card sequence panel also relies on Play and IsCollectable.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>The developer panel that plays sample reward sequences.</summary>
static class RewardSequenceCheats
{
    const string DefaultAvatar = "DEFAULT_AVATAR";

    /// <summary>
    /// The pattern is also false when CardData is null, so callers need no null check of their own.
    /// </summary>
    public static bool IsCollectable(CardCollectionCardData entry) => entry.CardData is { Hidden: false, Token: false };

    /// <summary>Shows the rewards, and closes the menu that would cover them.</summary>
    public static async Task Play(
        IAwardedBundleService sequences,
        CheatMenu menu,
        List<SingleRewardData> rewards,
        Dictionary<string, CardXpGain>? xpGains = null
    )
    {
        sequences.ShowRewardSequence(commandId: null, rewards, xpGains, Routes.Frontend);
        // The menu is disabled one frame after the sequence was requested. If that request throws,
        // the menu stays open.
        await Wait.NextFrame();
        menu.Enabled = false;
    }

    [CheatGUI("Reward Sequence")]
    static void CheatGUI(
        IAwardedBundleService sequences,
        ICardCollectionService collection,
        ICardDataService cards,
        ICosmeticsService cosmetics,
        IServerLocalisationService localisation,
        CheatMenu menu
    )
    {
        CheatControls.TaskButton("Play All types Sequence", PlayEveryKind);
        // Shows the same default avatar eight times in one sequence.
        CheatControls.TaskButton(
            "Play FTUE Avatars Sequence",
            () =>
                Play(
                    sequences,
                    menu,
                    [.. Enumerable.Range(0, 8).Select(_ => Cosmetic(CosmeticType.Avatar, DefaultAvatar))]
                )
        );

        SingleRewardData Cosmetic(CosmeticType type, string id) => new(type, id, cosmetics, localisation);

        async Task PlayEveryKind()
        {
            // Waits for the collection's first value, then takes the first owned, collectable
            // card. Find gives null when there is none, which the pattern turns into the exception
            // below.
            if (
                (await collection.CollectionData.FirstValue()).Find(entry => entry.Owned && IsCollectable(entry))
                is not { Owned: true } card
            )
                throw new InvalidOperationException("The sequence needs an owned card");

            // One sample for each of several reward kinds. The card and its experience use a real
            // owned card, hence the search above.
            List<SingleRewardData> rewards =
            [
                new(card.CardData, card.CardInstance, 1, cards),
                new("COINS", 100, RewardType.Currency),
                new("GEMS", 100, RewardType.Currency),
                Cosmetic(CosmeticType.Avatar, DefaultAvatar),
                Cosmetic(CosmeticType.CardBack, "DEFAULT_CARDBACK"),
                Cosmetic(CosmeticType.Title, "TI_BASE_AB_PLUS"),
                new("SEASON_1", 100, RewardType.SeasonPassXp),
                new(card.Id, 10, RewardType.CardXp),
            ];
            // The gain is keyed by card instance id, whereas the CardXp reward above carries the
            // card id. Its NextXp of 10 matches that reward's amount.
            await Play(
                sequences,
                menu,
                rewards,
                new()
                {
                    [card.CardInstanceId] = new() { NextXp = 10, NewlyUpgradeable = true },
                }
            );
        }
    }
}
