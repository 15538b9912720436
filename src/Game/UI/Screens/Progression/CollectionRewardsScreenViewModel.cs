using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The collection's reward track and the player's score on it.</summary>
public sealed record CollectionRewardsScreenModel(
    CollectionRewardTrackContainerModel CollectionRewardTrackContainerModel,
    int CollectionLevel,
    Action? OnClosePressed,
    bool ShowsIncrease
);

/// <summary>Shows the collection level rewards screen.</summary>
public sealed class CollectionRewardsScreenViewModel : ViewModel<CollectionRewardsScreenModel>
{
    public CollectionRewardTrackContainerViewModel? collectionRewardTrackContainer;
    public LocaliseText? collectionLevelText;
    public LocalisedString? collectionLevelLocString;
    public Button? closeButton;

    /// <summary>Leads on, for a player who was brought here by an upgrade.</summary>
    public Button? continueButton;

    protected override void OnStart()
    {
        Forward(closeButton, model => model.OnClosePressed);
        Forward(continueButton, model => model.OnClosePressed);
    }

    protected override void OnModelChanged(CollectionRewardsScreenModel model)
    {
        collectionRewardTrackContainer?.Model = model.CollectionRewardTrackContainerModel;
        collectionLevelText?.Set(collectionLevelLocString, model.CollectionLevel);
        continueButton?.SetActive(model.ShowsIncrease);
    }
}
