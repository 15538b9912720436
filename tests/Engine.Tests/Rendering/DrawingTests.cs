/*
 * Draws small scenes and reads pixels back to check textures, edges, sorting, cameras, materials,
 * blur and particles. The constructor sets up a screen of 100 by 100 pixels and an orthographic
 * camera; Square, AddCamera and Frosted add things to that scene. At takes a new capture on every
 * call and reads the middle pixel unless told otherwise, so a test can change something and look
 * again without stepping the engine. Most checks place differently coloured things over one
 * another and ask which colour wins.
 */
using Games.Quillmoor.Engine.Tests.UI;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Tests.Rendering;

public sealed class DrawingTests : IDisposable
{
    /// <summary>
    /// Four distinct corners reveal a flip or a swapped axis. Pixels are listed from the bottom row
    /// up: red and green below, blue and yellow above.
    /// </summary>
    static readonly Texture Quarters = Texture.FromPixels(2, 2, [Colour.Red, Colour.Green, Colour.Blue, Colour.Yellow]);

    readonly TestEngine engine = new();
    readonly Camera camera;

    /// <summary>The camera shows ten units each way about the origin, at ten pixels a unit.</summary>
    public DrawingTests()
    {
        engine.Platform.Size = new Vector2Int(100, 100);
        camera = AddCamera();
    }

    public void Dispose() => engine.Dispose();

    [Theory]
    [InlineData("image")]
    [InlineData("effect")]
    [InlineData("triangles")]
    [InlineData("solid")]
    public void ATextureStaysUprightOnEveryDrawingPath(string path)
    {
        // Hands the texture through unchanged, so the shader path must give the same picture as
        // the others.
        var effect = new ShaderEffect("uniform shader _MainTex; half4 main(float2 uv) { return _MainTex.eval(uv); }");
        var builder = new MeshBuilder().AddQuad(Vector3.Zero, Vector3.Right * 10, Vector3.Up * 10);
        // The extra quad lies 50 units to the right, out of view. It merely makes the mesh more
        // than one rectangle, and with Z at 1 no longer flat, so that it cannot be drawn as a
        // plain image.
        if (path is "triangles" or "solid")
            builder.AddQuad(new Vector3(50, 0, path == "solid" ? 1 : 0), Vector3.Right, Vector3.Up);
        Add(
            new MeshRenderer
            {
                Mesh = builder.Build(),
                SharedMaterial = new Material(path == "effect" ? effect : null) { MainTexture = Quarters },
            }
        );

        // The quad is centred on the origin and fills the view, so its corners are the screen's.
        Assert.Equal(
            [Colour.Red, Colour.Green, Colour.Blue, Colour.Yellow],
            [At(5, 5), At(95, 5), At(5, 95), At(95, 95)]
        );
    }

