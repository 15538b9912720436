/*
 * Reads the gyroscope every frame and publishes its rate while at least one sensor is registered
 * and no pause is held. Sensors and pauses change just the set and the counter, which Sample
 * consults on the next frame.
 */
namespace QuillmoorGames.Velk.Game.Gyro;

/// <inheritdoc cref="IGyroRotationService"/>
public sealed class GyroRotationService : IGyroRotationService, IDisposable
{
    readonly ReactiveProperty<Vector3> rotationRateUnbiased = new();
    readonly ReactiveProperty<int> disabledCount = new();
    readonly HashSet<GyroRotationSensor> sensors = [];
    readonly IDisposable sampling;

    public GyroRotationService() => sampling = Streams.EveryFrame().Subscribe(_ => Sample());

    public bool IsOn { get; private set; }

    public IObservable<Vector3> RotationRateUnbiased => rotationRateUnbiased;

    public IObservable<bool> GyroPaused => disabledCount.Select(count => count > 0);

    public void RegisterListener(GyroRotationSensor sensor) => sensors.Add(sensor);

    public void UnregisterListener(GyroRotationSensor sensor) => sensors.Remove(sensor);

    /// <summary>
    /// Two holders bring the count to 2, and both must dispose before sampling resumes. Disposing
    /// one handle twice lowers the count once.
    /// </summary>
    public IDisposable DisableGyro()
    {
        disabledCount.Value++;
        return Disposable.Create(() => disabledCount.Value--);
    }

    public void Dispose() => sampling.Dispose();

    void Sample()
    {
        if (sensors.Count == 0 || Application.Current.Platform.Gyroscope is not { } rate)
        {
            IsOn = false;
        }
        else if (disabledCount.Value == 0)
        {
            IsOn = true;
            rotationRateUnbiased.Value = rate;
        }
    }
}
