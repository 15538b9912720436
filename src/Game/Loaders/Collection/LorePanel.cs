/*
 * Builds the model of the lore screen and reports to analytics when that screen opens and closes.
 * Chapter texts come from the card data and their statuses from the server's lore; both are looked
 * up by the variant of the card instance and then matched by position. A press on claim goes
 * through requests to the collection service. NoteOpened has to precede NoteClosed, because it
 * sets the time from which the duration is counted.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The lore of the large card, and for how long the player reads it.</summary>
sealed class LorePanel(
    ICardCollectionService cardCollectionService,
    IAnalyticService analyticService,
    ButtonRequests requests
)
{
    const string FigureLayer = "name_main";

    double openedAt;

    /// <summary>Whether each chapter is locked, can be claimed or has been, as far as the server has said.</summary>
    public static LoreStatusType[] GetStatuses(CardLoreData? lore, CardInstanceView instance) =>
        lore?.LoreContent.GetValueOrDefault(instance.GetVariantId()) ?? [];

    public void NoteOpened(string cardId)
    {
        // Set before the event is sent, so that opening reports a duration of about zero and not
        // the time since the last visit.
        openedAt = Time.RealNow;
        SendLoreScreenAnalytic(cardId, "open");
    }

    public void NoteClosed(string cardId) => SendLoreScreenAnalytic(cardId, "close");

    public LoreScreenModel CreateModel(CardCollectionCardData card, CardInstanceView instance, CardLoreData? lore)
    {
        var statuses = GetStatuses(lore, instance);
        var chapters = card.CardData.CharacterLore?.Lore?.GetValueOrDefault(instance.GetVariantId()) ?? [];
        return new()
        {
            CardCollectionData = card,
            CardLoreData = lore,
            Subtitle = card.CardData.Description,
            IsPreLocalised = card.CardData.Localised,
            Clan = card.CardData.Clan,
            ImageLayerModel = CreateArtModel(card.CardData, instance),
            CardAttributesContainerModel = CreateAttributesModel(card.CardData),
            LoreContentContainerModel = new() { Models = [.. chapters.Select(Chapter)] },
        };

        LoreContentModel Chapter(LoreTemplate template, int index)
        {
            // Without the server's lore a chapter gets only its number, with neither text nor a
            // claim handler.
            if (lore is null)
                return new() { Level = index + 1 };

            var status = statuses.ElementAtOrDefault(index);
            // The last claimed chapter counts as newly unlocked. For the statuses Claimed,
            // Claimed, Claimable the last index is 1, which marks level 2; with none claimed it is
            // -1, which marks no chapter.
            var chapter = new LoreContentModel
            {
                Quote = template.Quote,
                Content = template.Content,
                Level = index + 1,
                Status = status,
                IsNewlyUnlocked = index == Array.LastIndexOf(statuses, LoreStatusType.Claimed),
                CallToActionModel = new() { Show = Observable.Return(status == LoreStatusType.Claimable) },
            };
            chapter.OnClaimPressed = () =>
                requests.Claim(card.Id, () => cardCollectionService.ClaimLore(chapter, card));
            return chapter;
        }
    }

    /// <summary>
    /// Missing details become empty text, so the four rows are there for each card.
    /// </summary>
    static CardAttributesContainerModel CreateAttributesModel(CardData card) =>
        new([
            new(CardAttributeType.Clan, card.Clan),
            new(CardAttributeType.PredatorType, card.CharacterLore?.PredatorType ?? ""),
            new(CardAttributeType.Generation, $"{card.CharacterLore?.Generation}"),
            new(CardAttributeType.DateOfDeath, card.CharacterLore?.DateOfDeath ?? ""),
        ]);

    static ImageLayerModel CreateArtModel(CardData card, CardInstanceView instance)
    {
        // Visual levels are one ahead of the level asked for here: visual level 1 looks up 0.
        var (variantId, level) = (instance.GetVariantId(), instance.GetCardVisualLevel() - 1);
        var art = card.GetVariantData(variantId)?.CardArtConfig.GetLevelClamped(level);
        if (art is null)
            GameLogger.ErrorFormat("CardArtConfig not found for card {0}:{1} level {2}", card.Id, variantId, level);

        // Missing art has only been logged by now. The search then runs over an empty list, and
        // the rest of the screen is still built.
        return new(Array.Find(art?.Layers ?? [], layer => layer.Name == FigureLayer), RaycastTarget: false, SortInt: 0);
    }

    /// <summary>
    /// The prefix is cut from the id, so Card_Example is sent as Example, and the duration loses
    /// its fraction: 12.9 becomes 12. A failure to send is only logged.
    /// </summary>
    void SendLoreScreenAnalytic(string cardId, string action) =>
        analyticService
            .SendAnalyticEvent(
                "lore_screen_interaction",
                new()
                {
                    ["action"] = action,
                    ["card"] = cardId.Replace("Card_", ""),
                    ["duration"] = (int)(Time.RealNow - openedAt),
                }
            )
            .Forget(GameLogger.Exception);
}
