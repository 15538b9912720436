/*
 * Holds the shared colours as fixed values, and derives others from them. Of picks the colour of a
 * card's rarity, while Lighter and Darker blend a colour towards white or Deep, so that painters
 * can shade a base colour without naming a new one.
 */
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The colours of the city at night. Screens take theirs from here and hold none of their own.</summary>
public static class Palette
{
    public static readonly Colour Ground = Colour.Hex("#0B1020");
    /// <summary>
    /// Also the end point of Darker, so a change here shifts the shades derived through it.
    /// </summary>
    public static readonly Colour Deep = Colour.Hex("#060913");
    public static readonly Colour Panel = Colour.Hex("#161E36");
    public static readonly Colour Raised = Colour.Hex("#212C4D");
    public static readonly Colour Slate = Colour.Hex("#35446F");
    public static readonly Colour Scrim = Colour.Hex("#04060EBD");
    public static readonly Colour Frost = Colour.Hex("#0A10258A");

    public static readonly Colour Brass = Colour.Hex("#C9A25A");
    public static readonly Colour BrassLight = Colour.Hex("#F2D795");
    public static readonly Colour BrassDark = Colour.Hex("#8A6A32");
    public static readonly Colour BrassHot = Colour.Hex("#FFE38C");
    /// <summary>
    /// Lights the windows and the glints on the water in Skyline, as well as parts of the palace,
    /// so it sets the warmth of the whole night.
    /// </summary>
    public static readonly Colour Lamp = Colour.Hex("#FFC873");

    public static readonly Colour Text = Colour.Hex("#F3EBD9");
    public static readonly Colour Muted = Colour.Hex("#9AA3BD");
    public static readonly Colour Faint = Colour.Hex("#5E6888");

    /// <summary>Lettering on brass.</summary>
    public static readonly Colour Ink = Colour.Hex("#24190A");

    /// <summary>A price that the player cannot pay, as lettering on dark controls and on brass.</summary>
    public static readonly Colour Warning = Colour.Hex("#FF8A80");
    public static readonly Colour WarningInk = Colour.Hex("#7A0812");

    public static readonly Colour Blood = Colour.Hex("#D2384A");
    public static readonly Colour Good = Colour.Hex("#63CF8A");
    public static readonly Colour Bad = Colour.Hex("#FF6B6B");
    /// <summary>
    /// Has the same value as Rare but is separate from it, so changing one leaves the other alone.
    /// </summary>
    public static readonly Colour Player = Colour.Hex("#4DA8FF");
    public static readonly Colour Opponent = Colour.Hex("#FF5C5C");
    public static readonly Colour Experience = Colour.Hex("#6FD3F2");

    public static readonly Colour Common = Colour.Hex("#B4BDD1");
    public static readonly Colour Rare = Colour.Hex("#4DA8FF");
    public static readonly Colour Epic = Colour.Hex("#C07BF0");
    public static readonly Colour Legendary = Colour.Hex("#FFB63D");

    /// <summary>
    /// From here to Tide are the colours that Palace hangs out as the clans' banners.
    /// </summary>
    public static readonly Colour Ember = Colour.Hex("#E8692E");
    public static readonly Colour Gilt = Colour.Hex("#E3B94E");
    public static readonly Colour Thorn = Colour.Hex("#5FAE63");
    public static readonly Colour Ash = Colour.Hex("#A9B4C2");
    public static readonly Colour Veil = Colour.Hex("#B072D9");
    public static readonly Colour Tide = Colour.Hex("#37B3B8");

    /// <summary>
    /// A rarity without an arm of its own, including one added later, gets the colour of Common and
    /// raises no error.
    /// </summary>
    public static Colour Of(CardRarity rarity) =>
        rarity switch
        {
            CardRarity.Rare => Rare,
            CardRarity.Epic => Epic,
            CardRarity.Legendary => Legendary,
            _ => Common,
        };

    /// <summary>
    /// An amount of 0 leaves the colour as it is and 1 gives white. The white takes on the colour's
    /// own alpha first, so a half-clear colour stays half clear instead of turning more solid.
    /// </summary>
    public static Colour Lighter(this Colour colour, float amount) =>
        Colour.Lerp(colour, Colour.White.WithAlpha(colour.A), amount);

    /// <summary>Darkens towards the night rather than towards black.</summary>
    public static Colour Darker(this Colour colour, float amount) =>
        Colour.Lerp(colour, Deep.WithAlpha(colour.A), amount);
}
