using Nakama;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Takes the server's reward commands in turn, shows each, and completes it once it has been seen.</summary>
public sealed partial class AwardedBundleService : BaseUICommandHandler, IAwardedBundleService, IDisposable
{
    const string Subject = "bundle_awarded";

    readonly ReactiveProperty<bool> currentlyPlayingRewardsSequence = new();
    readonly CompositeDisposable disposables = [];

    /// <summary>What needs a screen of its own, and came while another was open or opening.</summary>
    readonly Queue<Action> waiting = [];

    [Inject]
    ISceneNavigator sceneNavigator = null!;

    [Inject]
    ILoadingSpinnerOverlay loadingSpinnerOverlay = null!;

    string? processingId;
    bool processingAllowed;

    public IObservable<bool> CurrentlyPlayingRewardsSequence => currentlyPlayingRewardsSequence;

    /// <summary>
    /// Whether the player is where a reveal may interrupt them, and neither on the way to elsewhere nor waiting for what they
    /// have asked for, such as the way back into their match.
    /// </summary>
    bool MayOpenScreen => processingAllowed && !sceneNavigator.IsBusy && loadingSpinnerOverlay.Counter.Value == 0;

    public bool HasUICommand() => UiCommandService.UICommandQueue.Any(IsRewardCommand);

    public string? TakeRewardUICommand(out BundleRewards? bundleRewards)
    {
        bundleRewards = null;
        var command = UiCommandService.UICommandQueue.FirstOrDefault(IsRewardCommand);
        if (!TakeUICommand(command))
            return null;

        bundleRewards = WireJson.Read<BundleRewards>(command.Content);
        return command.Id;
    }

    // The reward screens cannot tell which queue a command came from, so the queues are asked instead.
    public void RewardSequenceFinished(string? commandId, bool immediate = false)
    {
        StopPlaying(commandId);
        if (!string.IsNullOrEmpty(commandId))
            Complete(commandId);
    }

    public void RewardSequenceInterrupted(string? commandId)
    {
        StopPlaying(commandId);
        if (!string.IsNullOrEmpty(commandId))
            UiCommandService.ReturnUICommand(commandId);
    }

    public void Dispose() => disposables.Dispose();

    static bool IsRewardCommand(IApiNotification command) => command.Subject == Subject;

    [Inject]
    void Initialise()
    {
        var allowedChanged = UiCommandService
            .ShouldProcessCommands.DistinctUntilChanged()
            .Do(allowed => processingAllowed = allowed);
        Observable
            .Merge(
                UiCommandService.OnQueueUpdated,
                UiCommandService.OnImmediateQueueUpdated,
                allowedChanged.AsUnit(),
                sceneNavigator.IsBusyObservable.AsUnit(),
                loadingSpinnerOverlay.Counter.AsUnit()
            )
            .Subscribe(_ => Dispatch())
            .AddTo(disposables);
    }

    void Dispatch()
    {
        if (UiCommandService.ImmediateUiCommandQueue.FirstOrDefault() is { } urgent)
        {
            // A command stays queued while it shows, and its claim expires.
            if (urgent.Id != processingId && UiCommandService.TakeImmediateUICommand(urgent.Id))
                Process(urgent, immediate: true);
            return;
        }

        if (!MayOpenScreen)
            return;

        if (waiting.TryDequeue(out var show))
            show();
        else if (
            processingId is null
            && UiCommandService.UICommandQueue.FirstOrDefault() is { Subject: Subject } next
            && TakeUICommand(next)
        )
            Process(next, immediate: false);
    }

    void Process(IApiNotification command, bool immediate)
    {
        processingId = command.Id;
        try
        {
            ShowRewardSequence(
                command.Id,
                WireJson.Require<BundleRewards>(command.Content),
                returnUrl: null,
                immediate
            );
        }
        catch (Exception e)
        {
            // Left at the head of its queue, it would hold up every later reward.
            GameLogger.Exception(e);
            RewardSequenceFinished(command.Id, immediate);
        }
    }

    void StopPlaying(string? commandId)
    {
        if (string.IsNullOrEmpty(commandId) || processingId is null || processingId == commandId)
            currentlyPlayingRewardsSequence.Value = false;
        if (processingId == commandId)
            processingId = null;
    }

    void Complete(string commandId)
    {
        if (UiCommandService.ImmediateUiCommandQueue.Any(command => command.Id == commandId))
            UiCommandService.CompleteImmediateUICommand(commandId).Forget();
        else if (UiCommandService.UICommandQueue.Any(command => command.Id == commandId))
            UiCommandService.CompleteUICommand(commandId).Forget();

        Dispatch();
    }
}
