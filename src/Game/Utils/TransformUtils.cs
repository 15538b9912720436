namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Converts between the spaces of two transforms, and scales them.</summary>
public static partial class TransformUtils
{
    public static Vector3 TransformPointTo(this Transform from, Vector3 point, Transform to) =>
        to.InverseTransformPoint(from.TransformPoint(point));

    /// <summary>Sets the local scale so that, whatever its parents' scales, the world scale is this one times the factor.</summary>
    public static void SetWorldScale(this Transform transform, Vector3 worldScale, float factor = 1)
    {
        transform.LocalScale = Vector3.One;
        transform.LocalScale = worldScale / transform.WorldScale * factor;
    }
}
