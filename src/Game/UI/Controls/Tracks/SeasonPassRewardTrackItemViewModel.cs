using System.Globalization;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One level of the season's track. The pass's reward is on the left and the free one on the right.</summary>
public sealed class SeasonPassRewardTrackItemModel
{
    public RewardVisualModel? RewardVisualModelLeft { get; set; }
    public RewardVisualModel? RewardVisualModelRight { get; set; }
    public int Level { get; set; }
    public float Progress { get; set; }
    public bool LeftClaimed { get; set; }
    public bool RightClaimed { get; set; }
    public bool LeftClaimable { get; set; }
    public bool RightClaimable { get; set; }
    public Action? OnLeftRewardPressed { get; set; }
    public Action? OnRightRewardPressed { get; set; }
}

/// <summary>Shows one level of the season's track.</summary>
public sealed class SeasonPassRewardTrackItemViewModel : ViewModel<SeasonPassRewardTrackItemModel>
{
    public Side left = new();
    public Side right = new();
    public SceneObject? currentLevelMarker;
    public Label? levelText;
    public Scrollbar? progressBar;
    public string ftueButtonIdFormat = "season_pass_{0}_reward";

    protected override void OnStart()
    {
        Forward(left.button, model => model.OnLeftRewardPressed);
        Forward(right.button, model => model.OnRightRewardPressed);
    }

    protected override void OnModelChanged(SeasonPassRewardTrackItemModel model)
    {
        currentLevelMarker?.SetActive(
            model.Level == this.GetComponentInParent<SeasonPassScreenViewModel>()?.Model?.SeasonPassLevel
        );
        levelText?.Text = $"{model.Level}";
        progressBar?.Size = model.Progress;

        // The track begins at its first level.
        progressBar?.SetActive(model.Level > 1);
        right.buttonVisual?.SetFtueButtonId(
            string.Format(CultureInfo.InvariantCulture, ftueButtonIdFormat, model.Level)
        );
        left.Show(model.RewardVisualModelLeft, model.LeftClaimable, model.LeftClaimed);
        right.Show(model.RewardVisualModelRight, model.RightClaimable, model.RightClaimed);
    }

    /// <summary>One track's reward.</summary>
    public sealed class Side
    {
        public RewardVisualViewModel? rewardVisual;
        public Button? button;
        public ButtonVisual? buttonVisual;
        public List<SceneObject> claimedObjects = [];
        public List<SceneObject> claimableObjects = [];
        public List<SceneObject> lockedObjects = [];

        internal void Show(RewardVisualModel? reward, bool claimable, bool claimed)
        {
            rewardVisual?.Model = reward;
            claimedObjects.SetAllActive(claimed);
            claimableObjects.SetAllActive(claimable && !claimed);
            lockedObjects.SetAllActive(!claimable && !claimed);
            buttonVisual?.SetClaimState(claimable, claimed);
        }
    }
}

/// <summary>The levels of the season's track.</summary>
public sealed class SeasonPassRewardTrackContainerModel(
    List<SeasonPassRewardTrackItemModel> models,
    int? startingIndex,
    bool reverse = false
) : RewardTrackContainerModel<SeasonPassRewardTrackItemModel>(models, startingIndex, reverse);

/// <summary>Shows the season's track.</summary>
public sealed class SeasonPassRewardTrackContainerViewModel
    : BaseLargeCapacityContainerViewModel<
        SeasonPassRewardTrackItemViewModel,
        SeasonPassRewardTrackContainerModel,
        SeasonPassRewardTrackItemModel
    >
{
    public override IReadOnlyDictionary<string, SeasonPassRewardTrackContainerModel> TestData =>
        new Dictionary<string, SeasonPassRewardTrackContainerModel>
        {
            ["Example"] = new(
                [.. Enumerable.Range(1, 100).Select(level => new SeasonPassRewardTrackItemModel { Level = level })],
                49
            ),
        };
}
