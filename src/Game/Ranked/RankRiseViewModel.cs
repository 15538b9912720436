using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>The ranks between which a player has risen.</summary>
public sealed record RankRiseModel(RankedIconModel Old, RankedIconModel New, RankedConfig? Config);

/// <summary>Celebrates a new rank.</summary>
public sealed class RankRiseViewModel : ViewModel<RankRiseModel>
{
    public TimelinePlayer? director;
    public RankedIconViewModel? oldRank;
    public RankedIconViewModel? newRank;

    /// <summary>Greets a name, which several ranks share: only the first of them brings it.</summary>
    public SceneObject? newName;

    /// <summary>Shows the next name and its rank.</summary>
    public LocaliseText? nextName;
    public LocalisedString? nextNameLocString;

    /// <summary>Shown to whoever reaches the last of the names, with their own portrait.</summary>
    public SceneObject? coronation;
    public DownloadedSprite? crownedPortrait;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    /// <summary>Ends when the player has seen enough of it.</summary>
    public async Task Celebrate()
    {
        director?.SetActive(true);
        director?.Play();
        await Wait.While(() => director is { SceneObject.ActiveSelf: true }, DestroyToken);
    }

    protected override void OnModelChanged(RankRiseModel model)
    {
        oldRank?.Model = model.Old;
        newRank?.Model = model.New;
        var rank = model.New.RankNumberChangeModel?.Number ?? 0;
        var isNamed = model.New.RankNameLocId != model.Old.RankNameLocId;
        newName?.SetActive(isNamed);
        var next = model.Config?.GetNextMilestoneForRank(rank);
        var name = serverLocalisationService.GetString(next?.LocName);
        nextName?.SetActive(!string.IsNullOrEmpty(name));
        nextName?.Set(nextNameLocString, name, next?.Rank);
        coronation?.SetActive(isNamed && rank >= model.Config?.MaxRankFromMilestones);
        crownedPortrait?.SetAsset(cosmeticsService.Equipped.GetValueOrDefault(CosmeticType.Avatar), AssetType.Avatar);
    }
}
