using System.Globalization;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One level of the collection's reward track.</summary>
public sealed class CollectionRewardTrackItemModel
{
    public MultilineRewardVisualModel? RewardVisualModel { get; set; }
    public MilestoneProgressChunkContainerModel? MilestoneProgressChunkContainerModel { get; set; }
    public bool RewardLeft { get; set; }
    public int Level { get; set; }
    public bool Claimed { get; set; }

    /// <summary>The level has been reached, whether or not it is claimed.</summary>
    public bool Claimable { get; set; }
    public Action? OnRewardPressed { get; set; }
    public bool ShowCurrentLevelMarker { get; set; }
    public bool ShowBetweenCurrentLevelMarker { get; set; }
}

/// <summary>Shows one level of the collection's reward track, with its reward to one side.</summary>
public sealed class CollectionRewardTrackItemViewModel : ViewModel<CollectionRewardTrackItemModel>
{
    public MultilineRewardVisualViewModel? rewardVisual;
    public RectTransform? rewardContainer;
    public Vector2 rewardOffset;
    public Vector3 claimableRotation = new(0, 0, 5);
    public Button? rewardButton;
    public ButtonVisual? buttonVisual;
    public Label? levelText;
    public Image? levelMarker;
    public SceneObject? currentLevelMarker;
    public SceneObject? currentLevelHighlight;
    public SceneObject? betweenLevelsMarker;
    public SceneObject? claimedIcon;
    public SceneObject? waitingIcon;
    public MilestoneProgressChunkContainerViewModel? milestoneChunks;
    public FtuePopupAnchor? ftueButton;
    public string ftueButtonIdFormat = "collection_level_{0}_reward";
    public CanvasGroup? canvasGroup;
    public float unclaimedOpacity = 1;
    public float claimedOpacity = 1;

    protected override void OnStart() => Forward(rewardButton, model => model.OnRewardPressed);

    protected override void OnModelChanged(CollectionRewardTrackItemModel model)
    {
        ShowReward(model);
        var tint = model.Claimable || model.Claimed ? Colour.White : Colour.Grey;
        levelText?.Text = $"{model.Level}";
        levelText?.Colour = tint;
        levelMarker?.Colour = tint;
        currentLevelMarker?.SetActive(model.ShowCurrentLevelMarker);
        currentLevelHighlight?.SetActive(model.ShowCurrentLevelMarker);
        betweenLevelsMarker?.SetActive(model.ShowBetweenCurrentLevelMarker);
        milestoneChunks?.Model = model.MilestoneProgressChunkContainerModel;
        ftueButton?.Id = string.Format(CultureInfo.InvariantCulture, ftueButtonIdFormat, model.Level);
        buttonVisual?.SetClaimState(model.Claimable, model.Claimed);

        // A level that is still ahead can be pressed too, to look at its reward.
        rewardButton?.Interactable = !model.Claimed;
        claimedIcon?.SetActive(model.Claimed);
        waitingIcon?.SetActive(model is { Claimable: true, Claimed: false });
    }

    void ShowReward(CollectionRewardTrackItemModel model)
    {
        rewardVisual?.Model = model.RewardVisualModel;
        rewardVisual
            ?.GetComponentsInChildren<RewardVisualViewModel>()
            .ForEach(tile => tile.DarkenCardVisual(model.Claimable && model.Claimed));
        rewardVisual?.Transform.LocalEulerAngles =
            model.Claimable && !model.Claimed ? claimableRotation * (model.RewardLeft ? 1 : -1) : Vector3.Zero;
        rewardContainer?.AnchoredPosition = rewardOffset * new Vector2(model.RewardLeft ? -1 : 1, 1);
        canvasGroup?.Alpha = model.Claimed ? claimedOpacity : unclaimedOpacity;
    }
}

/// <summary>The levels of the collection's reward track.</summary>
public sealed class CollectionRewardTrackContainerModel(
    List<CollectionRewardTrackItemModel> models,
    int? startingIndex,
    bool reverse = false
) : RewardTrackContainerModel<CollectionRewardTrackItemModel>(models, startingIndex, reverse);

/// <summary>Shows the collection's reward track.</summary>
public sealed class CollectionRewardTrackContainerViewModel
    : BaseLargeCapacityContainerViewModel<
        CollectionRewardTrackItemViewModel,
        CollectionRewardTrackContainerModel,
        CollectionRewardTrackItemModel
    >
{
    public override IReadOnlyDictionary<string, CollectionRewardTrackContainerModel> TestData =>
        new Dictionary<string, CollectionRewardTrackContainerModel>
        {
            ["Example"] = new(
                [
                    .. Enumerable
                        .Range(1, 100)
                        .Select(level => new CollectionRewardTrackItemModel
                        {
                            Level = level,
                            RewardLeft = level % 2 == 1,
                        }),
                ],
                49
            ),
        };
}