    /// <summary>
    /// The thin rows are 2.5 and 0.4 pixels high, where whole pixels alone could not give the right
    /// amount of colour.
    /// </summary>
    [Theory]
    [InlineData(4, 4, 30)]
    [InlineData(6, 0.25f, 0)]
    [InlineData(6, 0.04f, 20)]
    public void ASlantedOrThinShapeHasSoftEdgesAndAsMuchColourAsItsArea(float width, float height, float degrees)
    {
        // On black, a pixel's red level is the share of it that the white shape covers.
        camera.Background = Colour.Black;
        var shape = Square(Colour.White);
        shape.Mesh = Mesh.Rectangle(width, height);
        shape.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));

        var picture = ScreenCapture.Capture();
        var levels = Enumerable.Range(0, 100 * 100).Select(i => picture.GetPixel(i % 100, i / 100).R).ToList();

        // A square unit is 10 by 10 pixels, so a 4 by 4 shape should add up to 1600, within five
        // percent.
        Assert.InRange(levels.Sum() / (100 * width * height), 0.95f, 1.05f);
        Assert.Contains(levels, level => level is > 0.2f and < 0.8f);
    }

    [Fact]
    public void APictureWithRoundedCornersLacksOnlyThose()
    {
        var picture = Stage.Node(new RawImage { Texture = Quarters, CornerRadius = 20 }).Sized(100, 100);
        engine.Add(Stage.Overlay(picture));

        // The corner's circle has its centre at 20, 20 and a radius of 20. The pixel at 2, 2 is
        // about 25 away and cut off; the one at 10, 10 is about 14 away and kept.
        Assert.Equal([Colour.Black, Colour.Red, Colour.Yellow], [At(2, 2), At(10, 10), At(90, 90)]);
    }

    [Fact]
    public void ARecedingPictureKeepsItsMiddleInPlace()
    {
        (camera.Orthographic, camera.Background) = (false, Colour.Black);
        // The seam between red and blue runs through the middle of the card.
        var halves = Texture.FromPixels(
            64,
            1,
            [.. Enumerable.Range(0, 64).Select(x => x < 32 ? Colour.Red : Colour.Blue)]
        );
        var card = Square(Colour.White);
        (card.Mesh, card.Material.MainTexture) = (Mesh.Rectangle(8, 8), halves);
        // Turned about its upright axis, the card has a near half that looks wider than its far
        // half. Spreading the picture evenly over the outline would push the seam away from the
        // screen's centre.
        card.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.7f);

        Assert.Equal([Colour.Red, Colour.Blue], [At(48), At(51)]);
    }

    [Fact]
    public void TheWindowShowsEveryChangeHoweverLongThingsHaveStoodStill()
    {
        engine.Platform.Size = new Vector2Int(300, 300);
        // The fixed seed makes a failing frame come up again on the next run.
        var random = new Random(1);
        // Translucent squares let a wrong order or a stale layer show through instead of being
        // covered.
        var squares = Enumerable.Range(0, 16).Select(_ => Square(Colour.Red.WithAlpha(0.4f))).ToList();
        foreach (var square in squares.Skip(3))
            (square.Mesh, square.Transform.Position) = (
                Mesh.Quad,
                new Vector3(random.Next(-4, 4), random.Next(-4, 4), 0)
            );
        // The first three stay in the middle and become 8 units wide, so the smaller squares
        // largely overlap them.
        foreach (var backdrop in squares.Take(3))
            backdrop.Transform.LocalScale = new Vector3(2);

        var text = Add(new TextRenderer { Text = "Åg" });
        var sparks = Add(new ParticleSystem { PlayOnEnable = false });
        // Scaled to 36 units, the sheet covers the whole view, above the squares, whose order is 0
        // or 1. It is clear until one of the changes tints it.
        var sheet = Square(Colour.Clear);
        (sheet.Transform.LocalScale, sheet.SortingOrder) = (new Vector3(9), 2);
        var panel = Frosted(Colour.Blue.WithAlpha(0.5f));
        var glow = new ShaderEffect("uniform float _Red; half4 main(float2 uv) { return half4(_Red, 0, 0, 1); }");
        // Every change is handed a random square; the last five ignore it and alter something else
        // in the scene.
        Action<MeshRenderer>[] changes =
        [
            square => square.Transform.Position += new Vector3(random.Next(-1, 2), random.Next(-1, 2), 0) / 2,
            square => square.Material.Colour = Colour.Green,
            square => square.Material.MainTexture = Quarters,
            square => square.SharedMaterial = new Material(glow),
            square => square.Material.SetFloat("_Red", random.NextSingle()),
            square => square.SortingOrder = random.Next(2),
            square => square.Enabled = !square.Enabled,
            _ => text.Text = $"Åg {random.Next(100)}",
            _ => sparks.Emit(3),
            _ => sheet.Material.Colour = Colour.Black.WithAlpha(random.NextSingle() / 2),
            _ => panel.SetActive(!panel.ActiveSelf),
            _ => camera.Background = camera.Background == Colour.Blue ? Colour.Yellow : Colour.Blue,
        ];
        // The picture sits 10 pixels in from the left of a wider surface, so an ignored offset
        // would show up as a difference.
        var area = new SKRectI(10, 0, 310, 300);
        using var window = SKSurface.Create(new SKImageInfo(320, 300));
        using var fresh = SKSurface.Create(new SKImageInfo(320, 300));

        for (var frame = 0; frame < 800; frame++)
        {
            // About one frame in six changes something, which leaves still stretches of varying
            // length between changes.
            if (random.Next(6) == 0)
                changes[random.Next(changes.Length)](squares[random.Next(squares.Count)]);
            engine.Step();
            // Both surfaces receive the same frame, and the one from DrawScreen is the measure for
            // DrawWindow.
            RenderSystem.Current.DrawWindow(window, area);
            RenderSystem.Current.DrawScreen(fresh, area);
            // Four steps of 255 in a colour byte are allowed for rounding.
            Assert.True(GreatestDifference(window, fresh) <= 4, $"Frame {frame} differs.");
        }

        static int GreatestDifference(SKSurface one, SKSurface other)
        {
            using SKPixmap first = one.PeekPixels(),
                second = other.PeekPixels();
            ReadOnlySpan<byte> a = first.GetPixelSpan(),
                b = second.GetPixelSpan();
            var greatest = 0;
            // Leaps from one differing byte to the next. For 5 5 9 5 against 5 5 7 5 it starts at
            // index 2, notes 2, then adds 1 + 1 and ends. Equal pictures start at the end and give
            // 0. Both spans must have the same length.
            for (var i = a.CommonPrefixLength(b); i < a.Length; i += 1 + a[(i + 1)..].CommonPrefixLength(b[(i + 1)..]))
                greatest = Math.Max(greatest, Math.Abs(a[i] - b[i]));
            return greatest;
        }
    }

    [Fact]
    public void AFrostedPanelLiesOnAStillPictureOfWhatWasBehindIt()
    {
        camera.Background = Colour.Black;
        var wall = Square(Colour.White);
        wall.Mesh = Mesh.Rectangle(20, 20);
        // The wall is 20 wide and centred 10 to the left, so its right edge falls in the middle of
        // the screen.
        wall.Transform.Position = Vector3.Left * 10;
        var panel = Frosted(Colour.Blue.WithAlpha(0.5f));
        var source = panel.GetComponent<BlurSource>()!;
        // The half opaque blue halves the red behind it: 1 becomes 0.5 over the wall, 0.5 becomes
        // 0.25 at its blurred edge, and the far right stays 0.
        Assert.Equal((0.5f, 0.25f, 0), (Red(2), Red(50), Red(97)));

        wall.Enabled = false;
        // The wall is gone, but the panel still shows the picture taken earlier.
        Assert.Equal(0.5f, Red(2));
        engine.Platform.Size = new Vector2Int(120, 100);
        // A new screen size makes the panel take its picture again, now without the wall.
        Assert.Equal(0, Red(2));

        wall.Enabled = true;
        // Bringing the wall back does not by itself renew the picture; RetakeAll does.
        Assert.Equal(0, Red(2));
        BlurSource.RetakeAll();
        Assert.Equal(0.5f, Red(2));
        source.BlurConfig.Strength = 0;
        // The screen is 120 wide now, with its middle at 60. Without blur the edge is sharp, so 58
        // and 62 fall on either side of it.
        Assert.Equal((0.5f, 0.5f, 0), (Red(2), Red(58), Red(62)));

        // Rounding to steps of 0.05 hides small differences in the blur.
        float Red(int x) => MathF.Round(At(x, 50).R * 20) / 20;
    }

    [Fact]
    public void LayerOutranksOrderWhichOutranksDepthAndThenHierarchy()
    {
        // Union keeps the existing layers in place and puts the new one last, without doubling it
        // if it is already there.
        SortingLayers.Define([.. SortingLayers.Names.Union(["Test front"])]);
        var (first, second) = (Square(Colour.Red), Square(Colour.Green));
        // With all else equal, the later sibling lies on top.
        Assert.Equal(Colour.Green, At());

        // Back is towards the camera, so red is now the nearer one.
        first.Transform.Position = Vector3.Back;
        Assert.Equal(Colour.Red, At());

        second.SortingOrder = 1;
        Assert.Equal(Colour.Green, At());

        first.SortingLayer = "Test front";
        Assert.Equal(Colour.Red, At());
        // Given red's layer, the capture leaves red out and shows the green beneath.
        Assert.Equal(Colour.Green, ScreenCapture.Capture("Test front").GetPixel(50, 50));
    }

    [Fact]
    public void AGroupSortsAsOneThing()
    {
        var (inside, outside) = (Square(Colour.Red), Square(Colour.Green));
        // Counts inside the group alone; outside, the group's own -1 decides, so green covers red
        // despite the 100.
        inside.SortingOrder = 100;
        var group = Add(new SortingGroup { SortingOrder = -1 }).WithChildren(inside);
        Assert.Equal(Colour.Green, At());

        group.SortingOrder = outside.SortingOrder + 1;
        Assert.Equal(Colour.Red, At());
    }

    [Fact]
    public void WhatComesGoesOrChangesPlacesShowsAtOnce()
    {
        var (red, green) = (Square(Colour.Red), Square(Colour.Green));
        var group = Add(new SortingGroup()).WithChildren(red, green);
        Assert.Equal(Colour.Green, At());

        // The engine is not stepped in this test, so each change has to show in the very next
        // capture.
        red.Transform.SetAsLastSibling();
        Assert.Equal(Colour.Red, At());
        red.SceneObject.ActiveSelf = false;
        Assert.Equal(Colour.Green, At());
        group.SceneObject.ActiveSelf = false;
        Assert.Equal(Colour.Black, At());
        // Green itself was still active and hidden just by its group, so leaving the group brings
        // it back.
        green.Transform.SetParent(null);
        Assert.Equal(Colour.Green, At());
    }

    /// <summary>
    /// A half turn shows the back, which is not drawn. Mirroring reverses the winding of the
    /// triangles but not the side that faces the camera, so it must not hide the square.
    /// </summary>
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(180, 1, false)]
    [InlineData(0, -1, true)]
    public void OnlyTheFrontOfAMeshIsDrawnEvenWhenMirrored(float turn, float mirror, bool shows)
    {
        camera.Orthographic = false;
        var square = Square(Colour.Red).Transform;
        (square.LocalEulerAngles, square.LocalScale) = (new Vector3(20, turn, 0), new Vector3(mirror, 1, 1));

        Assert.Equal(shows ? Colour.Red : Colour.Black, At());
    }

    [Fact]
    public void OverlaysDrawTheirOwnLayersOverTheBaseInStackOrder()
    {
        camera.CullingMask = 1;
        // A high order counts within one camera's drawing; the overlays still go on top of it.
        Square(Colour.Red).SortingOrder = 100;
        Square(Colour.Green).SceneObject.Layer = 1;
        Square(Colour.Blue).SceneObject.Layer = 2;
        var (green, blue) = (AddCamera(mask: 1 << 1, overlay: true), AddCamera(mask: 1 << 2, overlay: true));
        // Neither overlay is in the stack yet, so just the base camera's layer shows.
        Assert.Equal(Colour.Red, At());

        camera.Stack.AddRange(blue, green);
        // Green is last in the stack, so it draws over blue, although its camera was made first.
        Assert.Equal((Colour.Green, 2), (At(), green.DrawOrder));

        green.Enabled = false;
        Assert.Equal((Colour.Blue, false), (At(), green.IsDrawing));
    }

    [Fact]
    public void OverridesAndCopiesLeaveTheSharedMaterialAlone()
    {
        var effect = new ShaderEffect(
            "uniform float _Amount; uniform half4 _Ink; half4 main(float2 uv) { return half4(_Ink.rgb * _Amount, 1); }"
        );
        var shared = new Material(effect).With("_Amount", 1).With("_Ink", Colour.Red);
        var square = Add(new MeshRenderer { Mesh = Mesh.Quad, SharedMaterial = shared });
        var block = new PropertyBlock();
        block.SetColour("_Ink", Colour.Blue);

        // The block overrides the ink for this renderer alone, and passing null gives the
        // material's own red back.
        square.SetPropertyBlock(block);
        Assert.Equal(Colour.Blue, At());
        square.SetPropertyBlock(null);
        Assert.Equal(Colour.Red, At());
        // Reading Material gives the renderer its own copy, so green does not reach the shared
        // one.
        square.Material.SetColour("_Ink", Colour.Green);
        Assert.Equal((Colour.Green, Colour.Red), (At(), shared.GetColour("_Ink")));
    }

    [Fact]
    public void ACameraDrawsIntoItsTextureOnlyWhenSomebodyLooks()
    {
        var square = Square(Colour.Red);
        var texture = camera.TargetTexture = new RenderTexture(16, 16);
        engine.Step(2);
        // Two frames have passed, and the texture is still transparent.
        Assert.Equal(0, texture.GetPixel(8, 8).A);

        camera.Render();
        Assert.Equal(Colour.Red, texture.GetPixel(8, 8));

        square.Material.Colour = Colour.Blue;
        // The screen is black because this camera now draws into its texture. The blue arrives
        // there without a second call of Render.
        Assert.Equal((Colour.Black, Colour.Blue), (At(), texture.GetPixel(8, 8)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ScreenPointsRaysAndPixelsAgree(bool orthographic)
    {
        camera.Orthographic = orthographic;
        camera.Transform.SetPositionAndRotation(new Vector3(1, 10, -4), Quaternion.Euler(70, 10, 0));
        var marker = Add(
            new MeshRenderer
            {
                Mesh = Mesh.Ground(1, 1),
                SharedMaterial = new Material { Colour = Colour.Red },
            }
        );
        var point = marker.Transform.Position = new Vector3(3, 0, 2);

        var screen = camera.WorldToScreenPoint(point);
        var ray = camera.ScreenPointToRay(screen.XY);

        // The point must lie off centre on both axes, or a flipped axis could go unnoticed.
        Assert.True(screen is { X: > 50, Y: > 50 });
        Assert.True(ray.Hits(Plane.Through(Vector3.Zero, Vector3.Up), out var distance));
        // Following the ray down to the ground must lead back to the point.
        Assert.InRange(Vector3.Distance(ray.GetPoint(distance), point), 0, 1e-3f);
        // Needs the whole screen point, whose Z carries the depth.
        Assert.InRange(Vector3.Distance(camera.ScreenToWorldPoint(screen), point), 0, 1e-3f);
        // Ties the arithmetic to the drawing: the marker is really painted at the computed pixel.
        Assert.Equal(Colour.Red, At((int)screen.X, (int)screen.Y));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void GroundThatRunsBehindTheCameraIsDrawnUpToTheHorizon(int tiles)
    {
        camera.Orthographic = false;
        camera.Transform.Position = new Vector3(0, 2, 20);
        var ground = new MeshBuilder();
        // Quads are centred on their first argument, so a tile reaches 500 units each way along Z
        // and passes under and behind the camera at 20. The second tile joins on at the right.
        for (var i = 0; i < tiles; i++)
            ground.AddQuad(Vector3.Right * 1000 * i, Vector3.Right * 1000, Vector3.Forward * 1000);
        Add(
            new MeshRenderer
            {
                Mesh = ground.Build(),
                SharedMaterial = new Material { MainTexture = Texture.White, Colour = Colour.Green },
            }
        );

        // The camera looks level, so the horizon is at row 50, counted from the bottom: 2 and 45
        // are ground, 60 is background.
        Assert.Equal([Colour.Green, Colour.Green, Colour.Black], [At(50, 2), At(50, 45), At(50, 60)]);
    }

    [Fact]
    public void ABrokenEffectIsReportedOnceAndSparesTheRestOfTheScreen()
    {
        engine.ExpectError("does not compile");
        Square(Colour.Red).SharedMaterial = new Material(new ShaderEffect("nonsense"));
        Square(Colour.Green);

        // Two captures draw the broken effect twice, yet the log below holds one entry.
        Assert.Equal([Colour.Green, Colour.Green], [At(), At()]);
        Assert.Single(engine.Log);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatIsCoveredInAGroupShowsThroughAsItFadesUnlessItFadesAsOne(bool asOne)
    {
        camera.Background = Colour.Black;
        var clipped = Stage.Node(new RectMask()).Sized(40, 40).SceneObject.WithChildren(Area(Colour.Red, 40));
        var group = Stage.Node(new CanvasGroup { Alpha = 0.5f, FadesAsOne = asOne });
        group.WithChildren(clipped, Area(Colour.Blue, 60));
        engine.Add(Stage.Overlay(group, Area(Colour.Green, 10)));

        // Red reaches 20 pixels from the middle and blue 30. At 40, 40 blue covers red; at 25, 25
        // there is blue alone.
        var (covered, plain) = (At(40, 40), At(25, 25));
        // Faded separately, red at half strength is halved again by the blue and leaves about
        // 0.25. Faded as one, blue hides red first and both pixels match.
        Assert.Equal((asOne, asOne), (covered.R == 0, covered == plain));
        Assert.Equal((0.5f, Colour.Green), (MathF.Round(plain.B, 1), At()));

        static Image Area(Colour colour, float size) => Stage.Node(new Image { Colour = colour }).Sized(size, size);
    }

    [Fact]
    public void BytesThatAreNotAWholePictureGiveNoTexture()
    {
        var png = Quarters.EncodePng();

        Assert.Equal(Colour.Blue, Texture.FromBytes(png)!.GetPixel(0, 1));
        // A PNG's closing chunk takes 12 bytes, so cutting 24 also damages what comes before it.
        Assert.Null(Texture.FromBytes(png.AsSpan(0, png.Length - 24)));
        Assert.Null(Texture.FromBytes("<html>"u8));
    }

    [Fact]
    public void ABurstLivesOutItsTimeAfterTheSystemStops()
    {
        // With no speed and a size of 4 units the particles stay over the middle pixel.
        var sparks = Add(
            new ParticleSystem
            {
                Bursts = [new(20)],
                EmissionRate = 10,
                Looping = true,
                Duration = 5,
                StartSpeed = 0,
                StartSize = 4,
            }
        );
        engine.Advance(0.55);
        // The burst gives 20, and ten a second for 0.55 seconds add 5.
        Assert.Equal(25, sparks.ParticleCount);
        Assert.Equal(Colour.White, At());

        sparks.Stop();
        engine.Advance(0.7);
        // Stopping ends emission but lets living particles finish. At 1.25 seconds the burst has
        // expired and just the latest of the steady ones remain.
        Assert.InRange(sparks.ParticleCount, 1, 4);
        engine.Advance(0.4);
        Assert.False(sparks.IsPlaying);
    }

    T Add<T>(T component)
        where T : Component => engine.Add(component);

    Camera AddCamera(int mask = Camera.AllLayers, bool overlay = false)
    {
        var added = Add(
            new Camera
            {
                Orthographic = true,
                CullingMask = mask,
                IsOverlay = overlay,
            }
        );
        // Stands ten units back, so that things at the origin lie in front of it.
        added.Transform.Position = Vector3.Back * 10;
        return added;
    }

    MeshRenderer Square(Colour colour) =>
        Add(
            new MeshRenderer
            {
                Mesh = Mesh.Rectangle(4, 4),
                SharedMaterial = new Material { Colour = colour },
            }
        );

    /// <summary>A panel over all of the screen, whose picture is taken once.</summary>
    SceneObject Frosted(Colour colour)
    {
        // Reaching 1000 beyond its rectangle, the image covers the screen even after a resize.
        var source = new BlurSource { MaxUpdateRate = 0, BlurConfig = { Strength = 200 } };
        var image = new TranslucentImage
        {
            Source = source,
            Colour = colour,
            Outset = 1000,
        };
        return engine.Add(SceneObject.CreateRect("Panel", new Canvas(), source, image));
    }

    /// <summary>
    /// Columns count from the left and rows from the bottom.
    /// </summary>
    static Colour At(int x = 50, int y = 50) => ScreenCapture.Capture().GetPixel(x, y);
}
