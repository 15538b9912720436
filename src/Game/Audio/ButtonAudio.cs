namespace QuillmoorGames.Velk.Game.Audio;

/// <summary>The press and click sounds of the control on its object.</summary>
public sealed class ButtonAudio : Component, IPointerDownHandler, IPointerClickHandler
{
    public SoundEvent? audioEventOnPress;
    public SoundEvent? audioEventOnClick;

    bool wasUsableAtPress;

    public void OnPointerDown(PointerEvent pointer)
    {
        wasUsableAtPress = this.GetComponent<Selectable>() is { IsUsable: true };
        if (wasUsableAtPress)
            audioEventOnPress?.Post(this);
    }

    // The control hears of the click first, and its action often disables it.
    public void OnPointerClick(PointerEvent pointer)
    {
        if (wasUsableAtPress)
            audioEventOnClick?.Post(this);
    }
}
