/*
 * Developer panel for previewing the art of a chosen card level: a toggle switches it on, and a
 * slider with two buttons picks the level, kept in static properties.
 */
namespace QuillmoorGames.Velk.Game.Cards;

public sealed partial class CardDataService
{
    /// <summary>A developer's switch: every card shows the art of <see cref="ForcedCardLevel"/>.</summary>
    public static bool ForceCardLevelEnabled { get; set; }

    /// <summary>
    /// Starts at 0, and is brought to at least 1 when the panel is drawn with the switch on.
    /// </summary>
    public static int ForcedCardLevel { get; set; }

    [CheatGUI("Card Visuals")]
    static void CardLevelVisualsCheatGUI()
    {
        const int highestOnSlider = 6;
        const int highest = 7;
        const float buttonWidth = 20;

        ForceCardLevelEnabled = Gui.Toggle(ForceCardLevelEnabled, "Enable Forced Card Level");
        if (!ForceCardLevelEnabled)
            return;

        using var row = Gui.Row();
        var level = ForcedCardLevel;
        Gui.Label($"Level: {level}");
        if (Gui.Button("-", buttonWidth))
            level--;

        // The slider ends at 6; the plus button is handled after it, so a press at 6 gives 7.
        level = (int)MathF.Round(Gui.Slider(level, 1, highestOnSlider));
        if (Gui.Button("+", buttonWidth))
            level++;

        ForcedCardLevel = Math.Clamp(level, 1, highest);
    }
}
