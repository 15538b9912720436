/*
 * Spreads one CardCollectionScreenModel over the child views, labels, dialogs and panels of the
 * screen. A model arrives either through Transition, which awaits the two children that animate
 * their change, or through OnModelChanged, which sets those two at once; both go through
 * UpdateLayout for everything else. Button handlers are subscribed once in OnStart and look up
 * their callback in the current Model on each click. The one state kept between updates here is
 * previousMode, which lets PlayModeTweens react to a change of mode only.
 */
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Tooltips;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>One screen with two faces: the collection, and the deck editor that slides in over its upper part.</summary>
public sealed class CardCollectionScreenViewModel : AnimatedViewModel<CardCollectionScreenModel>
{
    /// <summary>
    /// Higher than SortButtonOrder, so the filter button is sorted above the sort button when both
    /// panels are there.
    /// </summary>
    const int FilterButtonOrder = 1000;
    const int SortButtonOrder = 100;

    public CardCollectionFilterAreaViewModel? filterArea;
    public CardCollectionCardGroupContainerViewModel? cardList;
    public SceneObject? noCardsNotice;
    public DeckEditingButtonBarViewModel? deckEditingButtonBar;
    public DeckSelectionContainerViewModel? deckSelectionContainer;
    public SceneObject? noDecksNotice;
    public FrontendDeckSelectionViewModel? frontendDeckSelection;
    public DeckCardsAreaViewModel? deckCardsArea;
    public InputFieldViewModel? deckRenameField;
    public DeckRenameViewModel? deckRename;
    /// <summary>
    /// Toggled by the burger button and closed by every button that is wired through OnClick.
    /// </summary>
    public TooltipOpener? deckEditMenu;

    /// <summary>Run forwards into the deck editor, and backwards out of it.</summary>
    public List<TweenPlayer> editDeckTweens = [];

    public ExportDeckCodeViewModel? exportDeckCodePopup;
    public ImportDeckCodeViewModel? importDeckCodePopup;
    public ConfirmDialogViewModel? deleteDeckPopup;
    public ConfirmDialogViewModel? discardChangesPopup;
    public ConfirmDialogViewModel? confirmOverwritePopup;
    public FilterOptionsViewModel? filterOptionsPopup;
    public SortOptionsViewModel? sortOptionsPopup;

    public Button? newDeckButton;
    public Button? switchModeButton;
    public Button? returnToCollectionButton;
    public Button? deckEditBurgerButton;
    public Button? discardChangesButton;
    public Button? deleteDeckButton;
    public Button? exportDeckButton;
    public Button? convertButton;
    public List<Button> importDeckButtons = [];

    public LocaliseText? titleLocText;
    public LocaliseText? cardCountLocText;
    public LocaliseText? deckEditCardCountLocText;
    public LocaliseText? convertButtonText;
    public LocaliseText? noDecksLocText;
    public LocalisedString? rankedModeLocString;
    public LocalisedString? chronicleModeLocString;
    public LocalisedString? noRankedDecksLocString;

    /// <summary>The chronicle can be played without a deck of its own.</summary>
    public LocalisedString? noChronicleDecksLocString;
    public LocalisedString? convertChronicleString;
    public LocalisedString? convertRankedString;
    /// <summary>
    /// Used by both count labels with the same arguments, the owned cards first and the available
    /// ones second.
    /// </summary>
    public LocalisedString? cardCollectionCountLocString;

    /// <summary>
    /// Starts as the enum's zero value, so a first model in that mode plays no tween and the scene
    /// must already be laid out for it.
    /// </summary>
    CardCollectionMode previousMode;

    /// <summary>
    /// The layout is updated before the wait, so the rest of the screen already shows the new model
    /// while the deck's cards and the deck selection are still moving. The task completes when both
    /// are done.
    /// </summary>
    protected override async Task Transition(CardCollectionScreenModel newModel)
    {
        StoreModel(newModel);
        UpdateLayout(newModel);
        await Wait.All(
            deckCardsArea.TransitionTo(newModel.DeckCardsAreaModel),
            frontendDeckSelection.TransitionTo(newModel.FrontendDeckSelectionModel)
        );
    }

    protected override void OnStart()
    {
        // Not wired through OnClick, which closes the menu after each click and would undo the
        // opening.
        deckEditBurgerButton?.Clicked.Subscribe(_ => deckEditMenu?.OpenClose().Forget()).AddTo(this);
        OnClick(newDeckButton, model => model.OnNewDeckPressed);
        OnClick(switchModeButton, model => model.OnSwitchModePressed);
        OnClick(returnToCollectionButton, model => model.OnReturnToCollectionPressed);
        OnClick(deleteDeckButton, model => model.OnDeleteDeckPressed);
        OnClick(exportDeckButton, model => model.OnExportDeckPressed);
        OnClick(discardChangesButton, model => model.OnDiscardChangesPressed);
        OnClick(convertButton, model => model.OnConvertPressed);
        importDeckButtons.ForEach(button => OnClick(button, model => model.OnImportDeckPressed));
    }

    protected override void OnModelChanged(CardCollectionScreenModel model)
    {
        UpdateLayout(model);
        deckCardsArea?.Model = model.DeckCardsAreaModel;
        frontendDeckSelection?.Model = model.FrontendDeckSelectionModel;
    }

