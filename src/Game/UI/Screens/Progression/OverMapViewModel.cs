namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A screen that leaves an area free for the map to show through.</summary>
public abstract class OverMapViewModel<TModel> : ViewModel<TModel>
    where TModel : class
{
    public RectTransform? cameraViewArea;

    /// <summary>The free area on the screen, in whole pixels.</summary>
    public Rect GetCameraRect(Camera? camera)
    {
        var area = cameraViewArea ?? RectTransform;
        var (a, b) = (OnScreen(area.Rect.Min), OnScreen(area.Rect.Max));
        return new(Vector2.Min(a, b), Vector2.Abs(b - a));

        Vector2 OnScreen(Vector2 corner)
        {
            var point = area.TransformPoint(new(corner, 0));
            return Vector2.Round((camera?.WorldToScreenPoint(point) ?? point).AsVector2());
        }
    }
}
