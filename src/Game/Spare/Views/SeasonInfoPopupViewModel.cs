/*
 * Presents a season in one of two modes, chosen by EndOfSeason: an offer with a price and a
 * countdown, or a closing notice with a button to interact. The mode picks the texts, and together
 * with the season's time window it decides which button is shown. Presses go to the actions of the
 * current model.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Shop;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A season's dates and the price of its pass.</summary>
public sealed class SeasonInfoPopupModel(
    string seasonId,
    DateTime? startTime,
    DateTime? endTime,
    ShopPricing? pricing,
    bool endOfSeason
)
{
    public string SeasonId => seasonId;
    public bool EndOfSeason => endOfSeason;
    public DateTime? StartTime => startTime;
    public DateTime? EndTime => endTime;
    /// <summary>
    /// A missing price becomes a default one, so the view can read Pricing without a null check.
    /// </summary>
    public ShopPricing Pricing { get; } = pricing ?? new();
    public Action? OnClosePressed { get; set; }
    public Action? OnInteractPressed { get; set; }
    public Action? OnPurchasePressed { get; set; }
}

/// <summary>Presents a season, or its end. It is hidden without a model.</summary>
public sealed class SeasonInfoPopupViewModel : ViewModel<SeasonInfoPopupModel>
{
    public SceneObject? root;
    public DownloadedSprite? seasonImage;
    public LocaliseText? title;
    public LocaliseText? description;
    public Button? closeButton;
    public Button? interactButton;
    public Button? purchaseButton;
    public Label? priceText;
    public DownloadedSprite? priceIcon;
    public TimeRemainingViewModel? timeRemaining;
    public LocalisedString? seasonTitleLocString;
    public LocalisedString? seasonDescriptionLocString;
    public LocalisedString? endOfSeasonTitleLocString;
    public LocalisedString? endOfSeasonDescriptionLocString;

    [Inject]
    INetworkTimeService networkTimeService = null!;

    protected override void OnStart()
    {
        Forward(closeButton, model => model.OnClosePressed);
        Forward(interactButton, model => model.OnInteractPressed);
        Forward(purchaseButton, model => model.OnPurchasePressed);
    }

    protected override void OnModelCleared() => root?.SetActive(false);

    protected override void OnModelChanged(SeasonInfoPopupModel model)
    {
        root?.SetActive(true);
        // Read once for each model, so the two buttons and the countdown are decided from the same
        // state.
        var window = networkTimeService.GetTimedInteractionState(model.StartTime, model.EndTime);
        seasonImage?.SetAsset(model.SeasonId, AssetType.Icon);
        title?.Set(model.EndOfSeason ? endOfSeasonTitleLocString : seasonTitleLocString);
        description?.Set(model.EndOfSeason ? endOfSeasonDescriptionLocString : seasonDescriptionLocString);
        // Buying needs the offer mode and a running season, while interacting needs the closing
        // mode and an ended one. The two buttons are therefore never on together, and before the
        // start both are off.
        purchaseButton?.SetActive(!model.EndOfSeason && window == TimedInteractionState.Ongoing);
        priceText?.Text = model.Pricing.Id == "" ? "" : $"{model.Pricing.Amount}";
        priceIcon?.SetAsset(model.Pricing.Id, AssetType.Currency);
        interactButton?.SetActive(model.EndOfSeason && window == TimedInteractionState.Ended);
        // Counts down to the end of a running season or to the start of a coming one, and gets
        // null in any other state. The closing mode leaves the countdown's model untouched.
        if (!model.EndOfSeason)
            timeRemaining?.Model = TimeRemainingModel.Until(
                window switch
                {
                    TimedInteractionState.Ongoing => model.EndTime,
                    TimedInteractionState.Starting => model.StartTime,
                    _ => null,
                }
            );
    }
}
