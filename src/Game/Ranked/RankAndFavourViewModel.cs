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

/// <summary>Plays a change of rank one rank at a time, faster the more ranks are crossed.</summary>
public sealed class RankAndFavourViewModel : AnimatedViewModel<RankAndFavourModel>
{
    public CurrentFavourViewModel? currentFavour;
    public RankedIconViewModel? rankedIcon;

    /// <summary>Explains the bar, until a rise has emptied it.</summary>
    public LocaliseText? explanation;
    public LocalisedString? risenLocString;
    public Colour risenColour;

    /// <summary>Celebrates a rise with a badge of its own. Nothing waits for its end.</summary>
    public TimelinePlayer? riseDirector;

    /// <summary>The celebration waits for this, with the bar full.</summary>
    public Func<bool> mayRise = () => true;

    /// <summary>Until the celebration covers this panel.</summary>
    public float secondsUncovered;
    public RankedIconViewModel? risenBadge;

    /// <summary>The badge of the rank before, out of which the new one comes.</summary>
    public RankedIconViewModel? outgrownBadge;

    /// <summary>Proclaims the name, which several ranks share: only the first of them brings it.</summary>
    public SceneObject? newName;

    /// <summary>Shows the next name and its rank while the last one still holds.</summary>
    public LocaliseText? nextName;
    public LocalisedString? nextNameLocString;

    /// <summary>Shown to whoever reaches the last of the names, with their own portrait.</summary>
    public SceneObject? coronation;
    public DownloadedSprite? crownedPortrait;

    [Inject(Optional = true)]
    ICosmeticsService? cosmeticsService = null;

    [Inject(Optional = true)]
    IServerLocalisationService? serverLocalisationService = null;

    protected override async Task Transition(RankAndFavourModel newModel)
    {
        if (Model is not { } old || (old.Rank, old.Favour) == (newModel.Rank, newModel.Favour))
        {
            Model = newModel;
            return;
        }

        var (steps, rising) = (Math.Abs(newModel.Rank - old.Rank), newModel.Rank > old.Rank);
        for (var rank = old.Rank; rank != newModel.Rank; )
        {
            await MoveBar(new(rank, newModel.RankedConfig, full: rising) { SpeedMultiplier = steps });
            rank += rising ? 1 : -1;
            if (rising && rank == old.Rank + 1)
                await Proclaim(newModel, old);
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

    /// <summary>The panel changes only once it is covered, so that it does not give the new rank away.</summary>
    async Task Proclaim(RankAndFavourModel newModel, RankAndFavourModel old)
    {
        await Wait.Until(mayRise, DestroyToken);
        outgrownBadge?.Model = old.RankedIconModel;
        risenBadge?.Model = newModel.RankedIconModel;
        var isNamed = newModel.RankedIconModel.RankNameLocId != old.RankedIconModel.RankNameLocId;
        newName?.SetActive(isNamed);
        var next = isNamed ? null : newModel.RankedConfig?.GetNextMilestoneForRank(newModel.Rank);
        var name = serverLocalisationService?.GetString(next?.LocName);
        nextName?.SetActive(!string.IsNullOrEmpty(name));
        nextName?.Set(nextNameLocString, name, next?.Rank);
        coronation?.SetActive(isNamed && newModel.Rank >= newModel.RankedConfig?.MaxRankFromMilestones);
        crownedPortrait?.SetAsset(cosmeticsService?.Equipped.GetValueOrDefault(CosmeticType.Avatar), AssetType.Avatar);
        riseDirector?.SetActive(true);
        riseDirector?.Play();
        if (riseDirector is not null)
            await Wait.Seconds(secondsUncovered, DestroyToken);
        explanation?.Set(risenLocString, newModel.Rank);
        explanation?.TextComponent?.Colour = risenColour;
    }

    Task MoveBar(CurrentFavourModel favour) => currentFavour.TransitionTo(favour);

    Task MoveBadge(RankedIconModel badge) => rankedIcon.TransitionTo(badge);
}
