/*
 * Drives the result screen from the match's notification, the ranked configuration and a switch
 * between old and new values. CreateModel joins the three, so the first model shows the old rank
 * with earnings at 0, and the timer started in AfterLoad flips the switch after the delay. If the
 * result has not arrived, the screen opens with what the parameters and the ranked service know,
 * and LateResult fills in the rest. Navigating away clears the match's stored results, and
 * destruction completes the rank notification.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.PostMatch;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.UITags;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Shows how a match went and what it paid, the stake that it was played for, and the player's rank moving by it.</summary>
public sealed class PostMatchFlowLocationLoader
    : BaseScreenLocationLoader<PostMatchScreenViewModel, PostMatchScreenModel>
{
    const string CoinsId = "COINS";

    /// <summary>Seconds for which the old rank is shown.</summary>
    public float delay = 1;

    /// <summary>Disabled while a stage of the tutorial runs.</summary>
    public UITag? dragRotatorUiTag;

    [Inject]
    IRankedService rankedService = null!;

    [Inject]
    IAudioService audioService = null!;

    [Inject]
    IPostMatchService postMatchService = null!;

    [Inject]
    IFtueService ftueService = null!;

    readonly ReactiveProperty<bool> useNewValues = new();
    /// <summary>
    /// LateResult reads this whenever Waiting emits, so CreateModel sets it before subscribing.
    /// NavigateAway uses it to clear the same match.
    /// </summary>
    string? matchId;

    /// <summary>A bad line may bring the result only once the player looks at it.</summary>
    IObservable<NotificationData?> LateResult =>
        postMatchService
            .Waiting.ObserveOnMainThread()
            .Select(_ => postMatchService.ResultOf(matchId))
            .Where(result => result is not null)
            .Take(1);

    /// <summary>
    /// The clearing is not awaited, so it does not hold up the navigation.
    /// </summary>
    public override Task NavigateAway(Uri url, Parameters? parameters, bool isPopup)
    {
        postMatchService.ClearPostMatches(matchId).Forget();
        return Task.CompletedTask;
    }

    protected override Task BeforeFirstLoad(Parameters? parameters)
    {
        // Assigning to a SerialDisposable disposes what it held. The end of a stage assigns null
        // and so gives up the handle from DisableUI, as does destroying the component. Moving from
        // one stage to the next changes nothing, because only the step between running and not
        // running passes.
        var disabled = new SerialDisposable().AddTo(this);
        ftueService
            .FtueSequenceStatus.Select(status => status?.Stage is not null)
            .DistinctUntilChanged()
            .Subscribe(running => disabled.Disposable = running ? dragRotatorUiTag?.DisableUI() : null)
            .AddTo(this);
        return Task.CompletedTask;
    }

    protected override async Task<IObservable<PostMatchScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        parameters ??= [];
        matchId = parameters.GetParam<string>(NavigationParams.MatchId);
        var result = postMatchService.ResultOf(matchId);
        var place = parameters.GetParam<LocationData>(NavigationParams.Place) is { } location
            ? new ImageLayerContainerModel(location.BackgroundLayers, raycastTarget: false)
            : null;
        var seen = parameters.GetParam<MatchSummaryModel>(NavigationParams.SeenResult);
        // The result's own rank change is preferred to the ranked service's. If neither exists,
        // the current rank is awaited and serves as both old and new.
        var knownChange = result?.RankChange ?? rankedService.RankChange;
        var rank = knownChange is null ? await rankedService.RankedState.FirstValue() : knownChange.NewRank;

        // A missing result is started with null so that a first model can be built at once.
        // Without it, CombineLatest would stay silent and the load would wait for the result until
        // it timed out.
        return Observable.CombineLatest(
            rankedService.RankedConfig,
            useNewValues,
            result is null ? LateResult.StartWith((NotificationData?)null) : Observable.Return(result),
            (config, useNew, latest) =>
            {
                // A late result's change replaces the known one. With a change from rank 4 to 5,
                // the rank shown is 4 until the switch flips and 5 afterwards, while Rise is
                // filled from the start. With no change both ranks are equal and Rise is null.
                var change = latest?.RankChange ?? knownChange;
                var newRank = change is null ? rank : change.NewRank;
                var oldRank = change is null ? rank : change.StartingRank;
                return new PostMatchScreenModel
                {
                    Summary = Summarise(latest, useNew) ?? seen,
                    Place = place,
                    StakeEnabled = parameters.GetParam<bool>(NavigationParams.StakeEnabled),
                    StakeNumberChangeModel = new(parameters.GetParam<int>(NavigationParams.EndMatchStake)),
                    RankEnabled = parameters.GetParam<bool>(NavigationParams.RankEnabled) && newRank is not null,
                    RankAndFavourModel = new(useNew ? newRank : oldRank, config),
                    Rise =
                        newRank?.Rank > oldRank?.Rank ? new(new(oldRank, config), new(newRank, config), config) : null,
                    // Nobody falls below a rank's floor.
                    IsRankSafe = latest is { Won: false, FavourChange: 0 },
                };
            }
        );
    }

    /// <summary>
    /// Runs after the first model is bound, so the delay counts from when the old rank is on
    /// screen. Being in Disposables, the timer is cancelled by a new load or a failure.
    /// </summary>
    protected override Task AfterLoad(Parameters? parameters)
    {
        Streams.Timer(TimeSpan.FromSeconds(delay)).Subscribe(_ => useNewValues.Value = true).AddTo(Disposables);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Needs exactly two scores, the player's own first. Anything else gives null, and the caller
    /// falls back to the summary passed in the parameters.
    /// </summary>
    static MatchSummaryModel? Summarise(NotificationData? result, bool paid)
    {
        return result is { Scores: [var own, var rival] }
            ? new(
                result.Won,
                result.WinReason,
                own,
                rival,
                Counted(result.Currencies?.GetValueOrDefault(CoinsId)),
                Counted(result.SeasonPassExperience),
                result.Counts,
                IsSeasonOver: result.SeasonEndTime <= Time.UtcNow
            )
            : null;

        // Nothing earned gives null rather than 0, which keeps it apart from a sum not yet counted
        // up. Earnings of 50 give 0 before the switch and 50 after it.
        int? Counted(int? earned) =>
            earned is null or 0 ? null
            : paid ? earned
            : 0;
    }

    protected override void OnDestroyed()
    {
        audioService.StopResultMusic();
        rankedService.CompleteRankChangeNotification().Forget();
    }
}
