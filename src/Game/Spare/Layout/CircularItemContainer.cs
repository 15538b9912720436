/*
 * Places the children by their index when the object is created and when its children change, so a
 * field changed in between shows only at the next of these.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Lays its children out on a circle, in groups.</summary>
public sealed class CircularItemContainer : Component
{
    public bool reverse;
    public float startingAngle = 360;
    public int groupedSize = 1;
    public float angleBetweenItems;
    public float angleBetweenGroups;
    public float distance;
    public RotateAxis rotateAxis;
    public Vector3 upVector = Vector3.Up;
    public Vector3 rightVector = Vector3.Right;

    public enum RotateAxis
    {
        None,
        X,
        Y,
        Z,
    }

    protected override void OnCreated() => Arrange();

    protected override void OnChildrenChanged() => Arrange();

    void Arrange()
    {
        foreach (var (index, child) in Transform.Children.Index())
        {
            // The group step runs from the start of one group to the start of the next. In groups
            // of 3, child 7 is item 1 of group 2; with steps of 50 and 10 it stands 110 degrees
            // past the start.
            var (group, item) = Math.DivRem(index, Math.Max(groupedSize, 1));
            var angle = (startingAngle + angleBetweenGroups * group + angleBetweenItems * item) * (reverse ? -1 : 1);
            var (sin, cos) = MathF.SinCos(angle * Maths.DegreesToRadians);
            child.LocalPosition = (rightVector * cos + upVector * sin) * distance;
            // None comes first in the enum, so subtracting X gives the element index 0, 1 or 2.
            if (rotateAxis != RotateAxis.None)
                child.LocalEulerAngles = Vector3.Zero.WithElement(rotateAxis - RotateAxis.X, angle);
        }
    }
}
