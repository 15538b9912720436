/*
 * Checks rotations, parenting and anchored rectangles on transforms alone, with no engine running.
 * Near compares vectors within a small distance, because the results come from rounded
 * trigonometry.
 */
namespace Games.Quillmoor.Engine.Tests.Core;

public class TransformTests
{
    /// <summary>
    /// Positive X tips forward down and Y turns it to the right. At 30, 90, 45 that gives cos 30 =
    /// 0.866 along X and -sin 30 = -0.5 along Y; the roll of 45 does not show.
    /// </summary>
    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(90, 0, 0, 0, -1, 0)]
    [InlineData(30, 90, 45, 0.866f, -0.5f, 0)]
    [InlineData(350, 180, 200, 0, 0.1736f, -0.9848f)]
    public void EulerAnglesTurnForwardTheLeftHandedWayAndReadBack(
        float x,
        float y,
        float z,
        float fx,
        float fy,
        float fz
    )
    {
        var turn = Quaternion.Euler(x, y, z);

        Near(new(fx, fy, fz), turn * Vector3.Forward);
        Near(new(x, y, z), turn.EulerAngles);
        // Rebuilding the turn from both directions also covers the roll.
        Assert.Equal(0, Quaternion.Angle(turn, Quaternion.LookRotation(turn * Vector3.Forward, turn * Vector3.Up)));
    }

    [Fact]
    public void ChangingParentCanKeepTheWorldPose()
    {
        var parent = new SceneObject("parent").Transform;
        (parent.Position, parent.EulerAngles, parent.LocalScale) = (new(1, 2, 3), new(90, 0, 0), new(2));
        var child = new SceneObject("child").Transform;
        child.Position = new(5, 0, 0);

        // The parent is turned and twice as large, so the child's local values must make up for
        // both to leave its world pose unchanged.
        child.SetParent(parent);
        Near(new(5, 0, 0), child.Position);
        Near(Vector3.One, child.WorldScale);
        Near(Vector3.Forward, child.Forward);

        parent.Position += Vector3.Up;
        Near(new(5, 1, 0), child.Position);
    }

    [Fact]
    public void ARectangleFollowsItsParentByItsAnchors()
    {
        var bar = SceneObject.CreateRect("bar").RectTransform;
        (bar.AnchorMin, bar.AnchorMax) = (new(0, 1), new(1, 1));
        // Pinned to the top edge, the bar is inset 10 at both sides and reaches 50 down.
        bar.SetOffsets(new(10, -50), new(-10, 0));
        var page = SceneObject.CreateRect("page").WithChildren(bar).RectTransform;
        // The page starts 100 high, so its top is at 50 and the bar's middle 25 below.
        Near(new(0, 25, 0), bar.Position);

        page.SizeDelta = new(400, 800);

        // The width is 400 - 10 - 10, and the middle lies at 400 - 25 = 375.
        Assert.Equal(new Vector2(380, 50), bar.Rect.Size);
        Near(new(0, 375, 0), bar.Position);
    }

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.03f, $"{actual} is not {expected}");
}
