namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Turns a marker's decoration steadily, from a random angle so that markers are out of step.</summary>
public sealed class LocationSpinner : Component
{
    public int randomRotationalOffsetZMaximum;
    public Vector3 rotateDegreesPerSecond;

    protected override void OnCreated() =>
        Transform.LocalEulerAngles = new(0, 0, Random.Shared.Next(randomRotationalOffsetZMaximum));

    protected override void OnUpdate() =>
        Transform.LocalRotation = Quaternion.Normalize(
            Transform.LocalRotation * Quaternion.Euler(rotateDegreesPerSecond * Time.Delta)
        );
}
