using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The season's track, the player's place on it, and the pass if it is still to be bought.</summary>
public sealed class SeasonPassScreenModel
{
    public SeasonPassRewardTrackContainerModel? SeasonPassRewardTrackContainerModel { get; set; }
    public string? SeasonName { get; set; }
    public int SeasonPassLevel { get; set; }
    public int SeasonPassLevelXp { get; set; }

    /// <summary>Zero once every level is reached.</summary>
    public int SeasonPassLevelXpRequired { get; set; }
    public string? PassId { get; set; }
    public ShopBuyButtonModel? BuyButtonModel { get; set; }
    public DateTime? SeasonPassEndTime { get; set; }
    public bool Purchased { get; set; }
}

/// <summary>Shows the season pass screen.</summary>
public sealed class SeasonPassScreenViewModel : ViewModel<SeasonPassScreenModel>
{
    // The season that new players start in does not end by the calendar.
    const string RecruitSeasonKey = "RECRUIT_SEASON";

    public SeasonPassRewardTrackContainerViewModel? rewardTrackContainer;
    public ServerLocaliseText? title;

    /// <summary>The season's own, which is found by its name.</summary>
    public DownloadedSprite? picture;

    /// <summary>What the pass gives at the last level.</summary>
    public RewardVisualViewModel? summit;
    public Label? currentLevel;
    public Label? levelProgress;
    public LocalisedString? maxLevelString;
    public ButtonVisual? progressbar;
    public ShopBuyButtonViewModel? buyButton;

    /// <summary>The pass itself.</summary>
    public DownloadedSprite? ticket;

    /// <summary>Takes the button's place once the pass is bought.</summary>
    public SceneObject? boughtMark;
    public TimeRemainingViewModel? timeRemaining;

    protected override void OnModelChanged(SeasonPassScreenModel model)
    {
        rewardTrackContainer?.Model = model.SeasonPassRewardTrackContainerModel;
        title?.SetKey(model.SeasonName);
        picture?.SetAsset(model.SeasonName, AssetType.Background, hideIfNotFound: true);
        if (model.SeasonPassRewardTrackContainerModel?.Models is [.., var last])
            summit?.Model = new()
            {
                AssetModel = last.RewardVisualModelLeft?.AssetModel,
                SeasonLevel = last.Level,
                OnClick = last.OnLeftRewardPressed,
            };
        currentLevel?.Text = $"{model.SeasonPassLevel}";
        levelProgress?.Text =
            model.SeasonPassLevelXpRequired == 0
                ? maxLevelString?.GetText() ?? ""
                : $"{model.SeasonPassLevelXp}/{model.SeasonPassLevelXpRequired}";
        progressbar?.SetFillAmount(Progress.Of(model.SeasonPassLevelXp, model.SeasonPassLevelXpRequired));
        buyButton?.SetActive(!model.Purchased && model.BuyButtonModel is not null);
        buyButton?.Model = model.BuyButtonModel;
        ticket?.SetAsset(model.PassId, AssetType.Currency);
        boughtMark?.SetActive(model.Purchased);
        timeRemaining?.SetActive(model.SeasonName?.Contains(RecruitSeasonKey) != true);
        timeRemaining?.Model = TimeRemainingModel.Until(model.SeasonPassEndTime);
    }
}
