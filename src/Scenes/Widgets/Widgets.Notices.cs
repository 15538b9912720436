/*
 * Builds short messages that wait hidden, and ties one to copy buttons: each click shows the same
 * notice, which holds for a delay of 2 and then fades over 0.4.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Frontend;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Widgets
{
    /// <summary>A line that stays a moment, and then fades.</summary>
    public static TweenCanvasAlpha Notice(Sprite icon, Words words) =>
        Row(Icon(icon).Tint(Palette.Brass), Body(words).Grow())
            .Pad(Space.Large)
            .On(Surfaces.Frame)
            .Width(888)
            .At(Anchor.Bottom, y: 300)
            .Ghost()
            .Hidden()
            .As(
                new TweenCanvasAlpha
                {
                    Start = 1,
                    End = 0,
                    curve = new(0.4f) { Delay = 2 },
                }
            );

    /// <summary>Appears when one of these buttons has copied something.</summary>
    public static TweenCanvasAlpha CopiedNotice(params IEnumerable<Button?> buttons)
    {
        var (notice, notices) = (Notice(Icons.Tick, Strings.Copied), new Notices());
        // The buttons must exist by now, since a null one is skipped and gets no subscription
        // later.
        foreach (var button in buttons)
            button?.Clicked.Subscribe(_ => notices.Show(notice));
        // The caller has to place the notice in its scene.
        return notice;
    }
}
