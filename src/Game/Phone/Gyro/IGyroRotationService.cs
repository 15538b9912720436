namespace QuillmoorGames.Velk.Game.Gyro;

/// <summary>Owns the gyroscope, and keeps it on only while a sensor listens.</summary>
public interface IGyroRotationService
{
    /// <summary>Whether the device has a gyroscope and it is switched on.</summary>
    bool IsOn { get; }

    /// <summary>In radians per second.</summary>
    IObservable<Vector3> RotationRateUnbiased { get; }

    IObservable<bool> GyroPaused { get; }

    void RegisterListener(GyroRotationSensor sensor);

    void UnregisterListener(GyroRotationSensor sensor);

    /// <summary>Pauses the gyroscope until the result is disposed. Pauses nest.</summary>
    IDisposable DisableGyro();
}
