using BenchmarkDotNet.Attributes;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>A frame in which nothing changes, with 2,000 active objects. It should take under 1 ms and allocate nothing.</summary>
[MemoryDiagnoser]
public class IdleFrame
{
    const int Rows = 250;
    const int Cards = 250;

    DirectoryInfo folder = null!;
    Application application = null!;

    [GlobalSetup]
    public void Start()
    {
        folder = Directory.CreateTempSubdirectory("velk");
        var platform = new HeadlessPlatform(folder.FullName);
        application = new Application(platform, []);
        application.Scenes.Load(new SceneTemplate("Idle", Compose));

        // A mouse at rest is still tested against everything under it.
        platform.Enqueue(new InputEvent(InputEventKind.PointerMove) { Position = new Vector2(270, 480) });
        Update();
    }

    [Benchmark]
    public void Update() => application.Tick(1 / 60f);

    [GlobalCleanup]
    public void Stop()
    {
        application.Dispose();
        folder.Delete(recursive: true);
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
