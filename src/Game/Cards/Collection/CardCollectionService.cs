/*
 * Holds the player's card inventory and joins it with the localised catalogue into one published
 * list of entries. Inventory arrives as pushes in ProcessUpdate, as answers in
 * UpdateCardInventory, or through UpdateCardInstancesLocal, which needs no server call, and
 * reaches its readers through cardInventory. Initialise hangs the rest on that subject: a new
 * inventory first refreshes the tutorial parameters and the call to action, then the thumbnail
 * wishes, then collectionData. Lookups by instance id read cardInventory directly, so they do not
 * wait for the joined list.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Metrics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Joins the catalogue with the player's inventory, and changes that inventory on the server.</summary>
public sealed partial class CardCollectionService : ServerFeatureService, ICardCollectionService
{
    const string InventoryProcedure = "get_card_inventory";
    const string InventoryUpdate = "card_inventory";

    /// <summary>
    /// Keyed by card id, then by instance id. The held dictionary is also changed in place, so a
    /// change shows to subscribers only once it is passed to OnNext again, even though the
    /// reference is the same.
    /// </summary>
    readonly BehaviorSubject<Dictionary<string, CardIDData>> cardInventory = new([]);
    /// <summary>
    /// Derived from the catalogue and cardInventory by the pipeline in Initialise; change those
    /// sources, not this list, or the next rebuild overwrites the change.
    /// </summary>
    readonly BehaviorSubject<List<CardCollectionCardData>> collectionData = new([]);
    readonly BehaviorSubject<QuickUpgradesData> quickUpgradesData = new(new());
    readonly ReactiveProperty<bool> chronicleUpgradeView = new();
    readonly BehaviorSubject<bool> playLoadingTweens = new(false);

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    IServerLocalisationService localisation = null!;

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    IWalletService walletService = null!;

    [Inject]
    IMetricsService metricsService = null!;

    [Inject]
    IFtueService ftueService = null!;

    [Inject]
    IMiscAccountDataService accountData = null!;

    DownloadWishes thumbnails = null!;
    /// <summary>
    /// Counts the inventory pushes handled by ProcessUpdate, so that UpdateCardInventory can tell
    /// whether one arrived while it was waiting.
    /// </summary>
    int inventoryUpdates;

    public IObservable<List<CardCollectionCardData>> CollectionData => collectionData;
    public IObservable<QuickUpgradesData> QuickUpgrades => quickUpgradesData;
    public IObservable<List<string>> OwnedCards => cardInventory.Select(inventory => inventory.Keys.ToList());
    public IObservable<bool> ChronicleUpgradeView => chronicleUpgradeView;
    public IObservable<bool> PlayLoadingTweens => playLoadingTweens;

    /// <summary>The instance that the developer panel acts on.</summary>
    public string? SelectedInstanceId { get; private set; }

    public static string GetGameModeString(bool isChronicle) => isChronicle ? GameMode.Chronicle : GameMode.Ranked;

    /// <summary>
    /// Both ids must match, so a null instanceId finds only the entry of an unowned card. For a
    /// card with copies it gives null, as each of its entries carries an instance id.
    /// </summary>
    public IObservable<CardCollectionCardData?> GetCardObservable(string? cardId, string? instanceId) =>
        collectionData.Select(entries =>
            entries.Find(entry => entry.Id == cardId && entry.CardInstanceId == instanceId)
        );

    /// <summary>
    /// First does not fail on an unowned card, because EntriesOf then yields a single entry without
    /// an instance.
    /// </summary>
    public CardCollectionCardData GetCardFromCardId(string id) =>
        EntriesOf(cardDataService.GetCard(id), cardInventory.Value).First();

    public CardCollectionCardData? GetCardFromCardInstanceId(string? id) =>
        GetCardInstance(id) is { } instance
            ? new(cardDataService.GetCard(instance.CardID), instance, id, chronicleUpgradeView.Value)
            : null;

    /// <summary>
    /// Entries follow the order of the inventory, so FindLast takes the last copy of the same card
    /// and variant. A card that is not split, or that has no match in the list, is returned as it
    /// came.
    /// </summary>
    public CardCollectionCardData GetNewestEdition(CardCollectionCardData card) =>
        card.CardInstance?.UpgradeView is { IsSplit: true }
            ? collectionData.Value.FindLast(entry => entry.Id == card.Id && IsSameVariant(entry, card)) ?? card
            : card;

    /// <summary>
    /// Only the outer dictionary is copied. The CardIDData values are shared with the service, so
    /// changing one of them changes the held inventory without notifying anyone.
    /// </summary>
    public Dictionary<string, CardIDData> GetOwnedCards() => new(cardInventory.Value);

    public bool Owns(string card)
    {
        // The constructor splits the id and fills in VariantData.None when no variant is named. A
        // plain "card" therefore asks for the copy without a variant, and owning only
        // "card:variant" answers false.
        var wanted = new CardInstanceView(card);
        return cardInventory.Value.GetValueOrDefault(wanted.CardID) is { } copies
            && copies.Values.Any(copy => copy.GetVariantId() == wanted.VariantId);
    }

    public CardInstanceView? GetCardInstance(string? instanceId) => FindInstance(cardInventory.Value, instanceId);

    /// <summary>
    /// Emits the current state on subscription and again after every inventory publication,
    /// including those in which this instance did not change.
    /// </summary>
    public IObservable<CardInstanceView?> GetCardInstanceObservable(string? instanceId) =>
        cardInventory.Select(inventory => FindInstance(inventory, instanceId));

    public QuickUpgradeView? GetQuickUpgrade(string? instanceId) =>
        quickUpgradesData.Value.CurrentUpgrades.FirstOrDefault(upgrade => upgrade.CardInstanceId == instanceId);

    public bool IsCardVisible(CardData card) => !card.Token && IsReleased(card);

    public string GetGameModeString() => GetGameModeString(chronicleUpgradeView.Value);

    public string GetConversionGameModeString() => GetGameModeString(!chronicleUpgradeView.Value);

    public IObservable<string> GetGameModeStringObservable() => chronicleUpgradeView.Select(GetGameModeString);

    public void SetChronicleUpgradeView(bool on) => chronicleUpgradeView.Value = on;

    public void SetPlayLoadingTweens(bool play) => playLoadingTweens.OnNext(play);

    public void SelectCard(CardCollectionCardData? card) => SelectedInstanceId = card?.CardInstanceId;

    public async Task UpdateCardInventory()
    {
        try
        {
            // What the server has sent meanwhile may be newer than the answer.
            Dictionary<string, CardIDData> inventory;
            int known;
            // If known is 3 and a push raises the counter to 4 during the call, the answer is
            // dropped and the call repeated. The loop ends only after a call during which no push
            // was handled.
            do
            {
                known = inventoryUpdates;
                inventory = await Connection.Call<Dictionary<string, CardIDData>>(InventoryProcedure);
            } while (known != inventoryUpdates);

            cardInventory.OnNext(inventory);
        }
        catch (Exception e)
        {
            GameLogger.Exception(new Exception("Failed to UpdateCardInventory()", e));
        }
    }

    public async Task GetQuickUpgrades()
    {
        // A missing storage object leaves the upgrades already held, whereas an empty push in
        // ProcessUpdate clears them. A failed call is not caught here and reaches the caller.
        if (
            await Connection.GetStorageObject<QuickUpgradesData>(
                Consts.StorageCollections.PlayerData,
                "quick_upgrades",
                isUser: true
            ) is
            { } upgrades
        )
            quickUpgradesData.OnNext(upgrades);
    }

    public async Task SetCardInstancesViewed(IEnumerable<string> instanceIds)
    {
        // Copied into an array first, so that the caller's sequence is enumerated once although
        // the ids are used for the request and for each lookup.
        var request = new ViewCardInstancesRequest([.. instanceIds]);
        // This query is lazy: it runs once for the check below and again after the call. Adding
        // ToList would make the loop mark objects that a newer inventory may have replaced.
        var instances = request.InstanceIds.Select(GetCardInstance).OfType<CardInstanceView>();
        // Unknown ids are dropped by OfType, and All is true for an empty sequence, so a list that
        // is empty or wholly unknown returns without calling the server.
        if (instances.All(instance => instance.IsViewed))
            return;

        try
        {
            await Connection.Call("view_card_instances", request);

            // Looked up afresh: the inventory may have been replaced meanwhile.
            foreach (var instance in instances)
                instance.IsViewed = true;
            // The instances were changed in place, so the same dictionary is published again to
            // make the subscribers rebuild.
            cardInventory.OnNext(cardInventory.Value);
        }
        catch (Exception e)
        {
            GameLogger.Exception(e);
        }
    }

    public void UpdateCardInstancesLocal(IReadOnlyDictionary<string, CardInstanceView>? added)
    {
        if (added is not { Count: > 0 })
            return;

        var inventory = cardInventory.Value;
        foreach (var (instanceId, instance) in added)
        {
            // The first copy of a card needs its inner dictionary created; TryAdd leaves an
            // existing one alone. The indexer then replaces an instance whose id is already there.
            inventory.TryAdd(instance.CardID, []);
            inventory[instance.CardID][instanceId] = instance;
        }

        cardInventory.OnNext(inventory);
    }

    public void ProcessDummyAward(IReadOnlyList<SingleRewardData> rewards)
    {
        // Rewards without a card instance are skipped. The list fixes the objects, so the level
        // set below lands on the same ones that are added to the inventory.
        var copies = rewards.Select(reward => reward.CardInstance).OfType<CardInstanceView>().ToList();

        // What their next level takes comes with the server's answer. Until then, they are not ready for it.
        copies.ForEach(copy => copy.UpgradeView = new() { Level = 1, RequiredXp = 1 });
        // The random ids are only local placeholders. The next full inventory replaces the whole
        // dictionary, and these entries go with it.
        UpdateCardInstancesLocal(copies.ToDictionary(_ => Guid.NewGuid().ToString()));
    }

    public override async Task Reread()
    {
        // Handed round as an update, which the decks follow too.
        var inventory = await Connection.Call(InventoryProcedure);
        // The raw answer takes the route of a push and so raises inventoryUpdates too, which makes
        // an UpdateCardInventory that is still waiting ask again.
        Responses.ProcessServerResponse(
            new ServerResponse { Updates = [new() { EventType = InventoryUpdate, Payload = inventory }] }
        );
        await Wait.All(GetQuickUpgrades(), GetLoreContent());
    }

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        switch (eventType)
        {
            case InventoryUpdate:
                // Raised before publishing, so that a subscriber that starts a reload in response
                // already reads the new count.
                inventoryUpdates++;
                // The payload is the full inventory, not a difference: copies missing from it
                // disappear, and a null result empties the inventory.
                cardInventory.OnNext(WireJson.Read<Dictionary<string, CardIDData>>(payload) ?? []);
                break;
            case "card_lore":
                UpdateShowLore().Forget();
                PublishLore(payload);
                break;
            case "quick_upgrades":
                quickUpgradesData.OnNext(WireJson.Read<QuickUpgradesData>(payload) ?? new());
                break;
        }
    }

    /// <summary>
    /// An instance id does not tell its card, so the copies of each card are tried in turn. The
    /// empty check comes first because a dictionary lookup with a null key throws.
    /// </summary>
    static CardInstanceView? FindInstance(Dictionary<string, CardIDData> inventory, string? instanceId) =>
        string.IsNullOrEmpty(instanceId)
            ? null
            : inventory
                .Values.Select(copies => copies.GetValueOrDefault(instanceId))
                .FirstOrDefault(instance => instance is not null);

    static bool IsSameVariant(CardCollectionCardData one, CardCollectionCardData other) =>
        one.CardInstance.GetVariantId() == other.CardInstance.GetVariantId();

    static CardThumbnailAssetPath ThumbnailOf(CardCollectionCardData entry, int level) =>
        new(entry.Id, entry.CardInstance.GetVariantId(), level, entry.CardInstance?.BaseId);

    [Inject]
    void Initialise(IAssetPrioritisationService prioritisation, IBaseAssetLoaderOptions<AssetType> loaderOptions)
    {
        // Must exist before the subscriptions below, since the pipeline can emit while it is being
        // subscribed and UpdateThumbnailWishes uses it.
        thumbnails = new DownloadWishes(nameof(CardCollectionService), prioritisation, loaderOptions).AddTo(
            Disposables
        );
        // A BehaviorSubject replays its value, so this reports an empty inventory at once, before
        // anything has been loaded.
        cardInventory.Subscribe(ReportInventory).AddTo(Disposables);
        // Nothing is emitted until all five sources have a value. The last three only trigger a
        // rebuild: Localise and EntriesOf read the text and the view themselves. Do stands before
        // Subscribe so that the wishes are updated before the new list goes out.
        cardDataService
            .OnCardDataUpdated.CombineLatest(
                cardInventory,
                accountData.OnChanged,
                localisation.OnUpdated,
                chronicleUpgradeView,
                (cards, inventory, _, _, _) => BuildCollection(cards, inventory)
            )
            .Do(UpdateThumbnailWishes)
            .Subscribe(collectionData.OnNext)
            .AddTo(Disposables);
        LoadOnceConnected(GetLoreContent).Forget();
    }

    bool IsReleased(CardData card) => !card.Hidden || accountData.ShowHiddenCards;

    CardData Localise(CardData card) => card.Localised ? card : localisation.LocaliseCard(card);

    /// <summary>
    /// A card with two copies gives two entries, and one with none gives a single entry without an
    /// instance, so no catalogue card drops out of the list.
    /// </summary>
    IEnumerable<CardCollectionCardData> EntriesOf(CardData card, Dictionary<string, CardIDData> inventory) =>
        (inventory.GetValueOrDefault(card.Id) ?? [])
            .Select(copy => new CardCollectionCardData(card, copy.Value, copy.Key, chronicleUpgradeView.Value))
            .DefaultIfEmpty(new(card));

    List<CardCollectionCardData> BuildCollection(
        Dictionary<string, CardData> cards,
        Dictionary<string, CardIDData> inventory
    ) => [.. cards.Values.SelectMany(card => EntriesOf(Localise(card), inventory))];

    void ReportInventory(Dictionary<string, CardIDData> inventory)
    {
        // Count is the number of different cards, not of copies. With three copies spread over two
        // cards both parameters become 2, while the call to action below can reach 3.
        ftueService.SetParameter(Consts.FtueStepRequirementTypes.CardCountMin, inventory.Count);
        ftueService.SetParameter(Consts.FtueStepRequirementTypes.CardCountMax, inventory.Count);
        callToActionService.SetCta(
            Consts.CallToActions.CardCollection,
            inventory.Values.Sum(copies => copies.Values.Count(copy => copy.UpgradeView.IsUpgradeableXp()))
        );
    }

    void UpdateThumbnailWishes(List<CardCollectionCardData> entries)
    {
        // Adding to this set doubles as the filter below: when Level and VisualLevel give the same
        // path, the second Add returns false and the picture is wanted only once.
        HashSet<CardThumbnailAssetPath> shown = [];
        foreach (var entry in entries)
        {
            var upgrade = entry.CardInstance?.UpgradeView ?? CardUpgradeView.Default;
            foreach (
                var thumbnail in new[]
                {
                    ThumbnailOf(entry, upgrade.Level),
                    ThumbnailOf(entry, upgrade.VisualLevel),
                }.Where(shown.Add)
            )
                thumbnails.Want(
                    thumbnail,
                    AssetType.CardThumbnail,
                    entry.Owned ? DownloadWishes.Soon : DownloadWishes.Someday
                );
        }

        // A picture that one copy has outgrown may still be shown by another.
        var outgrown = entries.SelectMany(entry =>
            Enumerable
                .Range(1, Math.Max(entry.CardInstance.GetCardLevel() - 1, 0))
                .Select(level => ThumbnailOf(entry, level))
        );
        // A copy at level 4 has outgrown levels 1 to 3, and one at level 1 none, as the Max above
        // keeps the range from going negative. Removing what is shown protects a level 2 picture
        // that another copy still uses.
        foreach (var thumbnail in outgrown.Except(shown))
            thumbnails.Discard(thumbnail, AssetType.CardThumbnail);

        thumbnails.Publish();
    }
}
