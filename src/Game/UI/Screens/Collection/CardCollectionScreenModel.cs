/*
 * Carries one state of the screen in init-only properties, which CardCollectionScreenViewModel
 * hands on to its parts; another state takes another instance. Dialogs and option panels come as a
 * pair, a model for the contents and a Show flag for the visibility, so one can be filled while it
 * stays hidden. The callbacks are looked up when a button is clicked, and a null one does nothing.
 */
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The collection, or the deck editor that it turns into, with every dialog and panel of the two.</summary>
public sealed class CardCollectionScreenModel
{
    /// <summary>
    /// The view compares this with the mode it saw last and plays its tweens only on a difference,
    /// so repeating the same mode is harmless.
    /// </summary>
    public CardCollectionMode Mode { get; init; }
    public bool IsChronicleView { get; init; }
    public int OwnedCards { get; init; }
    public int AvailableCards { get; init; }

    public CardCollectionFilterAreaModel? FilterAreaModel { get; init; }
    /// <summary>
    /// Null keeps the notice about missing cards hidden, whereas a model whose Models list is empty
    /// brings it up.
    /// </summary>
    public CardCollectionCardGroupContainerModel? CardCollectionCardGroupContainerModel { get; init; }
    public DeckEditingButtonBarModel? DeckEditingButtonBarModel { get; init; }
    public DeckSelectionContainerModel? DeckSelectionContainerModel { get; init; }
    public FrontendDeckSelectionModel? FrontendDeckSelectionModel { get; init; }

    public DeckCardsAreaModel? DeckCardsAreaModel { get; init; }
    public InputFieldModel? DeckNameInputModel { get; init; }
    public DeckRenameModel? DeckRenameModel { get; init; }

    public ExportDeckCodeModel? ExportDeckCodeModel { get; init; }
    public bool ShowExportCode { get; init; }
    public ImportDeckCodeModel? ImportDeckCodeModel { get; init; }
    public bool ShowImportCode { get; init; }
    public ConfirmDialogModel? DeleteDeckModel { get; init; }
    public bool ShowDeleteDeck { get; init; }
    public ConfirmDialogModel? DiscardChangesModel { get; init; }
    public bool ShowDiscardChanges { get; init; }
    public ConfirmDialogModel? ConfirmOverwriteModel { get; init; }
    public bool ShowConfirmOverwrite { get; init; }
    public FilterOptionsModel? FilterOptionsPopupModel { get; init; }
    public bool ShowFilterOptionsPopup { get; init; }
    public SortOptionsModel? SortOptionsPopupModel { get; init; }
    public bool ShowSortOptionsPopup { get; init; }

    public Action? OnNewDeckPressed { get; init; }
    public Action? OnImportDeckPressed { get; init; }
    public Action? OnSwitchModePressed { get; init; }
    public Action? OnDeleteDeckPressed { get; init; }
    public Action? OnExportDeckPressed { get; init; }
    public Action? OnDiscardChangesPressed { get; init; }
    public Action? OnConvertPressed { get; init; }
    public Action? OnReturnToCollectionPressed { get; init; }
}
