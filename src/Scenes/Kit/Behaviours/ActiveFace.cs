using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>A second face that fades in under a control's content, with the lettering turning to suit it.</summary>
sealed class ActiveFace(Image face, Graphic[] lettering)
{
    readonly FontStyle?[] styles = [.. lettering.Select(graphic => (graphic as Label)?.Style)];
    Colour ink = Palette.Ink;

    /// <summary>What it turns to while it is held: as bright as its lettering is dark.</summary>
    public Colour Heat => IsBrass ? Palette.BrassHot.WithAlpha(0.85f) : Palette.BrassDark;

    bool IsBrass => ink == Palette.Ink;

    public void Become(Sprite surface, Colour letteringColour, Colour? tint = null) =>
        (face.Sprite, face.Colour, ink) = (surface, tint ?? Colour.White, letteringColour);

    public void Show(float amount)
    {
        face.Alpha = amount;
        foreach (var (graphic, style) in lettering.Zip(styles))
        {
            graphic.Colour = Colour.Lerp(Palette.Text, ink, amount);
            (graphic as Label)?.Style = amount > 0.5f && IsBrass ? Lettering.OnBrass : style;
        }
    }
}

/// <summary>Shows the state and the fill that a button visual keeps in its material.</summary>
sealed class VisualFace(ButtonVisual visual, ActiveFace active, Image? fill) : Component
{
    readonly AudioToggle filling = new() { startAudio = Sounds.Hold, stopAudio = Sounds.LetGo };
    float shownAmount = -1;

    public void Become(Sprite surface, Colour letteringColour, Colour? tint = null)
    {
        active.Become(surface, letteringColour, tint);
        shownAmount = -1;
    }

    protected override void OnEnabled() => OnLateUpdate();

    protected override void OnDisabled() => filling.Toggle(this, false);

    protected override void OnLateUpdate()
    {
        filling.Toggle(this, visual is { UseHoldTap: true, IsHolding: true });
        fill?.Colour = visual.UseHoldTap ? active.Heat : Palette.Player.WithAlpha(0.5f);
        fill?.FillAmount = visual.Material?.GetFloat(ButtonVisualBase.FillInput) ?? 0;
        var amount = visual.Material?.GetFloat(ButtonVisualBase.IsActiveInput) ?? 0;
        if (amount != shownAmount)
            active.Show(shownAmount = amount);
    }
}
