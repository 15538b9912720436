namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A cosmetic that can be chosen.</summary>
public abstract class CustomisationChoiceModel
{
    public bool Equipped { get; set; }
    public bool Unlocked { get; set; }
    public CallToActionModel? CallToActionModel { get; set; }
    public Action? OnItemClicked { get; set; }
}

/// <summary>Marks a cosmetic as worn, locked or new, and reports a click on it.</summary>
public abstract class CustomisationChoiceViewModel<TModel> : ViewModel<TModel>
    where TModel : CustomisationChoiceModel
{
    /// <summary>
    /// Lies over the button, with a button of its own: the second click of a double click does not mean what has just
    /// come under it, and so does not take off what the first put on.
    /// </summary>
    public Button? equippedOverlay;
    public SceneObject? lockedOverlay;
    public CallToActionViewModel? cta;
    public Button? button;

    protected override void OnStart()
    {
        Forward(button, model => model.OnItemClicked);
        Forward(equippedOverlay, model => model.OnItemClicked);
    }

    protected override void OnModelChanged(TModel model)
    {
        equippedOverlay?.SetActive(model.Equipped);
        lockedOverlay?.SetActive(!model.Unlocked);
        cta?.Model = model.CallToActionModel;
        button?.Interactable = model.Unlocked;
    }
}
