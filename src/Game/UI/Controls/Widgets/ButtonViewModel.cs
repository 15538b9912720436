/*
 * Draws a button from its model: badge, sprite, text and whether it can be pressed. The press
 * handler is wired once, when the view is created, while OnModelChanged repaints the rest for each
 * model. Selection is held by the model, and IsSelected republishes it for others to watch.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A button with a text from the server and a badge.</summary>
public sealed class ButtonModel
{
    public bool Selected { get; set; }
    public bool Interactable { get; set; } = true;
    public CallToActionModel? CallToActionModel { get; set; }
    public string? Text { get; set; }
    public Action? OnPressed { get; set; }
}

/// <summary>Shows a button that can stay selected.</summary>
public sealed class ButtonViewModel : ViewModel<ButtonModel>
{
    public Button? button;
    public CallToActionViewModel? cta;
    public bool disableCtaWhenSelected;
    public Sprite? deselectedSprite;
    public Sprite? selectedSprite;
    public ServerLocaliseText? serverLocaliseText;
    public BaseUITagHolder? uiTagHolder;

    readonly ReactiveProperty<bool> isSelected = new();

    public IObservable<bool> IsSelected => isSelected;

    protected override void OnCreated() => Forward(button, model => model.OnPressed);

    protected override void OnModelChanged(ButtonModel model)
    {
        cta?.Model = model.CallToActionModel;
        if (disableCtaWhenSelected)
            uiTagHolder?.SelfHideCtas = model.Selected;

        button?.Interactable = model.Interactable;
        // With no sprite for the current state, or a target graphic that is not an Image, the face
        // keeps the picture it has.
        if (button?.TargetGraphic is Image face && (model.Selected ? selectedSprite : deselectedSprite) is { } sprite)
            face.Sprite = sprite;
        serverLocaliseText?.SetKey(model.Text);
        // Published last, so that a subscriber who reacts at once finds the button already
        // repainted.
        isSelected.Value = model.Selected;
    }
}