    /// <summary>
    /// The model is set before the dialog is activated, so it does not appear with the contents of
    /// an earlier one. A hidden dialog receives its model too, even a null one.
    /// </summary>
    static void ShowDialog<TView, T>(TView? dialog, T? model, bool show)
        where TView : Component, IViewModel<T?>
        where T : class
    {
        dialog?.Model = model;
        dialog?.SetActive(show);
    }

    /// <summary>
    /// The callback is chosen from the model at the time of the click, so a new model needs no new
    /// subscription. The menu closes even when there is no model or no callback, and after the
    /// callback has run.
    /// </summary>
    void OnClick(Button? button, Func<CardCollectionScreenModel, Action?> callback) =>
        button
            ?.Clicked.Subscribe(_ =>
            {
                if (Model is { } model)
                    callback(model)?.Invoke();
                deckEditMenu?.Close().Forget();
            })
            .AddTo(this);

    void UpdateLayout(CardCollectionScreenModel model)
    {
        titleLocText?.Set(model.IsChronicleView ? chronicleModeLocString : rankedModeLocString);
        // Names the mode to convert to, which is the opposite of the one in view.
        convertButtonText?.Set(model.IsChronicleView ? convertRankedString : convertChronicleString);
        cardCountLocText?.Set(cardCollectionCountLocString, model.OwnedCards, model.AvailableCards);
        deckEditCardCountLocText?.Set(cardCollectionCountLocString, model.OwnedCards, model.AvailableCards);

        filterArea?.Model = model.FilterAreaModel;
        cardList?.Model = model.CardCollectionCardGroupContainerModel;
        // The pattern matches an empty list but not null, so the notice stays hidden as long as
        // there is no model or no list.
        noCardsNotice?.SetActive(model.CardCollectionCardGroupContainerModel?.Models is []);
        deckEditingButtonBar?.Model = model.DeckEditingButtonBarModel;
        deckSelectionContainer?.Model = model.DeckSelectionContainerModel;
        noDecksNotice?.SetActive(model.DeckSelectionContainerModel?.Models is []);
        noDecksLocText?.Set(model.IsChronicleView ? noChronicleDecksLocString : noRankedDecksLocString);
        deckRename?.Model = model.DeckRenameModel;
        // A field that the player is typing in keeps its model, since an update from elsewhere
        // could replace the unfinished name. The next update after it loses focus catches up.
        if (deckRenameField?.InputField is not { IsFocused: true })
            deckRenameField?.Model = model.DeckNameInputModel;

        ShowDialogs(model);
        ShowPanels(model);
        PlayModeTweens(model.Mode);
    }

    void ShowDialogs(CardCollectionScreenModel model)
    {
        ShowDialog(exportDeckCodePopup, model.ExportDeckCodeModel, model.ShowExportCode);
        ShowDialog(importDeckCodePopup, model.ImportDeckCodeModel, model.ShowImportCode);
        ShowDialog(deleteDeckPopup, model.DeleteDeckModel, model.ShowDeleteDeck);
        ShowDialog(discardChangesPopup, model.DiscardChangesModel, model.ShowDiscardChanges);
        ShowDialog(confirmOverwritePopup, model.ConfirmOverwriteModel, model.ShowConfirmOverwrite);
    }

    /// <summary>
    /// Unlike the dialogs, these panels are shown and hidden by a tween that is not awaited, and
    /// each has a button whose sorting depends on it.
    /// </summary>
    void ShowPanels(CardCollectionScreenModel model)
    {
        filterOptionsPopup?.Model = model.FilterOptionsPopupModel;
        sortOptionsPopup?.Model = model.SortOptionsPopupModel;
        Show(
            filterOptionsPopup,
            model.ShowFilterOptionsPopup,
            filterOptionsPopup?.filterButtonCanvas,
            FilterButtonOrder
        );
        Show(sortOptionsPopup, model.ShowSortOptionsPopup, sortOptionsPopup?.sortButtonCanvas, SortButtonOrder);

        static void Show(Component? panel, bool show, Canvas? button, int order)
        {
            panel.DoTweenSetActive(show).Forget();

            // The button stays above a panel that is still on its way out.
            var isThere = panel is { SceneObject.ActiveSelf: true };
            button?.OverrideSorting = isThere;
            // With a missing or inactive panel the button goes back to order 0 and to the sorting
            // of its parent canvas.
            button?.SortingOrder = isThere ? order : 0;
        }
    }

    void PlayModeTweens(CardCollectionMode mode)
    {
        // Runs on every layout update, so without this check any change, such as a new card count,
        // would restart the animation.
        if (mode == previousMode)
            return;

        previousMode = mode;
        foreach (var tween in editDeckTweens)
        {
            // Going from Collection to Deck restarts the tweens from their beginning, and going
            // back plays them in reverse. Any other mode is remembered but moves nothing.
            if (mode == CardCollectionMode.Deck)
            {
                GameLogger.Debug("Restarting tween: " + tween.SceneObject.Name);
                tween.Restart();
            }
            else if (mode == CardCollectionMode.Collection)
                tween.PlayBackwards();
        }
    }
}
