using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>How near a card is to its next level, and what that level costs.</summary>
public sealed class UpgradeCardButtonModel
{
    public UpgradeCardButtonModel() { }

    public UpgradeCardButtonModel(
        CardInstanceView cardInstance,
        IReadOnlyDictionary<string, int>? wallet,
        bool show,
        CardXpGain? cardXpGain = null
    )
    {
        var upgrade = cardInstance.UpgradeView ?? CardUpgradeView.Default;
        (CurrentXp, RequiredXp) = (upgrade.Xp, upgrade.RequiredXp);

        // An upgrade spends what was gained.
        StartingXp = CurrentXp >= cardXpGain?.NextXp ? cardXpGain.InitialXp : null;
        CanAffordUpgrade = upgrade.HasXpForUpgrade(0);
        CanSplit = upgrade.CanSplit;
        UpgradeCardCostModel = new(cardInstance, wallet);
        ShowUpgradeButton = show && (StartingXp is not null || !upgrade.IsSplit);
    }

    /// <summary>The experience before a gain that is being shown.</summary>
    public int? StartingXp { get; set; }
    public int CurrentXp { get; set; }
    public int RequiredXp { get; set; }

    /// <summary>There is experience enough. The price is the cost model's matter.</summary>
    public bool CanAffordUpgrade { get; set; }
    public bool CanSplit { get; set; }
    public UpgradeCardCostModel? UpgradeCardCostModel { get; set; }
    public bool ShowUpgradeButton { get; set; }
    public Action<OnUpgradeCompleted?>? OnUpgradePressed { get; set; }

    public bool GainedXp => StartingXp < CurrentXp;
    public float FillAmount => Fill(CurrentXp);
    public float StartingFillAmount => Fill(StartingXp ?? CurrentXp);

    float Fill(int xp) => RequiredXp <= 0 ? 1 : Maths.Clamp01((float)xp / RequiredXp);
}

/// <summary>A button that fills with a card's experience, and can be pressed once it is full.</summary>
public sealed class UpgradeCardButtonViewModel : AnimatedViewModel<UpgradeCardButtonModel>
{
    public Button? button;

    public ButtonVisual? buttonVis;
    public CardUpgradeDetailsViewModel? upgradeDetails;
    public LocaliseText? actionText;
    public LocalisedString? upgradeString;

    /// <summary>Past the top level, where a press wins the card's next edition.</summary>
    public LocalisedString? splitString;
    public LocaliseText? progressText;
    public UpgradeCardCostViewModel? upgradeCardCost;
    public LocalisedString? currentXpString;
    public LocalisedString? currentXpWithGainedString;
    public bool showCurrent = true;
    public bool showRequired = true;
    public Colour notEnoughXpColor = new(1, 0, 0);
    public Colour defaultXpColor = Colour.White;

    (int? Starting, int Current, int Required)? shownXp;

    public static Dictionary<string, UpgradeCardButtonModel> StaticTestData =>
        new() { ["Gained"] = Sample(xp: 40), ["Ready"] = Sample(xp: 120) };

    /// <summary>The animation that a press asks for, to be played once the server has upgraded the card.</summary>
    public OnUpgradeCompleted? UpgradeCompletedTask { private get; set; }

    /// <summary>Fills the button from the beginning, for a player who only now sees it.</summary>
    public void FillUp()
    {
        shownXp = null;
        if (Model is { } model)
            ShowReadiness(model);
    }

    protected override void OnStart() =>
        button?.Clicked.Subscribe(_ => Model?.OnUpgradePressed?.Invoke(UpgradeCompletedTask)).AddTo(this);

    protected override void OnModelChanged(UpgradeCardButtonModel model)
    {
        upgradeDetails?.SetActive(model.ShowUpgradeButton);
        this.SetActive(model.ShowUpgradeButton);
        actionText?.Set(model.CanSplit ? splitString : upgradeString);
        ShowProgress(model);
        upgradeCardCost?.Model = model.UpgradeCardCostModel;
        if (IsActiveAndEnabled)
            ShowReadiness(model);
    }

    protected override void OnModelCleared() => this.SetActive(false);

    protected override void OnEnabled() => FillUp();

    /// <summary>Fills up when the experience has changed, whatever else has.</summary>
    void ShowReadiness(UpgradeCardButtonModel model)
    {
        var xp = (model.StartingXp, model.CurrentXp, model.RequiredXp);
        if (model.CanAffordUpgrade)
            buttonVis?.TweenButtonActive();
        else if (xp != shownXp)
        {
            buttonVis?.SetButtonInactive();
            buttonVis?.TweenFillAmount(model.FillAmount, wrapAround: false, delay: true);
            // Now that no earlier fill is under way.
            buttonVis?.SetFillAmount(model.GainedXp ? model.StartingFillAmount : 0);
        }

        shownXp = xp;
    }

    void ShowProgress(UpgradeCardButtonModel model)
    {
        object?[] figures = (showCurrent, showRequired) switch
        {
            (true, true) =>
            [
                model.CurrentXp,
                model.RequiredXp,
                model.CurrentXp - model.StartingXp,
                Math.Max(0, model.RequiredXp - model.CurrentXp),
            ],
            (true, false) => [model.CurrentXp],
            (false, true) => [model.RequiredXp],
            _ => [],
        };
        progressText?.Set(model.GainedXp ? currentXpWithGainedString : currentXpString, figures);
        progressText?.TextComponent?.Colour = model.CurrentXp < model.RequiredXp ? notEnoughXpColor : defaultXpColor;
    }

    static UpgradeCardButtonModel Sample(int xp) =>
        new()
        {
            StartingXp = 20,
            CurrentXp = xp,
            RequiredXp = 100,
            CanAffordUpgrade = xp >= 100,
            UpgradeCardCostModel = UpgradeCardCostViewModel.StaticTestData["Example"],
            ShowUpgradeButton = true,
        };
}
