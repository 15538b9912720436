/*
 * Draws one tab from its model: the kind of cosmetic picks the label out of tabData, and Selected
 * decides both whether the button reacts and whether the marker shows. Presses travel the other
 * way, from the button to the model's OnTabPressed.
 */
using QuillmoorGames.Velk.Game.Cosmetics;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The tab of one kind of cosmetic.</summary>
public sealed class CustomisationTabModel
{
    public CosmeticType Tab { get; set; } = CosmeticType.Avatar;
    public bool Selected { get; set; }
    public CallToActionModel? CallToActionModel { get; set; }
    public Action? OnTabPressed { get; set; }
}

/// <summary>Shows a tab, which can be pressed unless it is the selected one.</summary>
public sealed class CustomisationTabViewModel : ViewModel<CustomisationTabModel>
{
    public Dictionary<CosmeticType, LocalisedString> tabData = [];
    public Button? tabButton;
    public SceneObject? selectedMarker;
    public LocaliseText? buttonText;
    public CallToActionViewModel? callToAction;

    public static IReadOnlyDictionary<string, CustomisationTabModel> StaticTestData =>
        new Dictionary<string, CustomisationTabModel> { ["Example"] = new() };

    protected override void OnStart() => Forward(tabButton, model => model.OnTabPressed);

    protected override void OnModelChanged(CustomisationTabModel model)
    {
        tabButton?.Interactable = !model.Selected;
        selectedMarker?.SetActive(model.Selected);
        // A kind without an entry in tabData gives the default value here instead of throwing, so
        // a tab missing from the table still gets the rest of its layout.
        buttonText?.Set(tabData.GetValueOrDefault(model.Tab));
        callToAction?.Model = model.CallToActionModel;
    }
}
