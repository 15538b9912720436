namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Moves the hand's canvas nearer or farther as the camera reframes the board.</summary>
public sealed class MoveHandBackBasedOnFramingSize : Component
{
    public GroupFraming? groupFraming;

    Canvas? canvas;
    float planeDistance;

    protected override void OnEnabled()
    {
        canvas = this.GetComponent<Canvas>();
        planeDistance = canvas?.PlaneDistance ?? 0;
    }

    protected override void OnUpdate()
    {
        if (groupFraming.Exists())
            canvas?.PlaneDistance = planeDistance / groupFraming.FramingSize;
    }
}
