/*
 * Builds a row of randomly sized and tinted bokehs at start, then each update repositions them
 * along the line from the flare object through the view's centre and writes Brightness to the
 * materials. The materials list gathers those of the flare, the glow and the bokehs, so one loop
 * updates them and another destroys them at the end.
 */
namespace QuillmoorGames.Velk.Game.Rendering;

/// <summary>Fakes a lens flare with a row of bokehs, from a bright object through the middle of the view and as far again.</summary>
public sealed class SimpleLensFlare : Component
{
    const string BrightnessInput = "_Brightness";
    const string ColourInput = "_BaseColour";

    public float maxSize = 10;
    public float minSize = 1;
    public int bokehAmount;
    public Mesh? bokehMesh;
    public Material? bokehMat;
    public Camera? mainCam;
    public SceneObject? glowObject;
    public SceneObject? flareObject;

    readonly List<Transform> bokehs = [];
    readonly List<Material> materials = [];
    Camera? camera;
    Vector3 centrePoint;

    public float Brightness { get; set; }

    protected override void OnStart()
    {
        camera = mainCam.OrNull() ?? Camera.Main ?? Camera.All.FirstOrDefault();
        materials.AddRange(
            new[] { flareObject, glowObject }
                .Select(owner => owner?.GetComponent<MeshRenderer>()?.Material)
                .OfType<Material>()
        );
        if (flareObject is null || bokehMat is null)
            return;

        for (var i = 0; i < bokehAmount; i++)
            bokehs.Add(CreateBokeh(i, flareObject, bokehMat));
        PlaceBokehs();
    }

    protected override void OnUpdate()
    {
        PlaceBokehs();
        foreach (var material in materials)
            material.SetFloat(BrightnessInput, Brightness);
    }

    protected override void OnDestroyed()
    {
        foreach (var material in materials)
            material.Destroy();
        materials.Clear();
    }

    Transform CreateBokeh(int index, SceneObject flare, Material original)
    {
        var colour = new Colour(Between(0.1f, 0.25f), Between(0.1f, 0.25f), Between(0.1f, 0.5f), Between(0.1f, 1));
        // Each bokeh gets its own material copy because its colour differs, and it starts dark
        // until OnUpdate writes the brightness.
        var material = new Material(original).With(BrightnessInput, 0).With(ColourInput, colour);
        materials.Add(material);

        var bokeh = new SceneObject($"bokeh{index}", new MeshRenderer { Mesh = bokehMesh, SharedMaterial = material })
        {
            Layer = flare.Layer,
        };
        bokeh.Transform.LocalScale = new Vector3(Between(minSize, maxSize));
        flare.WithChildren(bokeh);
        return bokeh.Transform;

        static float Between(float least, float most) => new FloatRange(least, most).Pick(Random.Shared);
    }

    void PlaceBokehs()
    {
        if (!flareObject.Exists())
            return;

        var flare = flareObject.Transform.Position;
        // The centre is taken at the flare's distance from the camera. Without a camera, the last
        // centrePoint stays in use.
        if (camera.Exists())
            centrePoint = camera.ViewportToWorldPoint(
                Vector2.Half.WithZ(Vector3.Distance(camera.Transform.Position, flare))
            );

        // Mirrors the flare through the centre: with the flare at -2 and the centre at 0 the far
        // point is 2, and five bokehs sit at -2, -1, 0, 1 and 2. The Max avoids dividing zero by
        // zero for a single bokeh, which stays on the flare.
        var farPoint = 2 * centrePoint - flare;
        for (var i = 0; i < bokehs.Count; i++)
            bokehs[i].Position = Vector3.Lerp(flare, farPoint, (float)i / Math.Max(1, bokehs.Count - 1));
    }
}
