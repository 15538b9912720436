/*
 * Shows a card's progress by one of two routes: OnModelChanged puts everything in place at once,
 * while Transition sets the layout and then waits for the card's own animation. Both use
 * UpdateLayout to choose between the two groups of objects. The gacha variant adds a pause after
 * the animated route.
 */
namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A card that has just gained experience, or the news that none has.</summary>
public sealed class CardUpgradeNotificationScreenModel
{
    public CardCollectionFullscreenModel CardCollectionFullscreenModel { get; set; } = new();
    public bool NoUpgrades { get; set; }
}

/// <summary>Shows a card's gain in experience, and offers its upgrade.</summary>
public sealed class CardUpgradeNotificationScreenViewModel : AnimatedViewModel<CardUpgradeNotificationScreenModel>
{
    const float GachaPauseSeconds = 10;

    public CardCollectionFullscreenViewModel? cardCollectionCardFullscreen;
    public List<SceneObject> goWhenNoUpgrade = [];
    public List<SceneObject> goWhenHasUpgrade = [];

    /// <summary>As <see cref="TransitionToModel"/>, and then leaves the card on show for a while.</summary>
    public async Task GachaTransitionToModel(CardUpgradeNotificationScreenModel? newModel)
    {
        // The pause starts only after the transition has ended, and a null model gets none.
        // Destroying the view cuts it short through the token.
        await TransitionToModel(newModel);
        if (newModel is not null)
            await Wait.Seconds(GachaPauseSeconds, DestroyToken);
    }

    protected override void OnDisabled() =>
        cardCollectionCardFullscreen.OrNull()?.fullscreenControl.OrNull()?.Show(false);

    protected override async Task Transition(CardUpgradeNotificationScreenModel newModel)
    {
        StoreModel(newModel);
        // Done before the card is awaited, so the right group is already on show while the card
        // animates.
        UpdateLayout(newModel);
        if (cardCollectionCardFullscreen is not null)
            await cardCollectionCardFullscreen.TransitionToModel(newModel.CardCollectionFullscreenModel);
    }

    protected override void OnModelChanged(CardUpgradeNotificationScreenModel model)
    {
        UpdateLayout(model);
        cardCollectionCardFullscreen?.Model = model.CardCollectionFullscreenModel;
    }

    void UpdateLayout(CardUpgradeNotificationScreenModel model)
    {
        // The groups get opposite states. An object placed in both lists ends up as the second
        // line leaves it, shown only when there are upgrades.
        goWhenNoUpgrade.ForEach(part => part.SetActive(model.NoUpgrades));
        goWhenHasUpgrade.ForEach(part => part.SetActive(!model.NoUpgrades));
    }
}
