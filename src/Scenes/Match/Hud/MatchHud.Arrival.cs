using QuillmoorGames.Velk.Game.Match.Controls;

namespace QuillmoorGames.Velk.Scenes;

public static partial class MatchHud
{
    /// <summary>Lies where the board will be.</summary>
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
        return Layer(Layers.Drawer, notice).With(new AwaitedRivalNotice { notice = notice }).SceneObject;
    }
}
