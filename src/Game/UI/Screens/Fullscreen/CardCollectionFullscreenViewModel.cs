/*
 * Spreads one model over the large card and the controls around it, and decides when a new model
 * may take effect. TransitionToModel animates a change of visibility, while assigning Model
 * applies it at once through OnModelChanged; both go through UpdateLayout. While an upgrade is
 * requested or playing, TransitionToModel parks the model in nextModel instead. The parked model
 * is applied by the timeline's marker, by clearing UpdatesGoToNextModel, or at the latest when
 * UpgradeCardVisuals ends.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>
/// The large card with the collection's controls around it. During an upgrade it holds new models back, so that the
/// card changes in step with the animation.
/// </summary>
public sealed class CardCollectionFullscreenViewModel
    : ViewModel<CardCollectionFullscreenModel>,
        IAnimatedViewModel<CardCollectionFullscreenModel?>,
        INotificationReceiver
{
    /// <summary>On this object, so that the markers of its upgrade timelines come here too.</summary>
    public FullscreenControlViewModel? fullscreenControl;
    public ChronicleViewModeToggleViewModel? chronicleView;
    public CollectionAddToDeckButtonsViewModel? collectionAddToDeckButtons;
    public SceneObject? missingNotice;
    public UpgradeCardButtonViewModel? upgradeCardButton;
    public SceneObject? cardUpgradeCompleteButtonContainer;
    public Button? cardUpgradeCompleteButton;
    public SceneObject? chronicleUpgradeArea;
    public ChronicleUpgradeContainerViewModel? chronicleUpgradeContainerViewModel;
    public InventoryItemViewModel? chronicleCurrency;
    public Button? upgradeModeButton;
    public ButtonVisual? upgradeModeButtonVisual;
    public Button? loreButton;
    public ButtonVisual? loreButtonVisual;
    public CallToActionViewModel? canUnlockLoreCTA;
    public CallToActionViewModel? upgradeButtonCTA;
    public LoreScreenViewModel? loreScreen;

    /// <summary>
    /// The newest model held back. A later one overwrites it, so intermediate states are skipped,
    /// and OnModelChanged empties it.
    /// </summary>
    CardCollectionFullscreenModel? nextModel;
    /// <summary>
    /// True while UpgradeCardVisuals runs. It keeps models held back after the request itself is
    /// over.
    /// </summary>
    bool upgrading;

    public bool Animating { get; private set; }

    /// <summary>Set while an upgrade request is in flight. Clearing it applies the model that was held back.</summary>
    public bool UpdatesGoToNextModel
    {
        get => fullscreenControl?.UpdatesGoToNextModel ?? false;
        set
        {
            // The flag itself lives on the fullscreen control, which also clears it at the end of
            // its own upgrade. That does not pass through this setter, so the held model is then
            // applied by UpgradeCardVisuals here.
            if (value == UpdatesGoToNextModel)
                return;

            fullscreenControl?.UpdatesGoToNextModel = value;
            if (!value)
                ApplyCardUpgradeFromSignal();
        }
    }

    public async Task TransitionToModel(CardCollectionFullscreenModel? newModel)
    {
        if (newModel is null || fullscreenControl is null)
            return;
        // Either flag is enough to hold the model: the first covers the animation, the second the
        // wait for the answer before it. The returned task then completes without anything having
        // been shown.
        if (upgrading || UpdatesGoToNextModel)
        {
            nextModel = newModel;
            return;
        }

        // Stored first: a later model that needs no animation may overtake this one.
        StoreModel(newModel);
        UpdateLayout(newModel);
        Animating = true;
        await fullscreenControl.ShowAnim(newModel.Show);
        // Copied rather than set to false, since ShowAnim returns at once when the control already
        // heads for the same visibility. An earlier animation may still be running then, and the
        // flag has to stay true.
        Animating = fullscreenControl.Animating;
    }

    public void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        // The marker may come before the new model does. Nothing is held then and the call has no
        // effect; the model is applied at the end of the upgrade, or directly if it comes later
        // still.
        if (notification is UpdateModelMarker && upgrading)
            ApplyCardUpgradeFromSignal();
    }

    /// <summary>Applies the model that was held back, if any.</summary>
    public void ApplyCardUpgradeFromSignal()
    {
        if (nextModel is not null && !IsDestroyed)
            Model = nextModel;
    }

    protected override void OnStart()
    {
        Forward(upgradeModeButton, model => model.OnUpgradeModePressed);
        Forward(loreButton, model => model.OnLorePressed);
        Forward(cardUpgradeCompleteButton, model => model.OnCardUpgradeCompletePressed);
    }

    protected override void OnModelChanged(CardCollectionFullscreenModel model)
    {
        // A model assigned directly supersedes the held one. If that were kept, the next signal
        // would put older data over this model.
        nextModel = null;
        UpdateLayout(model);
        fullscreenControl?.Show(model.Show);
    }

    void UpdateLayout(CardCollectionFullscreenModel model)
    {
        fullscreenControl?.Model = model.FullscreenControlModel;
        collectionAddToDeckButtons?.Model = model.CollectionAddToDeckButtonsModel;
        missingNotice?.SetActive(model.ShowMissingNotice);
        upgradeCardButton?.Model = model.UpgradeCardButtonModel;
        // The button calls back into this class when its upgrade has completed, which starts the
        // animation. It is an assignment, so repeated layouts do not stack up handlers.
        upgradeCardButton?.UpgradeCompletedTask = UpgradeCardVisuals;
        cardUpgradeCompleteButtonContainer?.SetActive(model.HasUpgradedCard);

        chronicleUpgradeArea?.SetActive(model.ShowChronicleUpgrades);
        chronicleUpgradeContainerViewModel?.Model = model.ChronicleUpgradeContainerModel;
        chronicleCurrency?.SetActive(model.ShowChronicleUpgrades);
        chronicleCurrency?.Model = model.ChronicleCurrencyModel;
        chronicleView?.Model = model.ChronicleViewModeToggleModel;

        upgradeModeButton?.SetActive(model.ShowUpgradeLoreButtons);
        SetLook(upgradeModeButtonVisual, model.CanEnterUpgradeMode);
        upgradeButtonCTA?.Model = model.CallToActionModel;

        loreButton?.SetActive(model.ShowUpgradeLoreButtons);
        SetLook(loreButtonVisual, model.ShowLoreScreenButton);
        // The flag alone decides the look, but a press also needs a lore model to show.
        loreButton?.Interactable = model is { ShowLoreScreenButton: true, LoreScreenModel: not null };
        canUnlockLoreCTA?.Model = model.CallToActionUnlockLoreModel;
        loreScreen?.Model = model.LoreScreenModel;
    }

    static void SetLook(ButtonVisual? visual, bool usable)
    {
        if (usable)
            visual?.SetButtonDefault();
        else
            visual?.SetButtonInactive();
    }

    async Task UpgradeCardVisuals(UpgradeAnimationParameters parameters)
    {
        // The player may have been led elsewhere meanwhile.
        if (IsDestroyed)
            return;

        upgrading = true;
        try
        {
            if (fullscreenControl is not null)
                await fullscreenControl.UpgradeCardVisuals(parameters);
        }
        finally
        {
            // Runs even if the animation fails or has no timeline, and therefore no marker;
            // otherwise the held model would stay parked. With the flag down, models that come
            // later are no longer held on its account.
            upgrading = false;
            ApplyCardUpgradeFromSignal();
        }
    }
}
