using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Ranked;

/// <summary>Keeps a badge on the player's own rank while it is enabled.</summary>
public sealed class ShowPlayersRank : Component
{
    public RankedIconViewModel rankedIconViewModel = null!;

    readonly SerialDisposable following = new();

    [Inject]
    IRankedService rankedService = null!;

    protected override void OnEnabled() =>
        following.Disposable = rankedService.RankInfo.Subscribe(rank => rankedIconViewModel.Model = new(rank));

    protected override void OnDisabled() => following.Disposable = null;
}
