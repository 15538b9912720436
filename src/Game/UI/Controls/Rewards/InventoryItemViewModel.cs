/*
 * Counts a currency or item on screen and keeps the label in step with icons that fly to it. A
 * change of model either shows the new amount directly or leaves the label to the flight. TakeOff,
 * the hits and Land drive the label during a flight, and a timer lands gains for which none is
 * under way. All of them write through Show, which keeps shown equal to the number on the label.
 */
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>How much of a currency or item the player holds.</summary>
public sealed class InventoryItemModel
{
    public InventoryItemModel() { }

    public InventoryItemModel(string itemId, int amount, AssetType assetType) =>
        (ItemId, Amount, AssetType) = (itemId, amount, assetType);

    public InventoryItemModel(BundleRewardItem item)
        : this(item.AssetId, item.Count, item.AssetType) { }

    public int Amount { get; set; }
    public string ItemId { get; set; } = "";
    public AssetType AssetType { get; set; }
    public FlyingObjectsConfig? FlyingObjectsConfig { get; set; }
}

/// <summary>A currency counter. A loss shows at once; a gain waits for the flying icons that bring it.</summary>
public sealed class InventoryItemViewModel : ViewModel<InventoryItemModel>
{
    // Some gains have no flight, such as the price of a refused purchase coming back.
    static readonly TimeSpan FlightPatience = TimeSpan.FromSeconds(2);

    public Label? amountText;
    public DownloadedSprite? image;
    public ServerLocaliseText? nameText;

    /// <summary>Says where the currency comes from and what it buys.</summary>
    public ServerLocaliseText? sourceText;
    public FlyingObjectsTarget? flyingObjectsTarget;

    /// <summary>
    /// Holds one timer at a time: assigning a new one disposes the one before it.
    /// </summary>
    readonly SerialDisposable catchUp = new();

    string? shownId;
    /// <summary>
    /// Lags behind the model's amount while a gain is awaited.
    /// </summary>
    int shown;
    bool isInFlight;

    public InventoryItemViewModel() => catchUp.AddTo(this);

    public static IReadOnlyDictionary<string, InventoryItemModel> StaticTestData =>
        new Dictionary<string, InventoryItemModel> { ["Example"] = new("COINS", 100, AssetType.Currency) };

    int Amount => Model?.Amount ?? 0;

    protected override void OnCreated()
    {
        flyingObjectsTarget?.Started.Subscribe(TakeOff).AddTo(this);
        // From 100 to 130, two hits worth 20 show 120 and then 130, since the sum is capped at the
        // amount.
        flyingObjectsTarget?.ObjectHit.Subscribe(value => Show(Math.Min(shown + value, Amount))).AddTo(this);
        flyingObjectsTarget?.Finished.Subscribe(_ => Land()).AddTo(this);
    }

    protected override void OnModelChanged(InventoryItemModel model)
    {
        image?.SetAsset(model.ItemId, model.AssetType, false);
        nameText?.SetKey(model.ItemId);
        sourceText?.SetKey($"{model.ItemId}_source");
        flyingObjectsTarget?.AssetId = model.ItemId;
        flyingObjectsTarget?.AssetType = model.AssetType;
        flyingObjectsTarget?.SetConfig(model.FlyingObjectsConfig);
        // For the first model shownId is still null, so the amount shows without a wait. Land
        // reads the amount when it runs, so a timer left by an earlier model still shows the
        // latest value.
        if (flyingObjectsTarget is null || model.ItemId != shownId || model.Amount <= shown)
            Show(model.Amount);
        else
            catchUp.Disposable = Streams.Timer(FlightPatience).Where(_ => !isInFlight).Subscribe(_ => Land());

        shownId = model.ItemId;
    }

    void TakeOff(int countedEarly)
    {
        isInFlight = true;
        // The label may already include what is about to arrive: 130 with 30 counted early goes
        // back to 100, and never below 0.
        Show(Math.Max(shown - countedEarly, 0));
    }

    void Land()
    {
        isInFlight = false;
        Show(Amount);
    }

    void Show(int amount)
    {
        shown = amount;
        amountText?.Text = Prices.Group(amount);
    }
}
