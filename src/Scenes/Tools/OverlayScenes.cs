/*
 * Builds two small overlays, one for downloads in the top right corner and one for performance in
 * the top left, so both can be open at once. Each makes its view component first, fills the view's
 * fields while laying out a note, and puts the view on the finished canvas.
 */
using QuillmoorGames.Velk.Game.Debug;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>What a developer can lay over the running game. None of it takes the pointer.</summary>
public static class OverlayScenes
{
    /// <summary>
    /// Note takes Space.Small off this twice, so the panel itself is narrower.
    /// </summary>
    const float Width = 540;

    public static SceneTemplate Downloads { get; } =
        new(AssetDownloadOverlay.SceneName, scene => scene.Add(DownloadPanel()));

    public static SceneTemplate Performance { get; } =
        new(PerformanceOverlay.SceneName, scene => scene.Add(PerformancePanel()));

    /// <summary>
    /// The view has to exist before the layout, because its text, fill and container are assigned
    /// as they are placed.
    /// </summary>
    static Canvas DownloadPanel()
    {
        var view = new AssetDownloadOverlayController();
        view.container = Note(
            Anchor.TopRight,
            view.text = Figures().OneLine().Shrinking(),
            Bar(view.fill = BarFill().RectTransform)
        );
        return OverTheGame(view.container).With(view);
    }

    static Canvas PerformancePanel()
    {
        var view = new PerformanceReadout { text = Figures() };
        return OverTheGame(Note(Anchor.TopLeft, view.text)).With(view);
    }

    static Label Figures() => Caption().Plain().Tint(Palette.Text);

    /// <summary>
    /// The width is fixed and only the height follows the rows, so changing figures do not make the
    /// panel jump sideways.
    /// </summary>
    static SceneObject Note(Anchor corner, params IEnumerable<ISceneNode> rows) =>
        Column(rows)
            .Pad(Space.Medium)
            .Spaced(Space.Small)
            .On(Shapes.Rounded, Palette.Deep.WithAlpha(0.85f))
            .Width(Width - 2 * Space.Small)
            .At(corner, Space.Small, Space.Small)
            .FitContent(Axis.Vertical);

    static Canvas OverTheGame(SceneObject note) => Layer(Layers.Alert, note).OverEverything().Ghost();
}
