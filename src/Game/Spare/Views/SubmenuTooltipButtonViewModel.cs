/*
 * Puts a model's text, colour and divider on a menu button, and passes a click on to the model
 * that the view holds at that moment. The click is subscribed once in OnCreated, so a new model
 * needs no new subscription.
 */
using QuillmoorGames.Velk.Game.UI.Tooltips;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>One entry of a tooltip's menu.</summary>
public sealed class SubmenuTooltipButtonModel
{
    public LocalisedString? LocString { get; set; }
    public bool Danger { get; set; }
    public bool ShowDivider { get; set; }
    public bool CloseSubmenuOnPress { get; set; }
    public Action? OnPressed { get; set; }
}

/// <summary>Shows one entry of a tooltip's menu.</summary>
public sealed class SubmenuTooltipButtonViewModel : ViewModel<SubmenuTooltipButtonModel>
{
    public Button? button;
    public LocaliseText? locText;
    public SceneObject? divider;
    public Colour normalColour = Colour.Black;
    public Colour dangerColour = Colour.Red;

    protected override void OnCreated() => button?.Clicked.Subscribe(_ => Press()).AddTo(this);

    protected override void OnModelChanged(SubmenuTooltipButtonModel model)
    {
        locText?.Set(model.LocString);
        locText?.GetComponent<Label>()?.Colour = model.Danger ? dangerColour : normalColour;
        divider?.SetActive(model.ShowDivider);
    }

    void Press()
    {
        // The model is read once, so the choice to close comes from the model whose action ran,
        // even if that action gives the view another.
        if (Model is not { } model)
            return;

        model.OnPressed?.Invoke();
        if (model.CloseSubmenuOnPress)
            this.GetComponentInParent<TooltipOpener>()?.Close().Forget();
    }
}
