/*
 * Loads the player's lore progress from server storage, publishes it per card and variant, and
 * claims single entries. GetLoreContent reads the stored JSON and passes it to PublishLore, which
 * turns status texts into enum values; a separate flag tells observers whether lore is shown at
 * all. When the stored text is missing or cannot be parsed, the lore published before stays in
 * place.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Cards;

public sealed partial class CardCollectionService
{
    readonly BehaviorSubject<Dictionary<string, CardLoreData>> cardLoreData = new([]);
    readonly ReactiveProperty<bool> showCardLore = new();

    public IObservable<Dictionary<string, CardLoreData>> CardLore => cardLoreData;
    public IObservable<bool> ShowCardLore => showCardLore;

    public async Task GetLoreContent()
    {
        // Not awaited, so the flag and the lore load side by side and neither waits for the other.
        UpdateShowLore().Forget();
        var stored = await Connection.GetStorageObject(Consts.StorageCollections.PlayerData, "card_lore", isUser: true);
        GameLogger.DebugFormat("Fetching lore content: {0}", stored);
        if (string.IsNullOrEmpty(stored?.Value))
        {
            GameLogger.Error("Lore storage object is null or empty.");
            return;
        }

        try
        {
            PublishLore(stored.Value);
        }
        catch (JsonException e)
        {
            GameLogger.ErrorFormat("Failed to parse lore data: {0}", e);
        }
    }

    public Task ClaimLore(LoreContentModel loreContentModel, CardCollectionCardData card) =>
        Changes.Make(
            $"lore {card.CardInstanceId}",
            async () =>
            {
                // The status changes only after this call has returned, so a claim that throws
                // leaves the entry as it was.
                await CallAndDispatch("claim_card_lore", new { card_instance_id = card.CardInstanceId });
                loreContentModel.Status = LoreStatusType.Claimed;
            }
        );

    /// <summary>
    /// Null variants or a null list become empty, so readers of the result need no null checks for
    /// them.
    /// </summary>
    static CardLoreData ToLoreData(Dictionary<string, string?[]?>? variants) =>
        new()
        {
            LoreContent = (variants ?? []).ToDictionary(
                variant => variant.Key,
                variant => Array.ConvertAll(variant.Value ?? [], ToLoreStatus)
            ),
        };

    /// <summary>
    /// Enum.TryParse also accepts numbers, so "99" would parse without the IsDefined test. Case is
    /// ignored; null and unknown texts count as Locked.
    /// </summary>
    static LoreStatusType ToLoreStatus(string? text) =>
        Enum.TryParse<LoreStatusType>(text, ignoreCase: true, out var status) && Enum.IsDefined(status)
            ? status
            : LoreStatusType.Locked;

    void PublishLore(string? json)
    {
        var cards = WireJson.Read<Dictionary<string, Dictionary<string, string?[]?>?>>(json) ?? [];
        cardLoreData.OnNext(cards.ToDictionary(card => card.Key, card => ToLoreData(card.Value)));
    }

    async Task UpdateShowLore()
    {
        var flag = await Connection.GetFlag("ShowCardLore", defaultValue: "false");
        // A value that is not a boolean leaves the property as it was, false at first.
        if (bool.TryParse(flag?.Value, out var show))
            showCardLore.Value = show;
    }
}
