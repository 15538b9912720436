using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>A place on the ladder: the rank, and the favour within it.</summary>
public sealed class RankAndFavourModel(RankedState? state, RankedConfig? config)
{
    public RankedIconModel RankedIconModel { get; set; } = new(state, config);
    public CurrentFavourModel CurrentFavourModel { get; set; } = new(state, config);
    public RankedConfig? RankedConfig => config;
    public int Rank => RankedIconModel.RankNumberChangeModel?.Number ?? 0;
    public int Favour => CurrentFavourModel.CurrentFavour;
}

/// <summary>
/// Plays a change of rank one rank at a time, faster the more ranks are crossed. Where a rise is celebrated, it only fills the bar.
/// </summary>
public sealed class RankAndFavourViewModel : AnimatedViewModel<RankAndFavourModel>
{
    public CurrentFavourViewModel? currentFavour;
    public RankedIconViewModel? rankedIcon;

    public LocaliseText? explanation;

    /// <summary>Shown, and told in place of the explanation, once the bar is full and a new rank is to be celebrated.</summary>
    public SceneObject? riseDue;
    public LocalisedString? riseDueLocString;

    /// <summary>Heard as favour is lost.</summary>
    public SoundEvent? lossAudio;

    /// <summary>Celebrates a rise with a badge of its own. The panel leaves the new rank to it, and stays at a full bar.</summary>
    public TimelinePlayer? riseDirector;
    public RankedIconViewModel? risenBadge;

    /// <summary>The badge of the rank before, out of which the new one comes.</summary>
    public RankedIconViewModel? outgrownBadge;

    /// <summary>Greets a name, which several ranks share: only the first of them brings it.</summary>
    public SceneObject? newName;

    /// <summary>Shows the next name and its rank.</summary>
    public LocaliseText? nextName;
    public LocalisedString? nextNameLocString;

    /// <summary>Shown to whoever reaches the last of the names, with their own portrait.</summary>
    public SceneObject? coronation;
    public DownloadedSprite? crownedPortrait;

    [Inject(Optional = true)]
    ICosmeticsService? cosmeticsService = null;

    [Inject(Optional = true)]
    IServerLocalisationService? serverLocalisationService = null;

    /// <summary>Ends when the player has seen enough of it.</summary>
    public async Task Celebrate(RankAndFavourModel newModel, RankAndFavourModel old)
    {
        outgrownBadge?.Model = old.RankedIconModel;
        risenBadge?.Model = newModel.RankedIconModel;
        var isNamed = newModel.RankedIconModel.RankNameLocId != old.RankedIconModel.RankNameLocId;
        newName?.SetActive(isNamed);
        var next = newModel.RankedConfig?.GetNextMilestoneForRank(newModel.Rank);
        var name = serverLocalisationService?.GetString(next?.LocName);
        nextName?.SetActive(!string.IsNullOrEmpty(name));
        nextName?.Set(nextNameLocString, name, next?.Rank);
        coronation?.SetActive(isNamed && newModel.Rank >= newModel.RankedConfig?.MaxRankFromMilestones);
        crownedPortrait?.SetAsset(cosmeticsService?.Equipped.GetValueOrDefault(CosmeticType.Avatar), AssetType.Avatar);
        riseDirector?.SetActive(true);
        riseDirector?.Play();
        await Wait.While(() => riseDirector is { SceneObject.ActiveSelf: true }, DestroyToken);
    }

    protected override async Task Transition(RankAndFavourModel newModel)
    {
        if (Model is not { } old || (old.Rank, old.Favour) == (newModel.Rank, newModel.Favour))
        {
            Model = newModel;
            return;
        }

        if ((newModel.Rank, newModel.Favour).CompareTo((old.Rank, old.Favour)) < 0)
            lossAudio?.PostWhileActive(this);

        var (steps, rising) = (Math.Abs(newModel.Rank - old.Rank), newModel.Rank > old.Rank);
        for (var rank = old.Rank; rank != newModel.Rank; )
        {
            await MoveBar(new(rank, newModel.RankedConfig, full: rising) { SpeedMultiplier = steps });
            if (rising && riseDirector is not null)
            {
                riseDue?.SetActive(true);
                explanation?.Set(riseDueLocString);
                return;
            }

            rank += rising ? 1 : -1;
            currentFavour?.Model = new(rank, newModel.RankedConfig, full: !rising);
            await MoveBadge(new(rank, newModel.RankedConfig));
        }

        if (steps != 0)
            newModel.CurrentFavourModel.SpeedMultiplier = steps;
        await MoveBar(newModel.CurrentFavourModel);
        await MoveBadge(newModel.RankedIconModel);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(RankAndFavourModel model)
    {
        currentFavour?.Model = model.CurrentFavourModel;
        rankedIcon?.Model = model.RankedIconModel;
    }

    Task MoveBar(CurrentFavourModel favour) => currentFavour.TransitionTo(favour);

    Task MoveBadge(RankedIconModel badge) => rankedIcon.TransitionTo(badge);
}
