using System.Globalization;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Gyro;

/// <summary>Turns the device's movement into a limited tilt for the art below it, which drifts back to rest.</summary>
public sealed class GyroRotationSensor : Component
{
    /// <summary>The share of the device's turning that becomes tilt.</summary>
    static float rotMultiplier = 0.3f;

    public Vector3 maxRotation = new(30);

    /// <summary>In degrees a second; any slower counts as still.</summary>
    public float idleThreshold = 0.1f;
    public float decayTime = 3;
    public bool invert = true;

    /// <summary>The tilt shown without a gyroscope.</summary>
    public Vector3 debugGyroRotation;

    readonly ReactiveProperty<Vector3> gyroRotation = new();
    readonly SerialDisposable updates = new();

    [Inject]
    IGyroRotationService gyroRotationService = null!;

    Vector3 currentRotation;
    Vector3 resetVelocity;

    /// <summary>The tilt, in degrees about each axis.</summary>
    public IObservable<Vector3> Value => gyroRotation;

    protected override void OnEnabled()
    {
        gyroRotationService.RegisterListener(this);

        // A pause counts as holding still; otherwise the last rate would go on turning the art.
        updates.Disposable = Streams
            .EveryFrame()
            .CombineLatest(
                gyroRotationService.RotationRateUnbiased,
                gyroRotationService.GyroPaused,
                (_, rate, paused) => paused ? Vector3.Zero : rate
            )
            .Subscribe(Integrate);
    }

    protected override void OnDisabled()
    {
        updates.Disposable = null;
        gyroRotationService.UnregisterListener(this);
    }

    [CheatGUI("Gyro")]
    static void CheatGUI(IGyroRotationService service)
    {
        using (Gui.Row())
        {
            Gui.Label("Shader Multiplier");
            if (
                float.TryParse(
                    Gui.TextField(rotMultiplier.ToString(CultureInfo.InvariantCulture)),
                    CultureInfo.InvariantCulture,
                    out var typed
                )
            )
                rotMultiplier = typed;
        }

        if (service.IsOn)
            Gui.Label($"Rotation Rate: {service.RotationRateUnbiased.Current()}");
    }

    void Integrate(Vector3 radiansPerSecond)
    {
        if (!gyroRotationService.IsOn)
        {
            gyroRotation.Value = AdjustRotation(debugGyroRotation);
            return;
        }

        var speed = Vector3.RadiansToDegrees(invert ? -radiansPerSecond : radiansPerSecond);
        if (speed.LengthSquared() > idleThreshold * idleThreshold)
        {
            currentRotation += speed * Time.Delta * rotMultiplier;
            resetVelocity = Vector3.Zero;
        }
        else
        {
            currentRotation = VectorUtils.SmoothDampEuler(currentRotation, Vector3.Zero, ref resetVelocity, decayTime);
        }
        gyroRotation.Value = AdjustRotation(currentRotation);
    }

    Vector3 AdjustRotation(Vector3 angles)
    {
        var wrapped = VectorUtils.ConvertToDeltaEulerAngles(angles);
        return new(Limit(wrapped.X, maxRotation.X), Limit(wrapped.Y, maxRotation.Y), Limit(wrapped.Z, maxRotation.Z));

        static float Limit(float angle, float most) =>
            most <= 0 ? 0 : most * Curves.Quadratic.EaseOut(Maths.Clamp01(MathF.Abs(angle) / most)) * MathF.Sign(angle);
    }
}
