/*
 * Draws one deck box with its name, cover, colour and validity, or the empty slot instead. Clicks
 * and holds both come from the input handler: a click calls the model's OnDeckSelected, and a hold
 * works the tooltip menu without asking the model. The name label is bound through a disposable
 * that is replaced with each model and released when the model is cleared or the view destroyed.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Tooltips;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One deck in a list of deck boxes, or a free place for one.</summary>
public sealed class DeckSelectionModel
{
    public bool Selected { get; set; }
    /// <summary>
    /// False unless set, so a model that leaves it out shows the invalid mark.
    /// </summary>
    public bool Valid { get; set; }

    /// <summary>Empty for the default name.</summary>
    public string? DeckName { get; set; }
    public string? DeckId { get; set; }
    public string? CardImageId { get; set; }
    public string? CardVariantId { get; set; }
    /// <summary>
    /// False turns off the input handler, the source of both the click and the hold.
    /// </summary>
    public bool CanSelect { get; set; } = true;
    public bool IsEmptySlot { get; set; }

    /// <summary>The place in its list, which picks the box's colour and its tutorial id.</summary>
    public int DeckBoxIndex { get; set; }
    public Action? OnDeckSelected { get; set; }
    public Action? OnDeckEditPressed { get; set; }
    public Action? OnDeckSharePressed { get; set; }
    public Action? OnDeckClonePressed { get; set; }

    /// <summary>The game's own decks each have a cover named after them; the player's share one.</summary>
    public string CoverAssetId =>
        DeckId?.StartsWith("DECK", StringComparison.OrdinalIgnoreCase) == true
            ? DeckId.ToUpperInvariant()
            : "DECK_CUSTOM";
}

/// <summary>A deck box. A click selects it, and a hold opens its menu.</summary>
public sealed class DeckSelectionViewModel : EnteringViewModel<DeckSelectionModel>
{
    public Label? deckNameText;
    public Image? invalidImage;
    public DownloadedTexture? cardArt;
    public TooltipOpener? deckCloneMenu;
    public UIInputHandler? inputHandler;
    public DeckBoxHelper? deckBoxHelper;
    public FtueButton? ftueButton;
    public string ftueButtonIdFormat = "deck_{0}";
    public SceneObject? normalSlotContainer;
    public SceneObject? emptySlotContainer;
    public ButtonVisual? buttonVisual;
    public Button? cloneDeckButton;
    public Button? shareDeckButton;
    public Button? editDeckButton;
    public LocalisedString? backupDeckNameLocString;

    /// <summary>
    /// Assigning a new binding disposes the one before, so the name of an earlier deck can't go on
    /// writing to the label.
    /// </summary>
    readonly SerialDisposable nameBinding = new();

    public static IReadOnlyDictionary<string, DeckSelectionModel> StaticTestData =>
        new Dictionary<string, DeckSelectionModel> { ["Example"] = new() { Valid = true } };

    public DeckBoxHelper? DeckBoxHelper => deckBoxHelper;

    protected override void OnStart()
    {
        inputHandler?.ClickAction.Subscribe(_ => Model?.OnDeckSelected?.Invoke()).AddTo(this);
        inputHandler?.HoldAction.Subscribe(_ => deckCloneMenu?.OpenClose().Forget()).AddTo(this);
        Forward(cloneDeckButton, model => model.OnDeckClonePressed);
        Forward(shareDeckButton, model => model.OnDeckSharePressed);
        Forward(editDeckButton, model => model.OnDeckEditPressed);
    }

    protected override void OnModelChanged(DeckSelectionModel model)
    {
        nameBinding.Disposable = deckNameText?.MaybeLocalise(model.DeckName, backupDeckNameLocString);
        inputHandler?.Enabled = model.CanSelect;
        if (model.Selected)
            buttonVisual?.SetButtonActive();
        else
            buttonVisual?.SetButtonDefault();

        // A button shows only if the model has a callback for it, so leaving the callback null is
        // how a caller withholds cloning or sharing.
        cloneDeckButton?.SetActive(model.OnDeckClonePressed is not null);
        shareDeckButton?.SetActive(model.OnDeckSharePressed is not null);
        invalidImage?.SetActive(!model.Valid);
        // The cover follows from the deck's id: "deck_fire" gives "DECK_FIRE", while a null id or
        // one with another beginning gives "DECK_CUSTOM".
        cardArt?.SetAsset(model.CoverAssetId, AssetType.Avatar);
        emptySlotContainer?.SetActive(model.IsEmptySlot);
        normalSlotContainer?.SetActive(!model.IsEmptySlot);
        deckBoxHelper?.SetMaterial(model.DeckBoxIndex);
        // Index 2 gives "deck_2" with the default format. The invariant culture keeps the id the
        // same whatever the player's language.
        ftueButton?.Id = string.Format(CultureInfo.InvariantCulture, ftueButtonIdFormat, model.DeckBoxIndex);
    }

    /// <summary>
    /// Null releases the binding but leaves the holder usable for the next model. Dispose, by
    /// contrast, is final: whatever is assigned afterwards is disposed at once.
    /// </summary>
    protected override void OnModelCleared() => nameBinding.Disposable = null;

    protected override void OnDestroyed() => nameBinding.Dispose();
}
