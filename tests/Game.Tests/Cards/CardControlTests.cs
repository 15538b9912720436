/*
 * Tests card controls by the state they end in: trait diagrams, dragging and clicking, the card
 * viewer, render slots and shadows. The diagram test works on plain models. The others add a
 * component to a test engine, run frames or seconds so that it can start and move, and then read
 * transforms, pixels or mesh vertices. An action is followed by enough engine time to finish
 * before anything is asserted.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.CardViewer;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

public sealed class CardControlTests
{
    /// <summary>
    /// "FF" lies two cells ahead, at (0, 2), and gets a long outward arrow. "B" lies one behind, at
    /// (0, -1), and its arrow points inwards only if "Self" is listed too. The centre cell counts
    /// as the card itself in both cases.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AContributingCellPointsInwardsOnlyWhenTheDiagramListsTheCard(bool listsSelf)
    {
        var trait = new TraitDiagram
        {
            Positions = [new() { Position = "FF", IsAffected = true }, new() { Position = "B", IsContributing = true }],
        };
        if (listsSelf)
            trait.Positions.Add(new() { Position = "Self" });

        var diagram = new DiagramModel(trait);

        Assert.True(diagram.Positions[default].IsSelf);
        Assert.Equal(new(IsOutward: true, IsLong: true), diagram.Arrows[new(0, 2)]);
        Assert.Equal(new(IsInward: listsSelf), diagram.Arrows[new(0, -1)]);
    }

    /// <summary>
    /// Rest means a yaw of 0 or 180 degrees, whichever is nearer: 60 goes back to 0, while 100 and
    /// -100 go on to the far side. The pitch of 20 has to vanish as well, since it alone would keep
    /// Forward.Z near 0.94, outside the tolerance.
    /// </summary>
    [Theory]
    [InlineData(60, 1)]
    [InlineData(100, -1)]
    [InlineData(-100, -1)]
    public void AReleasedCardComesToRestOnItsNearerSide(float angle, float facing)
    {
        using var engine = new TestEngine();
        var card = engine.Add(new SceneObject("Card")).Transform;
        var rotator = card.SceneObject.Add(new DragRotator { rotatingObject = card, autoRotate = false });
        engine.Step(2);
        card.LocalEulerAngles = new(20, angle, 0);

        rotator.OnEndDrag(new());
        engine.Advance(1);

        Assert.Equal(facing, card.Forward.Z, 0.001f);
    }

    /// <summary>
    /// A normal along the locked axis leaves no direction to turn towards, yet the move must still
    /// end exactly on the point that was hit.
    /// </summary>
    [Fact]
    public void AClickOnASurfaceSquareToTheLockedAxisMovesToThatPoint()
    {
        using var engine = new TestEngine();
        var card = engine.Add(new SceneObject("Card")).Transform;
        var rotator = card.SceneObject.Add(new DragRotator { rotatingObject = card, moveToClick = true });

        rotator.OnPointerClick(
            new()
            {
                Hit = new(null, null) { WorldPosition = new(1, 2, 3), WorldNormal = Vector3.Back },
            }
        );
        engine.Advance(1);

        Assert.Equal(new(1, 2, 3), card.Position);
    }

    /// <summary>
    /// The viewer starts on C, the last child. The steps 1, 1, -1 and 0 then give A, B, A and A, so
    /// going forwards from C wraps round to the start and a step of 0 keeps the card.
    /// </summary>
    [Fact]
    public void TheViewerStepsBothWaysRoundItsRow()
    {
        using var engine = new TestEngine();
        var viewer = new CardViewer.CardViewer
        {
            activeContainer = new SceneObject("Active").Transform,
            standbyContainer = new SceneObject("Standby")
                .WithChildren("ABC".Select(name => new SceneObject($"{name}")))
                .Transform,
        };
        engine.Add(new SceneObject("Viewer", viewer).WithChildren(viewer.activeContainer, viewer.standbyContainer));
        engine.Step(2);

        var shown = viewer.CurrentName;
        foreach (var direction in new[] { 1, 1, -1, 0 })
        {
            engine.Run(viewer.ShowNext(direction));
            shown += viewer.CurrentName;
        }

        Assert.Equal("CABAA", shown);
    }

    /// <summary>
    /// The card is drawn from the second slot while the first is still held. It is narrower than
    /// the square texture, so a pixel by the left edge is clear and the centre is solid. After the
    /// first slot is released, the next fetch returns it again.
    /// </summary>
    [Fact]
    public void RenderSlotsDrawTheirCardAndAreReusedLowestFirst()
    {
        using var engine = Studio.OpenWithServices();
        var manager = engine.Add(CardTemplates.RenderTextures.Build());
        var (first, second) = (manager.FetchCardRenderTexture(), manager.FetchCardRenderTexture());
        var texture = new RenderTexture(256, 256);

        engine.Run(second.CaptureToTexture(texture, engine.FullCard(1)));
        first.Dispose();

        using var pixels = SkiaSharp.SKBitmap.FromImage(texture.Image);
        Assert.Equal((0, 255), (pixels.GetPixel(4, 128).Alpha, pixels.GetPixel(128, 128).Alpha));
        Assert.Same(first, manager.FetchCardRenderTexture());
    }

    /// <summary>
    /// The light is 10 units in front of the plane. A point on the plane keeps its place and full
    /// strength, and one 5 units away has half the strength. (-1, -1, -5) is halfway along its ray,
    /// which doubles it to (-2, -2, 0). The last point is level with the light, so its ray never
    /// meets the plane and its vertex must stay at zero.
    /// </summary>
    [Fact]
    public void AShadowFallsAlongTheLightAndFadesWithHeight()
    {
        using var engine = new TestEngine();
        Transform At(float x, float y, float z) =>
            engine.Add(new SceneObject("Point")).Transform.Also(point => point.Position = new(x, y, z));
        var shadow = engine
            .Add(new SceneObject("Shadow"))
            .Add(
                new CardDetailShadow
                {
                    shadowSourcePoints = [At(1, 1, 0), At(0, 0, -5), At(-1, -1, -5), At(1, 0, -10)],
                    shadowObject = At(0, 0, 0).SceneObject.Add(new MeshRenderer()),
                    shadowPlaneTransform = At(0, 0, 0),
                    lightPoint = At(0, 0, -10),
                }
            );

        engine.Step(2);

        var mesh = shadow.shadowObject.Mesh!;
        Assert.Equal(0, Vector3.Distance(new(-2, -2, 0), mesh.Vertices[2]), 0.001f);
        Assert.Equal(Vector3.Zero, mesh.Vertices[3]);
        Assert.Equal([1, 0.5f], mesh.Colours[..2].Select(colour => MathF.Round(colour.A, 2)));
    }
}
