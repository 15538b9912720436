/*
 * Shows one chronicle in whichever state it is in, steered by two independent flags. CanClaim
 * chooses between playing and claiming, and Started between running and upcoming; each flag
 * switches a pair of object lists in opposite directions. OnModelChanged applies the whole model,
 * so nothing carries over from the state before, and the buttons lead to the model's actions. The
 * base class works out which part of the screen is left to the map.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>One chronicle: its times, the player's lives, and the next level to play or reward to claim.</summary>
public sealed class ChroniclesScreenModel
{
    public string? Name { get; set; }
    public string? Description { get; set; }
    /// <summary>
    /// Enables the claim button as well as swapping the play objects for the claim objects.
    /// </summary>
    public bool CanClaim { get; set; }
    public bool Started { get; set; }
    public TimeRemainingModel? EventEndsTime { get; set; }
    public TimeRemainingModel? EventStartsTime { get; set; }
    public TimeRemainingModel? LifeRefreshTime { get; set; }
    public LivesContainerModel? LivesContainer { get; set; }
    public FrontendDeckSelectionModel? FrontendDeckSelection { get; set; }
    public LocationPlayAreaModel? LocationPlayArea { get; set; }
    public RewardVisualContainerModel? RewardVisualContainerModel { get; set; }

    /// <summary>The deck cannot be played, and the player asks what to do about it.</summary>
    public Action? OnDeckSelectionPressed { get; set; }
    public Action? OnCollectionPressed { get; set; }
    public Action? OnClosePressed { get; set; }
    public Action? OnInfoPressed { get; set; }
    public Action? OnClaimPressed { get; set; }
}

/// <summary>Shows the chronicle screen, over the map.</summary>
public sealed class ChroniclesScreenViewModel : OverMapViewModel<ChroniclesScreenModel>
{
    public ServerLocaliseText? title;
    public ServerLocaliseText? description;
    public TimeRemainingViewModel? eventEndsTime;
    public TimeRemainingViewModel? eventStartsTime;
    public TimeRemainingViewModel? lifeRefreshTime;
    public LivesContainerViewModel? livesContainer;
    public FrontendDeckSelectionViewModel? deckSelection;
    public LocationPlayAreaViewModel? playArea;
    public RewardVisualContainerViewModel? rewardVisualContainer;
    public Button? deckSelectionButton;
    public Button? collectionButton;
    public Button? closeButton;
    public Button? infoButton;
    public Button? claimButton;
    /// <summary>
    /// Lists of objects that belong to one state. For example, with CanClaim false and Started
    /// false, the play and upcoming objects are on, and the claim and started objects are off.
    /// </summary>
    public List<SceneObject> playObjects = [];
    public List<SceneObject> claimObjects = [];
    public List<SceneObject> startedObjects = [];
    public List<SceneObject> upcomingObjects = [];

    protected override void OnStart()
    {
        Forward(deckSelectionButton, model => model.OnDeckSelectionPressed);
        Forward(collectionButton, model => model.OnCollectionPressed);
        Forward(closeButton, model => model.OnClosePressed);
        Forward(infoButton, model => model.OnInfoPressed);
        Forward(claimButton, model => model.OnClaimPressed);
    }

    protected override void OnModelChanged(ChroniclesScreenModel model)
    {
        title?.SetKey(model.Name);
        description?.SetKey(model.Description);
        eventEndsTime?.Model = model.EventEndsTime;
        eventStartsTime?.Model = model.EventStartsTime;
        // The countdown to the next life shows only while lives are missing. The pattern also
        // fails on null, so without a lives model it stays hidden.
        lifeRefreshTime?.SetActive(model.LivesContainer is { IsFull: false });
        lifeRefreshTime?.Model = model.LifeRefreshTime;
        livesContainer?.Model = model.LivesContainer;
        deckSelection?.Model = model.FrontendDeckSelection;
        playArea?.Model = model.LocationPlayArea;
        // A null reward model hides the container, independently of CanClaim.
        rewardVisualContainer?.SetActive(model.RewardVisualContainerModel is not null);
        rewardVisualContainer?.Model = model.RewardVisualContainerModel;
        claimButton?.Interactable = model.CanClaim;
        // The four calls run in order, so an object placed in more than one list ends up as the
        // last of them leaves it.
        playObjects.SetAllActive(!model.CanClaim);
        claimObjects.SetAllActive(model.CanClaim);
        startedObjects.SetAllActive(model.Started);
        upcomingObjects.SetAllActive(!model.Started);
    }
}
