using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.DoTween;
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

    /// <summary>Absent unless the player has risen.</summary>
    public RankRiseModel? Rise { get; set; }

    /// <summary>The player has lost, but stands on a rank that nobody falls below.</summary>
    public bool IsRankSafe { get; set; }
    public bool StakeEnabled { get; set; }
    public NumberChangeModel? StakeNumberChangeModel { get; set; }
}

/// <summary>
/// The first page after a match: the result, the final stake, and what became of the rank.
/// The second page, with the card that gained experience, lies beneath it.
/// </summary>
public sealed class PostMatchScreenViewModel : AnimatedViewModel<PostMatchScreenModel>
{
    public MatchSummaryViewModel? summary;
    public SceneObject? page;

    public ImageLayerContainerViewModel? place;

    /// <summary>Lies over the place after a defeat.</summary>
    public SceneObject? dusk;

    /// <summary>All that the page tells, and the button that leads on.</summary>
    public SceneObject? content;
    public Button? continueButton;
    public CardUpgradeNotificationScreenViewModel? nextPage;
    public SceneObject? rankContainer;
    public SceneObject? stakeContainer;
    public RankAndFavourViewModel? rankAndFavour;
    public RankRiseViewModel? rankRise;
    public NumberChangeViewModel? stakeNumberChange;
    public LocalisedString? safeRankLocString;

    /// <summary>Heard as the player turns to the card that gained experience.</summary>
    public SoundEvent? nextPageAudio;

    readonly LatestRun moving = new();
    bool hasTurned;

    protected override void OnStart() => continueButton?.Clicked.Subscribe(_ => GoOn().Forget()).AddTo(this);

    protected override void OnModelChanged(PostMatchScreenModel model)
    {
        UpdateLayout(model);
        rankAndFavour?.Model = model.RankAndFavourModel;
    }

    protected override async Task Transition(PostMatchScreenModel newModel)
    {
        UpdateLayout(newModel);
        var outdated = moving.Begin();
        if (summary is not null)
            await summary.Counting;
        if (outdated.IsCancellationRequested)
            return;

        await rankAndFavour.TransitionTo(newModel.RankAndFavourModel);
        StoreModel(newModel);
    }

    /// <summary>A new rank is celebrated last, on the way to the next page.</summary>
    async Task GoOn()
    {
        if (rankRise is { Model: not null })
        {
            continueButton?.Interactable = false;
            content.DoTweenSetActive(false).Forget();
            await rankRise.Celebrate();
        }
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
        rankRise?.Model = model.RankEnabled ? model.Rise : null;
        if (model.IsRankSafe)
            rankAndFavour?.explanation?.Set(safeRankLocString);
    }
}
