using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Shows a control's hover, press and disabled states, and ticks when it is pressed.</summary>
/// <param name="control">The control on the same object.</param>
/// <param name="veil">Darkens a pressed control, and a disabled one that has no content to fade.</param>
/// <param name="light">
/// Lightens the control under the pointer, and darkens a disabled one: the veil, or what lies beneath lettering that is to stay
/// readable.
/// </param>
/// <param name="content">Fades while the control is disabled.</param>
/// <param name="edge">Shows under the pointer in place of the light.</param>
sealed class ControlLook(Selectable control, Image veil, Image light, CanvasGroup? content = null, Image? edge = null)
    : Component
{
    /// <summary>Light is added, so that every face keeps its hue. Laid over a blue one, it would turn that grey.</summary>
    static readonly Material Additive = new() { Blend = BlendMode.Additive };

    /// <summary>Such a button is never interactable itself, and its visual dims it when it really is switched off.</summary>
    bool IsHeldToConfirm => this.GetComponent<ButtonVisual>() is { UseHoldTap: true };

    protected override void OnCreated() => control.State.Subscribe(Show).AddTo(this);

    void Show(ControlState state)
    {
        content?.Alpha = state == ControlState.Disabled ? 0.4f : 1;
        edge?.SetActive(state == ControlState.Hovered);
        var (above, beneath) = state switch
        {
            ControlState.Pressed => (Palette.Deep.WithAlpha(0.15f), Colour.Clear),
            ControlState.Hovered when edge is null => (Colour.Clear, Palette.Faint.WithAlpha(0.2f)),
            ControlState.Disabled when content is null && !IsHeldToConfirm => (
                Palette.Panel.WithAlpha(0.3f),
                Palette.Panel.WithAlpha(0.4f)
            ),
            _ => (Colour.Clear, Colour.Clear),
        };
        light.Material = state == ControlState.Hovered ? Additive : null;
        veil.Colour = above;
        if (light != veil || beneath.A > above.A)
            light.Colour = beneath;

        if (state == ControlState.Pressed)
            Sounds.Press.Post(this);
    }
}
