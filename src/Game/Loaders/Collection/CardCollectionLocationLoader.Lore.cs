/*
 * Adds the lore screen to a fullscreen card's model and reports its opening and closing to
 * analytics. AddLore pairs two lists by index, both picked by the card's variant: the chapters
 * from the card data and their statuses from the player's lore. OpenLore and CloseLore only change
 * the mode of the CardOpening; the stream behind the fullscreen card then builds a new model whose
 * Showing follows from it.
 */
using QuillmoorGames.Velk.Game.Analytics;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class CardCollectionLocationLoader
{
    const string FigureLayer = "name_main";

    [Inject]
    IAnalyticService analyticService = null!;

    double loreOpenedAt;

    /// <summary>
    /// Absent lore gives empty text instead of dropping the entry, so the attributes keep their
    /// number and order.
    /// </summary>
    static CardAttributesContainerModel CreateAttributesModel(CardData card) =>
        new([
            new(CardAttributeType.Clan, card.Clan),
            new(CardAttributeType.PredatorType, card.CharacterLore?.PredatorType ?? ""),
            new(CardAttributeType.Generation, $"{card.CharacterLore?.Generation}"),
            new(CardAttributeType.DateOfDeath, card.CharacterLore?.DateOfDeath ?? ""),
        ]);

    static ImageLayerModel CreateLoreArtModel(CardData card, CardInstanceView instance)
    {
        // The visual level less one is the index into the art, so visual level 3 asks for entry 2.
        var (variantId, level) = (instance.GetVariantId(), instance.GetCardVisualLevel() - 1);
        var art = card.GetVariantData(variantId)?.CardArtConfig.GetLevelClamped(level);
        // Missing art is logged but does not stop the screen: the search below runs over an empty
        // list and gives a null layer, as it also does when no layer has the wanted name.
        if (art is null)
            GameLogger.ErrorFormat("CardArtConfig not found for card {0}:{1} level {2}", card.Id, variantId, level);

        return new(Array.Find(art?.Layers ?? [], layer => layer.Name == FigureLayer), RaycastTarget: false, SortInt: 0);
    }

    void AddLore(
        CardCollectionFullscreenModel model,
        CardCollectionCardData card,
        CardLoreData? lore,
        bool showLore,
        CardOpening opening
    )
    {
        // Without an instance there is no variant to look up, so the model stays as it came,
        // without lore.
        if (card.CardInstance is not { } instance)
            return;

        // An unknown variant or absent lore gives an empty list, so nothing counts as claimable.
        var statuses = lore?.LoreContent.GetValueOrDefault(instance.GetVariantId()) ?? [];
        var chapters = card.CardData.CharacterLore?.Lore?.GetValueOrDefault(instance.GetVariantId()) ?? [];

        model.ShowLoreScreenButton = showLore;
        model.CallToActionUnlockLoreModel = new()
        {
            Show = Observable.Return(showLore && statuses.Contains(LoreStatusType.Claimable)),
        };
        model.OnLorePressed = () => OpenLore(card.Id, opening);
        model.LoreScreenModel = new()
        {
            CardCollectionData = card,
            CardLoreData = lore,
            Subtitle = card.CardData.Description,
            IsPreLocalised = card.CardData.Localised,
            Clan = card.CardData.Clan,
            ImageLayerModel = CreateLoreArtModel(card.CardData, instance),
            CardAttributesContainerModel = CreateAttributesModel(card.CardData),
            LoreContentContainerModel = new() { Models = [.. chapters.Select(Chapter)] },
            Showing = opening.Mode.Value == CardCollectionFullScreenMode.Lore,
            OnClosePressed = () => CloseLore(card.Id, opening),
        };

        LoreContentModel Chapter(LoreTemplate template, int index)
        {
            // Until the player's lore is there, a chapter shows only its number, counted from 1.
            if (lore is null)
                return new() { Level = index + 1 };

            // A chapter beyond the end of the statuses gets the enum's default value.
            var status = statuses.ElementAtOrDefault(index);
            // Only the last claimed chapter is marked as new: for Claimed, Claimed, Claimable that
            // is index 1. If none is claimed, LastIndexOf gives -1, which matches no chapter.
            var chapter = new LoreContentModel
            {
                Quote = template.Quote,
                Content = template.Content,
                Level = index + 1,
                Status = status,
                IsNewlyUnlocked = index == Array.LastIndexOf(statuses, LoreStatusType.Claimed),
                CallToActionModel = new() { Show = Observable.Return(status == LoreStatusType.Claimable) },
            };
            // Set after construction because the handler passes the chapter itself.
            chapter.OnClaimPressed = () => cardCollectionService.ClaimLore(chapter, card).Forget();
            return chapter;
        }
    }

    void OpenLore(string cardId, CardOpening opening)
    {
        // Set before the event is sent, so "open" reports a duration of about 0 and "close" the
        // time since this moment.
        loreOpenedAt = Time.RealNow;
        SendLoreScreenAnalytic(cardId, "open");
        opening.Mode.Value = CardCollectionFullScreenMode.Lore;
    }

    void CloseLore(string cardId, CardOpening opening)
    {
        SendLoreScreenAnalytic(cardId, "close");
        // Returns to the plain mode of the opening, not to the mode that the lore was opened from.
        opening.ShowPlainCard();
    }

    /// <summary>
    /// Sent without waiting, and a failure is only logged, so the lore screen does not depend on
    /// it. The id goes out without its prefix, "Card_12" as "12", and the duration is cut to a
    /// whole number, 12.9 to 12.
    /// </summary>
    void SendLoreScreenAnalytic(string cardId, string action) =>
        analyticService
            .SendAnalyticEvent(
                "lore_screen_interaction",
                new()
                {
                    ["action"] = action,
                    ["card"] = cardId.Replace("Card_", ""),
                    ["duration"] = (int)(Time.RealNow - loreOpenedAt),
                }
            )
            .Forget(GameLogger.Exception);
}
