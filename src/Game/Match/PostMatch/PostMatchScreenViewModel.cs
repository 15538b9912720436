using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Match.PostMatch;

/// <summary>How a match went, the player's rank after it, and the stake that it was played for.</summary>
public sealed class PostMatchScreenModel
{
    /// <summary>Absent when the result has not reached the client.</summary>
    public MatchSummaryModel? Summary { get; set; }

    /// <summary>Where the match was. It is not known of a result that is opened later.</summary>
    public ImageLayerContainerModel? Place { get; set; }
    public bool RankEnabled { get; set; }
    public RankAndFavourModel? RankAndFavourModel { get; set; }

    /// <summary>The match has brought a new rank.</summary>
    public bool HasRisen { get; set; }

    /// <summary>It shows where the rank stands now. Until then, it shows where it stood.</summary>
    public bool ShowsNewRank { get; set; }

    /// <summary>The player has lost, but stands on a rank that nobody falls below.</summary>
    public bool IsRankSafe { get; set; }
    public bool StakeEnabled { get; set; }
    public NumberChangeModel? StakeNumberChangeModel { get; set; }
}

/// <summary>
/// The first page after a match: the result, the final stake, and the rank running from where it stood to where it stands.
/// The second page, with the card that gained experience, lies beneath it.
/// </summary>
public sealed class PostMatchScreenViewModel : AnimatedViewModel<PostMatchScreenModel>
{
    public MatchSummaryViewModel? summary;
    public SceneObject? page;

    public ImageLayerContainerViewModel? place;

    /// <summary>Lies over the place after a defeat.</summary>
    public SceneObject? dusk;
    public Button? continueButton;
    public CardUpgradeNotificationScreenViewModel? nextPage;
    public SceneObject? rankContainer;
    public SceneObject? stakeContainer;
    public RankAndFavourViewModel? rankAndFavour;
    public NumberChangeViewModel? stakeNumberChange;
    public LocalisedString? safeRankLocString;

    /// <summary>Heard as the player turns to the card that gained experience.</summary>
    public SoundEvent? nextPageAudio;

    bool hasTurned;
    bool wantsOn;
    bool hasRisen;

    /// <summary>The rank has come to where it stands now.</summary>
    bool isSettled;

    /// <summary>Whether a new rank is yet to be celebrated, or is just now.</summary>
    bool IsRising => hasRisen && (!isSettled || rankAndFavour?.riseDirector is { SceneObject.ActiveSelf: true });

    protected override void OnStart()
    {
        rankAndFavour?.mayRise = () => wantsOn;
        continueButton?.Clicked.Subscribe(_ => GoOn().Forget()).AddTo(this);
    }

    protected override void OnModelChanged(PostMatchScreenModel model)
    {
        UpdateLayout(model);
        rankAndFavour?.Model = model.RankAndFavourModel;
        isSettled = model.ShowsNewRank;
    }

    protected override async Task Transition(PostMatchScreenModel newModel)
    {
        isSettled = false;
        UpdateLayout(newModel);
        try
        {
            await rankAndFavour.TransitionTo(newModel.RankAndFavourModel);
        }
        finally
        {
            isSettled = newModel.ShowsNewRank;
        }
        StoreModel(newModel);
    }

    /// <summary>A new rank is celebrated last, on the way to the next page.</summary>
    async Task GoOn()
    {
        wantsOn = true;
        continueButton?.SetActive(!IsRising);
        await Wait.While(() => IsRising, DestroyToken);
        TurnPage();
    }

    /// <summary>A second page with nothing to tell is left at once.</summary>
    void TurnPage()
    {
        if (nextPage?.Model is { NoUpgrades: true } empty)
        {
            empty.CardCollectionFullscreenModel.FullscreenControlModel?.OnClosePressed?.Invoke();
            return;
        }

        hasTurned = true;
        page?.SetActive(false);
        nextPage?.cardCollectionCardFullscreen?.upgradeCardButton?.FillUp();
        nextPageAudio?.Post(this);
    }

    void UpdateLayout(PostMatchScreenModel model)
    {
        page?.SetActive(!hasTurned && (model.Summary is not null || model.RankEnabled || model.StakeEnabled));
        place?.Model = model.Place;
        dusk?.SetActive(model.Summary is { Won: false });
        summary?.SetActive(model.Summary is not null);
        summary?.Model = model.Summary;
        stakeNumberChange?.Model = model.StakeNumberChangeModel;
        stakeContainer?.SetActive(model.StakeEnabled);
        rankContainer?.SetActive(model.RankEnabled);
        hasRisen = model is { RankEnabled: true, HasRisen: true };
        if (model.IsRankSafe)
            rankAndFavour?.explanation?.Set(safeRankLocString);
    }
}
