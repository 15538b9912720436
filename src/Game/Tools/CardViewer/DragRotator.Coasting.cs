/*
 * Moves the object once a drag is over and while it idles. CoastAndIdle slows the turn to a stop
 * and then hands over to AutoRotate, which waits and goes on turning the object until its token is
 * cancelled. Both write the object's angles frame by frame, so two runs at once would fight over
 * them.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.CardViewer;

public sealed partial class DragRotator
{
    const float SwingAngle = 80;

    async Task CoastAndIdle(float speed, CancellationToken token)
    {
        if (rotatingObject.Exists())
            await RotateToStop(rotatingObject, speed, token);
        rotating.Value = false;
        await AutoRotate(token);
    }

    async Task RotateToStop(Transform turned, float speed, CancellationToken token)
    {
        var start = turned.LocalEulerAngles;
        var angle = CoastingAngle(start, speed);
        var turn = Along(xAxisMapping) * angle;
        // Takes the short way back: a tilt of 350 from a start of 0 counts as -10, so it turns by
        // 10.
        var untilt = Along(yAxisMapping) * (undoXRotation ? -Wrap(start.X - startingRotation.X) : 0);
        // The time that dragDeceleration needs to stop a turn of this size: 180 degrees at 360
        // take 1 second.
        var duration = MathF.Sqrt(2 * MathF.Abs(angle) / dragDeceleration);

        // A positive duration is required because the loop divides by it.
        for (var time = Time.Delta; time <= duration && duration > 0; time += Time.Delta)
        {
            // Under constant deceleration, the share of the way still to go is the square of the share of the time.
            var left = 1 - time / duration;
            turned.LocalEulerAngles = start + turn * (1 - left * left) + untilt * (1 - left);
            await Wait.NextFrame(token);
        }
        // Frames seldom end exactly on the duration, so the final pose is set outright.
        turned.LocalEulerAngles = start + turn + untilt;
    }

    float CoastingAngle(Vector3 from, float speed)
    {
        // Stopping distance with the sign of the speed: 360 degrees a second at a deceleration of
        // 360 gives 180.
        var angle = speed * MathF.Abs(speed) / (2 * dragDeceleration);
        if (!snapToFront)
            return angle;

        // From 30 degrees with 180 to coast, this is 210, which is 150 from the front but 30 past
        // the back. The angle shrinks to 150 and the turn ends at 180. A tie goes to the back.
        var overshoot = Vector3.Dot(from - startingRotation, Along(xAxisMapping)) + angle;
        var (front, back) = (Wrap(overshoot), Wrap(overshoot - 180));
        return angle - (MathF.Abs(front) < MathF.Abs(back) ? front : back);
    }

    async Task AutoRotate(CancellationToken token)
    {
        await Wait.Seconds(autoRotateWaitTime, token);
        while (true)
        {
            if (autoRotate && rotatingObject.Exists())
                await TurnByItself(rotatingObject, token);
            await Wait.NextFrame(token);
        }
    }

    async Task TurnByItself(Transform turned, CancellationToken token)
    {
        rotating.Value = true;
        try
        {
            if (autoRotateType == RotateType.Full)
            {
                // One frame's step, repeated by AutoRotate, whereas the swings below both finish
                // before autoRotate is read again.
                turned.LocalEulerAngles += Vector3.UnitY * (autoRotateSpeed * Time.Delta);
                return;
            }

            await Swing(turned, -SwingAngle, token);
            await Swing(turned, SwingAngle, token);
        }
        finally
        {
            rotating.Value = drag is not null;
        }
    }

    Task Swing(Transform turned, float angle, CancellationToken token)
    {
        var (from, angles) = (turned.LocalRotation, turned.LocalEulerAngles);
        // The angle is absolute, so a swing ends at the same place wherever it began.
        var to = Quaternion.Euler(angles.X, angle, angles.Z);
        return EasingUtils.Ease(rotateCurve, progress => turned.LocalRotation = Maths.Lerp(from, to, progress), token);
    }
}
