/*
 * Draws a deck slot by switching between two exclusive containers, then sets the name, validity
 * and picture whichever of them is shown. A press runs the action of the model held at that time.
 */
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A deck as a plain button, or a free place for one.</summary>
public sealed class DeckSlotModel
{
    public string? DeckName { get; set; }
    public string? DeckImageId { get; set; }
    public bool IsValid { get; set; }
    public bool IsEmpty { get; set; }
    public Action? OnPressed { get; set; }
}

/// <summary>A button with a deck's name and picture.</summary>
public sealed class DeckSlotViewModel : ViewModel<DeckSlotModel>
{
    public Button? button;
    public SceneObject? emptyContainer;
    public SceneObject? activeContainer;
    public Label? deckName;
    public SceneObject? invalidIndicator;
    public DownloadedSprite? deckImage;
    public LocalisedString? backupDeckName;

    /// <summary>
    /// Holds the binding of the name now shown. Assigning the next one disposes the last, so an
    /// earlier deck's name cannot write to the label again.
    /// </summary>
    readonly SerialDisposable nameBinding = new();

    public static IReadOnlyDictionary<string, DeckSlotModel> StaticTestData =>
        new Dictionary<string, DeckSlotModel>
        {
            ["Example"] = new() { IsValid = true },
            ["Empty"] = new() { IsEmpty = true },
        };

    protected override void OnStart() => Forward(button, model => model.OnPressed);

    protected override void OnModelChanged(DeckSlotModel model)
    {
        emptyContainer?.SetActive(model.IsEmpty);
        activeContainer?.SetActive(!model.IsEmpty);
        nameBinding.Disposable = deckName?.MaybeLocalise(model.DeckName, backupDeckName);
        // IsValid is false by default, so a model must set it to keep this indicator off.
        invalidIndicator?.SetActive(!model.IsValid);
        deckImage?.SetAsset(model.DeckImageId, AssetType.Character);
    }

    protected override void OnDestroyed() => nameBinding.Dispose();
}
