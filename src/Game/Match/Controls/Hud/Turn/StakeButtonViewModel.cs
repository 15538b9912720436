/*
 * Models are played in turn: TransitionToModel awaits the timelines for what changed against the
 * current Model, then sets the numbers and calls UpdateLayout. UpdateLayout renews the
 * subscriptions for that model, among them a listener for the player's own stake. When that fires,
 * PredictRaise queues a raised copy of the model, which takes the same path as a model from the
 * server. OnModelChanged applies a model at once, without timelines.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Shows the stake and plays each raise. The player's own raise shows before the server confirms it.</summary>
public sealed class StakeButtonViewModel : BaseModelQueueViewModel<StakeButtonModel>
{
    /// <summary>
    /// The tap prompt is set and removed under this id, so both sides must keep using the same one.
    /// </summary>
    public const string FtuePromptId = "stake";

    public SceneObject? root;
    public Button? button;
    public NumberChangeViewModel? currentStakeNumber;
    public NumberChangeViewModel? nextStakeNumber;
    public SceneObject? nextStakeContainer;

    /// <summary>Says what a press does, for as long as there is a raise to make.</summary>
    public SceneObject? raiseOffer;
    public SceneObject? raiseSpent;
    public SceneObject? ftueHighlight;

    /// <summary>Tell of a raise. They take the new stake, and whether the player may retreat.</summary>
    public List<LocaliseText> raiseNotices = [];
    public TimelinePlayer? playableDirector;
    public Timeline? playerStakeTimeline;
    public Timeline? opponentStakeTimeline;
    public Timeline? neutralStakeTimeline;
    public Timeline? stakeRolloverTimeline;

    readonly CompositeDisposable subscriptions = [];

    [Inject]
    IFtueService ftueService = null!;

    [Inject(Optional = true)]
    IFtuePromptController? ftuePromptController = null;

    public override IReadOnlyDictionary<string, StakeButtonModel> TestData =>
        new Dictionary<string, StakeButtonModel>
        {
            ["Raised"] = new() { CurrentStake = 2, NextStake = 4 },
        };

    /// <summary>
    /// Model is read at the moment of the press, so this one subscription serves later models too.
    /// </summary>
    protected override void OnStart() => button?.Clicked.Subscribe(_ => Model.OnPressed?.Invoke()).AddTo(this);

    protected override void OnDestroyed()
    {
        subscriptions.Dispose();
        ftuePromptController?.RemoveTapPrompt(FtuePromptId);
        base.OnDestroyed();
    }

    /// <summary>
    /// Compares only what the numbers and timelines depend on. A predicted raise from 2 to 4
    /// therefore equals the server's model with stake 2, next stake 4 and the same flags, even if
    /// CanRetreat or the prompt differs.
    /// </summary>
    protected override bool ModelsAreEquivalent(StakeButtonModel a, StakeButtonModel b) =>
        (a.CurrentStake, a.NextStake, a.NeutralStake, a.PlayerHasStaked, a.OpponentHasStaked)
        == (b.CurrentStake, b.NextStake, b.NeutralStake, b.PlayerHasStaked, b.OpponentHasStaked);

    protected override void OnModelChanged()
    {
        base.OnModelChanged();
        if (Model is not { } model)
            return;

        currentStakeNumber?.Model = new(model.CurrentStake);
        nextStakeNumber?.Model = new(model.NextStake ?? model.CurrentStake);
        UpdateLayout(model);
    }

    protected override async Task TransitionToModel(StakeButtonModel newModel, CancellationToken token)
    {
        if (newModel.Enabled)
            await PlayEvents(Model, newModel, token);
        // The view may be destroyed while the timelines play, and its controls must not be touched
        // after that.
        if (IsDestroyed)
            return;

        // With the stake disabled, or the transition cancelled, the numbers are set directly
        // instead of being queued.
        if (!newModel.Enabled || token.IsCancellationRequested)
        {
            Model = newModel;
            return;
        }
        currentStakeNumber?.QueueModel(new(newModel.CurrentStake)).Forget();

        // It comes to light with the raise, and must not begin with the old stake.
        nextStakeNumber?.Model = new(newModel.NextStake ?? newModel.CurrentStake);
        UpdateLayout(newModel);
    }

    async Task PlayEvents(StakeButtonModel from, StakeButtonModel to, CancellationToken token)
    {
        // The texts are filled before any timeline starts, so a notice that a timeline reveals
        // already has the new numbers. With a stake of 2 and a next stake of 4 it is given 4.
        foreach (var notice in raiseNotices)
            notice.Set(notice.LocText.Value?.LocString, to.NextStake ?? to.CurrentStake, to.CanRetreat);
        // Each timeline plays only when its flag turns from false to true, and one must end before
        // the next begins.
        if (to.PlayerHasStaked && !from.PlayerHasStaked)
            await Play(playerStakeTimeline, token);
        if (to.OpponentHasStaked && !from.OpponentHasStaked)
            await Play(opponentStakeTimeline, token);
        if (to.NeutralStake && !from.NeutralStake)
            await Play(neutralStakeTimeline, token);
        // The next stake going from a number to null means the raise has taken effect, so 4 to
        // null plays the rollover.
        if (to.NextStake is null && from.NextStake is not null)
            await Play(stakeRolloverTimeline, token);
    }

    async Task Play(Timeline? timeline, CancellationToken token)
    {
        // A missing timeline or director counts as played, so a partly wired view still gets
        // through its transition.
        if (timeline is null || playableDirector is not { } director || token.IsCancellationRequested)
            return;

        director.Play(timeline);
        // The wait yields true when it was cancelled, and only then is there something left to
        // stop. The director itself may be gone by that time, hence OrNull.
        if (await Wait.While(() => director.IsPlaying, token).SuppressCancellation())
            director.OrNull()?.Stop();
    }

    void UpdateLayout(StakeButtonModel model)
    {
        // Clear keeps the container usable, and ends the former model's highlight and stake
        // listener before new ones are added.
        subscriptions.Clear();
        root?.SetActive(model.Enabled);
        nextStakeContainer?.SetActive(model.NextStake is not null);
        button?.Interactable = model.Interactable;
        raiseOffer?.SetActive(model.CanRaise);
        raiseSpent?.SetActive(!model.CanRaise);
        ftueService.Highlight(ftueHighlight, model.FtueStagesModel).AddTo(subscriptions);
        // Take(1) allows one prediction per layout, and a player who has already staked gets no
        // listener.
        if (!model.PlayerHasStaked)
            model.PlayerStakedObservable?.Take(1).Subscribe(_ => PredictRaise(model)).AddTo(subscriptions);

        if (model.ShowPrompt)
            ftuePromptController?.SetTapPrompt(
                FtuePromptId,
                button?.Transform ?? Transform,
                TimeSpan.FromSeconds(model.PromptDelay)
            );
        else
            ftuePromptController?.RemoveTapPrompt(FtuePromptId);
    }

    /// <summary>
    /// Doubles the highest stake known: 2 with no raise pending becomes 4, and 2 with 4 pending
    /// becomes 8. It works on a clone, so the model on display stays unchanged until the queue
    /// reaches the copy.
    /// </summary>
    void PredictRaise(StakeButtonModel model)
    {
        var raised = model.Clone();
        raised.NextStake = 2 * (model.NextStake ?? model.CurrentStake);
        raised.PlayerHasStaked = true;
        raised.PlayerStakedObservable = null;
        subscriptions.Clear();
        ftuePromptController?.RemoveTapPrompt(FtuePromptId);
        QueueModel(raised).Forget();
    }
}
