/*
 * Shows a rank as a picture, a number and a localised name, from a model built out of a RankInfo
 * or out of a rank and the milestone it falls under. A model set directly shows everything at
 * once, while Transition changes the name first, then queues the number, and swaps the picture
 * last. Both go through ShowName, which keeps at most one live text binding in nameBinding.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Ranked;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A rank badge: its picture, its number and the name of its group of ranks. It is empty when the rank is unknown.</summary>
public sealed class RankedIconModel
{
    public RankedIconModel() { }

    public RankedIconModel(RankInfo? rank)
    {
        // With no rank the three values stay null, which is the empty badge.
        if (rank is not null)
            (ImageId, RankNameLocId, RankNumberChangeModel) = (rank.ImageId, rank.NameLocId, new(rank.Rank));
    }

    /// <summary>
    /// A missing state drops the config as well as giving rank 0, so the badge stays empty instead
    /// of showing whichever milestone rank 0 might fall under.
    /// </summary>
    public RankedIconModel(RankedState? state, RankedConfig? config)
        : this(state?.Rank ?? 0, state is null ? null : config) { }

    public RankedIconModel(int rank, RankedConfig? config)
    {
        // Picture and name come from the milestone, but the number is the exact rank: a player at
        // 37 sees 37 beside the milestone's icon.
        if (config?.GetCurrentMilestoneForRank(rank) is { } milestone)
            (ImageId, RankNameLocId, RankNumberChangeModel) = (milestone.IconId, milestone.LocName, new(rank));
    }

    public string? ImageId { get; set; }
    public string? RankNameLocId { get; set; }
    public NumberChangeModel? RankNumberChangeModel { get; set; }

    /// <summary>Announces the rank instead of naming it plainly.</summary>
    public bool JustReachedRank { get; set; }
}

/// <summary>Shows a rank badge. In a transition the picture changes once the number has finished counting.</summary>
public sealed class RankedIconViewModel : AnimatedViewModel<RankedIconModel>
{
    public DownloadedSprite? image;
    public NumberChangeViewModel? rankNumber;
    public Label? rankNameText;
    public LocalisedString? rankObtainedLocString;

    readonly SerialDisposable nameBinding = new();

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    public static IReadOnlyDictionary<string, RankedIconModel> StaticTestData =>
        new Dictionary<string, RankedIconModel>
        {
            ["Example"] = new() { ImageId = "EXAMPLE", RankNumberChangeModel = new(99) },
            ["Max Rank"] = new()
            {
                ImageId = "RANKED_ICON_100",
                RankNameLocId = "RANKED_NAME_100",
                RankNumberChangeModel = new(100),
            },
            ["Min Rank"] = new()
            {
                ImageId = "RANKED_ICON_10",
                RankNameLocId = "RANKED_NAME_10",
                RankNumberChangeModel = new(10),
            },
        };

    protected override async Task Transition(RankedIconModel newModel)
    {
        ShowName(newModel);
        // Without a number to count there is nothing to wait for, and the picture changes straight
        // away.
        if (rankNumber is not null && newModel.RankNumberChangeModel is { } number)
            await rankNumber.QueueModel(number);
        image?.SetAsset(newModel.ImageId, AssetType.Icon, false);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(RankedIconModel model)
    {
        ShowName(model);
        image?.SetAsset(model.ImageId, AssetType.Icon, false);
        rankNumber?.Model = model.RankNumberChangeModel;
    }

    protected override void OnDestroyed() => nameBinding.Dispose();

    void ShowName(RankedIconModel model)
    {
        // Releases the former binding before new text is set; otherwise it could later write the
        // old announcement over a plain name.
        nameBinding.Disposable = null;
        var name = serverLocalisationService.GetString(model.RankNameLocId) ?? "";
        if (model.JustReachedRank)
            nameBinding.Disposable = rankNameText?.Localise(
                new LocTextData(rankObtainedLocString, name).MakeLocString()
            );
        else
            rankNameText?.Text = name;
    }
}
