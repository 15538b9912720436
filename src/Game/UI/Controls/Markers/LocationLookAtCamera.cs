namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Whether a pin turns to the camera's place, or takes its direction.</summary>
public enum BillboardType
{
    LookAtCamera,
    CameraForward,
}

/// <summary>Keeps a pin facing the camera.</summary>
public sealed class LocationLookAtCamera : Component
{
    public Camera? viewCamera;
    public BillboardType billboardType;

    protected override void OnLateUpdate()
    {
        if (!viewCamera.Exists())
            return;

        var rotation = billboardType switch
        {
            BillboardType.CameraForward => viewCamera.Transform.Rotation,
            BillboardType.LookAtCamera => Quaternion.LookRotation(
                viewCamera.Transform.Position - Transform.Position,
                Vector3.Up
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(billboardType)),
        };
        if (Transform.Rotation != rotation)
            Transform.Rotation = rotation;
    }
}
