/*
 * Arranges the location drawer, the private lobby's panel and the areas that make room for them,
 * from one model of flags and child models. Transition animates the change, while OnModelChanged
 * assigns the drawer and lobby models directly and snaps the location tweens. Both go through
 * UpdateLayout, which switches the top and bottom areas and the return button without a tween. The
 * drawer has a say in the animated path, because it decides whether the lobby and the location
 * tweens take part.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.PrivateLobbies.Screens;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The location drawer, the private lobby's panel, and what gives way to them.</summary>
public sealed class FrontendLocationsModel
{
    public LocationDrawerModel? LocationDrawerModel { get; init; }
    public PrivateLobbyScreenModel? PrivateLobbyScreenModel { get; init; }
    public bool HideLocations { get; init; }
    public bool HideBottomArea { get; init; }
    public bool HideTopArea { get; init; }
    public bool HideDeckSelection { get; init; }
    public bool HideRankedSeason { get; init; }
    public Action? OnReturnPressed { get; init; }
}

/// <summary>The part of the hub that belongs to the selected location.</summary>
public sealed class FrontendLocationsViewModel : AnimatedViewModel<FrontendLocationsModel>
{
    public LocationDrawerViewModel? locationDrawerViewModel;
    public PrivateLobbyScreenViewModel? privateLobbyScreen;
    public BaseUITagHolder? topArea;
    public BaseUITagHolder? bottomArea;

    /// <summary>The way back to both areas, for as long as only the map is in view.</summary>
    public Button? returnButton;
    /// <summary>
    /// Each tween in these lists gets the matching Hide flag as its state, so true is the hidden
    /// end.
    /// </summary>
    public List<BaseTween> hideLocationsTween = [];
    public List<BaseTween> hideDeckSelectionTween = [];
    public List<BaseTween> hideRankedSeasonTween = [];

    protected override Task Transition(FrontendLocationsModel newModel)
    {
        StoreModel(newModel);
        UpdateLayout(newModel);
        // Asked before the drawer starts on its new model. If it is leaving, the lobby panel and
        // the location tweens are left out of this transition; a missing drawer counts as not
        // leaving, so they run.
        IEnumerable<Task> contents =
            locationDrawerViewModel?.IsLeaving(newModel.LocationDrawerModel) == true
                ? []
                :
                [
                    privateLobbyScreen.TransitionTo(newModel.PrivateLobbyScreenModel),
                    .. hideLocationsTween.Select(tween => tween.SetState(newModel.HideLocations)),
                ];
        return Wait.All([
            locationDrawerViewModel.TransitionTo(newModel.LocationDrawerModel),
            .. contents,
            .. hideDeckSelectionTween.Select(tween => tween.SetState(newModel.HideDeckSelection)),
            .. hideRankedSeasonTween.Select(tween => tween.SetState(newModel.HideRankedSeason)),
        ]);
    }

    /// <summary>
    /// Model is looked up at each click, so the button follows the model stored last, including one
    /// stored by a transition still under way.
    /// </summary>
    protected override void OnStart() =>
        returnButton?.Clicked.Subscribe(_ => Model?.OnReturnPressed?.Invoke()).AddTo(this);

    protected override void OnModelChanged(FrontendLocationsModel model)
    {
        UpdateLayout(model);
        locationDrawerViewModel?.Model = model.LocationDrawerModel;
        hideLocationsTween.ForEach(tween => tween.Snap(model.HideLocations));
        privateLobbyScreen?.Model = model.PrivateLobbyScreenModel;
    }

    void UpdateLayout(FrontendLocationsModel model)
    {
        topArea?.SelfHide = model.HideTopArea;
        bottomArea?.SelfHide = model.HideBottomArea;
        // Tied to the bottom area alone: with HideBottomArea true the area goes and the button
        // appears, whatever HideTopArea says.
        returnButton?.SetActive(model.HideBottomArea);
    }
}
