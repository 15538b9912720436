/*
 * Converts vectors and directions from one transform's local space to another's by way of world
 * space.
 */
namespace QuillmoorGames.Velk.Game.Utils;

public static partial class TransformUtils
{
    public static Vector3 TransformVectorTo(this Transform from, Vector3 vector, Transform to) =>
        to.InverseTransformVector(from.TransformVector(vector));

    public static Vector3 TransformDirectionTo(this Transform from, Vector3 direction, Transform to) =>
        to.InverseTransformDirection(from.TransformDirection(direction));
}
