namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Steps its rect to the right of any cut-out in the screen that would cover it.</summary>
public sealed class PositionAwayFromNotches : RectController
{
    public Vector2 basePosition;
    public Vector2 cutoutBorderSize;

    public override void ApplyLayout(Axis axis)
    {
        var rect = RectTransform;
        rect.AnchoredPosition = basePosition;
        var area = Rect.Centred(
            rect.TransformPoint(rect.Rect.Centre.WithZ(0)).XY,
            rect.Rect.Size + 2 * cutoutBorderSize
        );
        foreach (var cutout in Screen.Cutouts.Where(area.Overlaps))
            rect.AnchoredPosition += new Vector2(cutout.XMax + 1 - area.XMin, 0);
    }
}
