using System.Globalization;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.DailyTasks.Controls;

/// <summary>One task, with its progress and reward.</summary>
public sealed class ChallengeStatusModel(Challenge challenge)
{
    public string ChallengeDataId => challenge.ChallengeDataId;
    public string? Description => challenge.Description;
    public string? Location => challenge.LocationId;
    public int Current => challenge.Current;
    public int Target => challenge.Target;

    /// <summary>The task is finished, whether or not it is claimed.</summary>
    public bool Claimable => challenge.Claimable;
    public bool Claimed { get; } = challenge.Claimed;

    /// <summary>What the task adds to its event's bar.</summary>
    public int Points => challenge.Points;
    public int RewardCount => RewardVisualModel.Count;
    public MultilineRewardVisualModel RewardVisualModel { get; } = new(challenge.BundleVisual);
    public Action? OnClaimPressed { get; set; }
    public Action? OnGoPressed { get; set; }
}

/// <summary>Shows one task. Its button claims the reward when the task is finished, and otherwise leads to where it can be done.</summary>
public sealed class ChallengeStatusViewModel : ViewModel<ChallengeStatusModel>
{
    const int RewardsThatNeedMoreRoom = 3;

    public ServerLocaliseText? description;
    public Image? progressImage;
    public LocaliseText? points;
    public LocalisedString? pointsLocString;
    public Label? currentAmount;
    public Label? targetAmount;
    public SceneObject? divider;
    public SceneObject? completedTick;
    public List<Button> claimButtons = [];
    public FtuePopupAnchor? ftueAnchor;
    public string ftueButtonIdFormat = "task_{0}";
    public MultilineRewardVisualViewModel? rewardVisual;
    public LocaliseText? buttonText;
    public ButtonVisual? buttonVisual;
    public LayoutElement? layoutElement;
    public int minHeight = 370;
    public int minHeightExtended = 470;
    public LocalisedString? claimRewardsLocString;
    public LocalisedString? goLocString;
    public LocalisedString? claimedLocString;
    public SoundEvent? seasonPassExpAudio;
    public SoundEvent? multipleRewardsAudio;

    [Inject]
    TaskWording wording = null!;

    protected override void OnStart() =>
        claimButtons.Select(button => button.Clicked).Merge().Subscribe(_ => Press()).AddTo(this);

    protected override void OnModelChanged(ChallengeStatusModel model)
    {
        wording.Show(description, model.Description, model.Location);
        ShowProgress(model);
        claimButtons.ForEach(button => button.Interactable = model.Claimable);
        rewardVisual?.Model = model.RewardVisualModel;
        points?.Set(pointsLocString, model.Points);
        buttonText?.Set(
            model.Claimed ? claimedLocString
            : model.Claimable ? claimRewardsLocString
            : goLocString
        );
        layoutElement?.MinHeight = model.RewardCount < RewardsThatNeedMoreRoom ? minHeight : minHeightExtended;
        ftueAnchor?.Id = string.Format(CultureInfo.InvariantCulture, ftueButtonIdFormat, model.ChallengeDataId);

        // The plain look makes the button pressable again, as the way to an unfinished task.
        buttonVisual?.TweenToClaimState(model.Claimable, model.Claimed);
    }

    void ShowProgress(ChallengeStatusModel model)
    {
        progressImage?.FillAmount = Progress.Of(model.Current, model.Target);
        currentAmount?.Text = $"{model.Current}";
        targetAmount?.Text = $"{model.Target}";
        currentAmount?.SetActive(!model.Claimable);
        targetAmount?.SetActive(!model.Claimable);
        divider?.SetActive(!model.Claimable);
        completedTick?.SetActive(model.Claimable);
    }

    void Press()
    {
        if (Model is not { Claimable: true } finished)
        {
            Model?.OnGoPressed?.Invoke();
            return;
        }

        finished.OnClaimPressed?.Invoke();
        (finished.RewardCount > 1 ? multipleRewardsAudio : seasonPassExpAudio)?.Post(this);
    }
}

/// <summary>An event's tasks: those to claim, then those under way, then those claimed before.</summary>
public sealed class ChallengeStatusContainerModel : BaseContainerModel<ChallengeStatusModel>
{
    public ChallengeStatusContainerModel(List<ChallengeStatusModel>? models = null) => Models = models;

    /// <summary>
    /// The callbacks take a task's id. What has only just been claimed keeps its place, or the next click would meet another
    /// task's button.
    /// </summary>
    public ChallengeStatusContainerModel(
        IEnumerable<Challenge?> challenges,
        Action<string>? claimPressed,
        Action<string>? onGoPressed,
        IReadOnlySet<string>? justClaimed = null
    ) =>
        Models = [
            .. challenges
                .OfType<Challenge>()
                .OrderBy(challenge =>
                    (challenge.Claimed && justClaimed?.Contains(challenge.Id) != true, !challenge.Claimable)
                )
                .Select(challenge => new ChallengeStatusModel(challenge)
                {
                    OnClaimPressed = () => claimPressed?.Invoke(challenge.Id),
                    OnGoPressed = () => onGoPressed?.Invoke(challenge.Id),
                }),
        ];
}

/// <summary>Shows an event's tasks.</summary>
public sealed class ChallengeStatusContainerViewModel
    : BaseContainerViewModel<ChallengeStatusViewModel, ChallengeStatusContainerModel, ChallengeStatusModel>;
