namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Casts a card's four corners from a light onto a plane. Each corner of the shadow fades with its distance.</summary>
public sealed class CardDetailShadow : Component
{
    static readonly int[] Triangles = [0, 2, 1, 0, 3, 2];
    static readonly Vector2[] Uvs = [new(1, 1), new(0, 1), new(0, 0), new(1, 0)];

    /// <summary>Top right, top left, bottom left, bottom right.</summary>
    public Transform[] shadowSourcePoints = [];
    public MeshRenderer shadowObject = null!;

    /// <summary>The plane passes through it, square to its forward axis.</summary>
    public Transform shadowPlaneTransform = null!;
    public Transform lightPoint = null!;
    public float maxShadowDistance = 10;

    readonly Mesh mesh = new();
    readonly Vector3[] corners = new Vector3[Uvs.Length];
    readonly Colour[] colours = new Colour[Uvs.Length];

    /// <summary>Where a point's shadow falls; the origin when it never meets the plane.</summary>
    public Vector3 GetShadowPoints(Vector3 point)
    {
        var (light, normal) = (lightPoint.Position, shadowPlaneTransform.Forward);
        var ray = (point - light).Normalised;
        var distance = Vector3.Dot(shadowPlaneTransform.Position - light, normal) / Vector3.Dot(ray, normal);
        return float.IsFinite(distance) && distance > 0 ? light + ray * distance : Vector3.Zero;
    }

    protected override void OnStart() => shadowObject.Mesh = mesh;

    protected override void OnLateUpdate()
    {
        var moved = false;
        for (var i = 0; i < corners.Length; i++)
        {
            var source = shadowSourcePoints[i].Position;
            var shadow = GetShadowPoints(source);
            var corner = shadowObject.Transform.InverseTransformPoint(shadow);
            var colour = Colour.White.WithAlpha(
                1 - Maths.Clamp01(Vector3.Distance(shadow, source) / maxShadowDistance)
            );
            moved |= corner != corners[i] || colour != colours[i];
            (corners[i], colours[i]) = (corner, colour);
        }

        if (moved)
            mesh.Set(corners, Triangles, Uvs, colours);
    }

    protected override void OnDestroyed() => mesh.Destroy();
}
