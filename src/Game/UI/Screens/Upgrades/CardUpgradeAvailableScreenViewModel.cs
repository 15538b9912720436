namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>The news that a card can now be upgraded.</summary>
public sealed class CardUpgradeAvailableScreenModel
{
    /// <summary>Already localised.</summary>
    public string? CardName { get; set; }
    public Action? OnClosePressed { get; set; }
    public Action? OnToCollectionPressed { get; set; }
}

/// <summary>Names a card that can be upgraded, and offers to open it in the collection.</summary>
public sealed class CardUpgradeAvailableScreenViewModel : ViewModel<CardUpgradeAvailableScreenModel>
{
    public LocaliseText? descLocText;
    public Button? button;
    public List<Button> closeButtons = [];
    public LocalisedString? descLocString;

    public static Dictionary<string, CardUpgradeAvailableScreenModel> StaticTestData =>
        new() { ["Example"] = new() { CardName = "Bellows Boy" } };

    protected override void OnStart()
    {
        Forward(button, model => model.OnToCollectionPressed);
        closeButtons.Select(close => close.Clicked).Merge().Subscribe(_ => Model?.OnClosePressed?.Invoke()).AddTo(this);
    }

    protected override void OnModelChanged(CardUpgradeAvailableScreenModel model) =>
        descLocText?.Set(descLocString, model.CardName ?? "");
}
