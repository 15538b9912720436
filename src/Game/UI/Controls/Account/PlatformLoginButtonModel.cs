using QuillmoorGames.Velk.Game.Authentication;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The button that signs in with a platform, or links and unlinks it.</summary>
public sealed class PlatformLoginButtonModel
{
    public PlatformLoginButtonModel() { }

    /// <summary>Without visuals the button stays white, unconnected and unusable.</summary>
    public PlatformLoginButtonModel(PlatformLoginVisuals? settings, bool connected, bool interactable)
    {
        if (settings is null)
            return;

        BackgroundColour = settings.BackgroundColour;
        TextColour = settings.TextColour;
        LogoSprite = settings.LogoSprite;
        NameLocString = settings.NameLocString;
        Connected = connected;
        Interactable = interactable;
    }

    public Colour BackgroundColour { get; set; } = Colour.White;
    public Colour TextColour { get; set; } = Colour.White;
    public Sprite? LogoSprite { get; set; }
    public LocalisedString? NameLocString { get; set; }
    public bool Connected { get; set; }
    public bool Interactable { get; set; }
    public Action? OnPressed { get; set; }
}
