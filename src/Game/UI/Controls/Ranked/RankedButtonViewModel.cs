/*
 * Puts the player's rank badge, leaderboard place and count of unclaimed rewards on one button.
 * The model gathers these from the ranked state, the config and the cached rankings, any of which
 * may be absent. The view model shows a model either directly through OnModelChanged or through
 * Transition, which lets the badge finish its own change first; both use ShowPosition for the
 * place. A press goes to the OnPressed of the model.
 */
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The player's badge with their place on the leaderboard.</summary>
public sealed class RankedButtonModel
{
    public RankedButtonModel() { }

    /// <summary>Without <paramref name="rankings"/> the button shows no place.</summary>
    public RankedButtonModel(RankedState? state, RankedConfig? config, CachedLeaderboardRankings? rankings)
    {
        RankedIconModel = new(state, config);
        LeaderboardPosition = rankings?.GetRanking(config?.DisplayLeaderboard?.Id);
        // The count is read from both state and config, so without either one CtaModel stays null.
        if (state is not null && config is not null)
            CtaModel = new() { Amount = Observable.Return(config.CountUnclaimedRewards(state)) };
    }

    public RankedIconModel? RankedIconModel { get; set; }
    public int? LeaderboardPosition { get; set; }
    public CallToActionModel? CtaModel { get; set; }
    public Action? OnPressed { get; set; }
}

/// <summary>The badge that opens the ranked screen.</summary>
public sealed class RankedButtonViewModel : AnimatedViewModel<RankedButtonModel>
{
    public RankedIconViewModel? rankedIcon;
    public Label? positionText;
    public SceneObject? positionContainer;
    public CallToActionViewModel? cta;
    public Button? button;

    public static IReadOnlyDictionary<string, RankedButtonModel> StaticTestData =>
        new Dictionary<string, RankedButtonModel> { ["Example"] = new() };

    protected override async Task Transition(RankedButtonModel newModel)
    {
        // The place and the reward count wait for the badge, so they change only after its number
        // has finished counting.
        if (rankedIcon.Exists())
            await rankedIcon.TransitionToModel(newModel.RankedIconModel);
        ShowPosition(newModel.LeaderboardPosition);
        cta?.Model = newModel.CtaModel;
        StoreModel(newModel);
    }

    protected override void OnStart() => Forward(button, model => model.OnPressed);

    protected override void OnModelChanged(RankedButtonModel model)
    {
        rankedIcon?.Model = model.RankedIconModel;
        ShowPosition(model.LeaderboardPosition);
        cta?.Model = model.CtaModel;
    }

    /// <summary>
    /// Only null counts as having no place: it empties the text and hides the container.
    /// </summary>
    void ShowPosition(int? position)
    {
        positionText?.Text = position?.DisplayWithSuffix() ?? "";
        positionContainer?.SetActive(position.HasValue);
    }
}
