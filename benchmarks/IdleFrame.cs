/*
 * Measures what a frame costs the engine when nothing in the scene changes. Compose builds a
 * canvas list of rows and a set of world-space cards, and Run lets that scene settle under a
 * resting pointer. It then times the same number of frames again through the engine's Stepped
 * event, and lastly counts the bytes that bare ticks allocate. Nothing is drawn.
 */
namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The engine alone: the update of a frame in which nothing changes, with 2,000 active objects.</summary>
static class IdleFrame
{
    /// <summary>
    /// A row and a card each make four objects, the parent and its three children, so 250 × 4 + 250
    /// × 4 gives the 2,000 named in the report. Changing either count makes that label wrong.
    /// </summary>
    const int Rows = 250;
    const int Cards = 250;
    const int Frames = 5000;

    public static void Run(Report report)
    {
        using var engine = new TestEngine();
        engine.Application.Scenes.Load(new SceneTemplate("Idle", Compose));

        // A mouse at rest is still tested against everything under it.
        engine.MovePointer(new Vector2(270, 480));
        // These frames run before anything listens to Stepped, so first-time work such as layout
        // and compilation stays out of the samples.
        engine.Step(Frames);

        var updates = new Samples();
        engine.Stepped += updates.Add;
        engine.Step(Frames);
        report.Under("idle update of 2,000 objects, median", updates.Median, 1, "ms");
        // Calls Tick directly, so that what Step does around it is not counted. The limit of 0
        // means that a single allocation in any of the frames fails the target.
        report.AtMost(
            "allocation in that update",
            Measure.Bytes(Frames, () => engine.Application.Tick(TestEngine.FrameTime)),
            0,
            "B"
        );
    }

    static void Compose(Scene scene)
    {
        var list = SceneObject
            .CreateRect("List", new VerticalLayoutGroup())
            .WithChildren(Enumerable.Range(0, Rows).Select(Row));
        scene.Add(
            new SceneObject("Camera", new Camera(), new PhysicsRaycaster()),
            SceneObject.CreateRect("Canvas", new Canvas(), new GraphicRaycaster()).WithChildren(list)
        );
        scene.Add(Enumerable.Range(0, Cards).Select(Card));
    }

    static SceneObject Row(int index) =>
        SceneObject
            .CreateRect("Row", new Image(), new HorizontalLayoutGroup(), new Watcher())
            .WithChildren(
                SceneObject.CreateRect("Icon", new Image()),
                SceneObject.CreateRect("Name", new Label { Text = $"Row <b>{index}</b>" }),
                SceneObject.CreateRect("Button", new Image(), new Button())
            );

    static SceneObject Card(int index) =>
        new SceneObject("Card", new SortingGroup(), new BoxCollider(), new Watcher()).WithChildren(
            new SceneObject("Art", new MeshRenderer { Mesh = Mesh.Quad, SharedMaterial = new Material() }),
            new SceneObject("Name", new TextRenderer { Text = $"Card {index}" }),
            new SceneObject("Sparks", new ParticleSystem { PlayOnEnable = false })
        );

    /// <summary>Stands for a view that looks at its place every frame.</summary>
    sealed class Watcher : Component
    {
        public Vector3 Seen { get; private set; }

        protected override void OnUpdate() => Seen = Transform.Position;
    }
}
