namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Keeps the two ends of the hand under two rectangles of the interface.</summary>
public sealed class PlayerHandCardsPositioner : Component
{
    public RectTransform leftPosition = null!;
    public RectTransform rightPosition = null!;

    /// <summary>The ends are put on this rectangle's plane.</summary>
    public Transform canvasRectTransform = null!;
    public Transform handStart = null!;
    public Transform handEnd = null!;
    public Camera cam = null!;

    public void UpdatePlayerHandPosition()
    {
        handStart.Position = ConvertUIPositionToWorldPosition(leftPosition);
        handEnd.Position = ConvertUIPositionToWorldPosition(rightPosition);
    }

    public Vector3 ConvertUIPositionToWorldPosition(RectTransform uiElement)
    {
        var ray = cam.ScreenPointToRay(cam.WorldToScreenPoint(uiElement.Position).XY);
        var plane = Plane.Through(canvasRectTransform.Position, canvasRectTransform.Forward);
        return ray.Hits(plane, out var distance) ? ray.GetPoint(distance) : uiElement.Position;
    }
}
