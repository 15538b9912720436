/*
 * Builds what is shown while a rival is awaited: a panel with a spinner, and a strip that counts
 * down a rival's absence. Both start hidden and are handed to one AwaitedRivalNotice, which sits
 * on the layer that holds them.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

public static partial class MatchHud
{
    /// <summary>Lies where the board will be, or where the phases are for a rival who has gone again.</summary>
    public static SceneObject AwaitedRival()
    {
        var notice = Panel(
                Title(Strings.HudAwaitedRival).Centred(),
                Paragraph(Strings.HudAwaitedRivalOutcome),
                Spinner().AlignSelf(Anchor.Centre)
            )
            .Width(Sizes.ContentWidth)
            .At(Anchor.Centre)
            .Hidden();
        var text = Figure(size: TypeSize.Body);
        // Writes into the label that the strip shows, so the strip has to be built around this
        // same text.
        var countdown = new TimeRemainingViewModel { timeText = text.Localised(), timeString = Strings.HudRivalAway };
        var strip = Row(text)
            .Align(Anchor.Centre)
            .On(Shapes.Pill, Palette.Slate)
            .UnderRival(text)
            .With(countdown)
            .Ghost()
            .Hidden();
        return Layer(Layers.Drawer, notice, Portrait(strip))
            .With(new AwaitedRivalNotice { notice = notice, returnCountdown = countdown })
            .SceneObject;
    }
}
