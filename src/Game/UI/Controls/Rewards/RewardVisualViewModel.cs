namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Shows a reward tile.</summary>
public sealed class RewardVisualViewModel : ViewModel<RewardVisualModel>
{
    public AssetViewModel? assetViewModel;
    public RewardVisualAmountViewModel? rewardVisualAmount;
    public Button? button;
    public LocaliseText? seasonLevelText;
    public LocalisedString? seasonLevelString;

    public void DarkenCardVisual(bool darken) => this.GetComponentInChildren<CardBase>()?.SetDarkenLayer(!darken);

    protected override void OnCreated() => Forward(button, model => model.OnClick);

    protected override void OnModelChanged(RewardVisualModel model)
    {
        assetViewModel?.Model = model.AssetModel;
        rewardVisualAmount?.Model = model.RewardVisualAmountModel;
        button?.Interactable = model.OnClick is not null;
        seasonLevelText?.SetActive(model.SeasonLevel is not null);
        seasonLevelText?.Set(seasonLevelString, model.SeasonLevel);
    }
}
