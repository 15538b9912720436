/*
 * Checks camera rigs by advancing a test engine by hand and reading the camera back. The
 * constructor adds one camera with a driver that blends over 1 second; each test then adds its own
 * rig and asserts on the position, field of view or projection the shared camera ends up with.
 */
namespace Games.Quillmoor.Engine.Tests.Rendering;

public sealed class RigTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly Camera camera = new();

    public RigTests() => engine.Add(new SceneObject("Camera", camera, new RigDriver { BlendDuration = 1 }));

    public void Dispose() => engine.Dispose();

    [Fact]
    public void TheCameraCutsToTheFirstRigAndBlendsToAHigherOne()
    {
        engine.Add(new CameraRig { FieldOfView = 20 }).Transform.Position = Vector3.Up * 10;
        var other = engine.Add(new CameraRig { FieldOfView = 40, Priority = -1 });
        engine.Step();
        Assert.Equal((10, 20), (camera.Transform.Position.Y, camera.FieldOfView));

        // Overtaking the first rig starts the 1-second blend. Halfway through, the field of view
        // is (20 + 40) / 2 = 30; another 0.6 s passes the end, so the values must then match
        // exactly.
        other.Priority = 1;
        engine.Advance(0.5);
        Assert.Equal(30, camera.FieldOfView, 0.1);
        engine.Advance(0.6);
        Assert.Equal((0, 40), (camera.Transform.Position.Y, camera.FieldOfView));
    }

    [Fact]
    public void AGroupIsFramedInItsShareOfTheScreenFromATiltedView()
    {
        Vector3[] points = [new(-8, 0, 3), new(12, 0, -2), new(0, 0, 5)];
        var group = engine.Add(new TargetGroup());
        foreach (var point in points)
        {
            var member = engine.Add(new SceneObject("Member")).Transform;
            member.Position = point;
            group.Targets.Add(new GroupTarget(member, Radius: 0));
        }

        var framing = new GroupFraming { FramingSize = 0.5f, CentreOffset = new Vector2(0.1f, 0.2f) };
        engine.Add(
            new SceneObject(
                "Rig",
                new CameraRig { TrackingTarget = group.Transform },
                new RigFollow { FollowOffset = new(0, 20, -10) },
                new RigLookAt(),
                framing
            )
        );
        engine.Step();

        // FramingSize 0.5 around the centre 0.5 + 0.1 = 0.6 gives x from 0.35 to 0.85. Width is
        // what limits the framing here, so for height only the middle is checked, at 0.5 + 0.2 =
        // 0.7.
        var seen = points.Select(camera.WorldToViewportPoint).ToList();
        Assert.Equal(0.35, seen.Min(point => point.X), 1e-3);
        Assert.Equal(0.85, seen.Max(point => point.X), 1e-3);
        Assert.Equal(0.7, (seen.Min(point => point.Y) + seen.Max(point => point.Y)) / 2, 0.01);
    }

    [Fact]
    public void AShakeDiesAwayAndLeavesTheCameraWhereItWas()
    {
        engine.Add(new SceneObject("Rig", new CameraRig(), new ImpulseListener()));
        engine.Add(new ImpulseSource()).GenerateImpulse(Vector3.Up);
        engine.Step(2);
        Assert.True(camera.Transform.Position.Y > 0.3f);

        // The shake must end at exactly zero, with no small offset left behind.
        engine.Advance(0.3);
        Assert.Equal(Vector3.Zero, camera.Transform.Position);
    }
}
