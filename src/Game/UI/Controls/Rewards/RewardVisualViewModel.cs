/*
 * Splits a reward tile's model between its asset view, its amount view and a note. The button is
 * live only when the model has a click handler.
 */
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Shows a reward tile.</summary>
public sealed class RewardVisualViewModel : ViewModel<RewardVisualModel>
{
    public AssetViewModel? assetViewModel;
    public RewardVisualAmountViewModel? rewardVisualAmount;
    public Button? button;

    /// <summary>Says when the reward comes, or that the player has it and gets something else.</summary>
    public LocaliseText? noteText;
    public LocalisedString? seasonLevelString;
    public LocalisedString? ownedString;

    public void DarkenCardVisual(bool darken) => this.GetComponentInChildren<CardBase>()?.SetDarkenLayer(!darken);

    protected override void OnCreated() => Forward(button, model => model.OnClick);

    protected override void OnModelChanged(RewardVisualModel model)
    {
        assetViewModel?.Model = model.AssetModel;
        rewardVisualAmount?.Model = model.RewardVisualAmountModel;
        button?.Interactable = model.OnClick is not null;
        // A level of 0 still brings up the note; null doesn't. Ownership decides the text first,
        // and the level and whether the reward is a Character are passed on as parameters.
        noteText?.SetActive(model.IsOwned || model.SeasonLevel is not null);
        noteText?.Set(
            model.IsOwned ? ownedString : seasonLevelString,
            model.SeasonLevel,
            model.RewardVisualAmountModel?.AssetType == AssetType.Character
        );
    }
}
