/*
 * Checks small components that make one object follow, mirror or trigger another: presses,
 * sorting, highlights, sounds, materials and activeness. Tests build a little scene on the shared
 * engine field, let it run for some frames or seconds, then read the result from the object that
 * was meant to react. Where a component needs a service, the test builds a container and injects
 * it by hand.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

/// <summary>The small components that tie one object to another.</summary>
public sealed class AttachmentTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no scene carries over, and
    /// Dispose ends the engine after the case.
    /// </summary>
    readonly TestEngine engine = Studio.Open();

    public void Dispose() => engine.Dispose();

    [Fact]
    public void APressThatIsPassedOnFillsAButtonsHoldAndClicksIt()
    {
        var button = PrimaryButton("Hold").Size(300, 120).At(Anchor.Top);
        var hold = button.As(new ButtonHoldInput { button = button, HoldDuration = 2 });
        var standIn = Box()
            .Size(300)
            .At(Anchor.Centre)
            .Solid()
            .With(new ButtonOnClickPasser { buttonToPassTo = button });
        engine.Add(Layer(Layers.Screen, button, standIn));
        engine.Step(2);
        var (amount, clicks) = (0f, 0);
        hold.HoldAmount.Subscribe(value => amount = value);
        button.Clicked.Subscribe(_ => clicks++);

        // One second of a two-second hold gives 1/2 = 0.5.
        engine.Hold(Screen.Size / 2, 1);
        Assert.Equal(0.5f, amount, 0.05f);

        // The press is still down, so 1.1 more seconds take it past two. The amount then drops
        // back to 0 and one click is sent.
        engine.Advance(1.1);
        Assert.Equal((0, 1), (amount, clicks));
    }

    [Fact]
    public void NestedPartsSortWithTheirCanvasWhereverItGoes()
    {
        var canvas = Part(new Canvas())
            .With(new CanvasOverrideButInheritSorting { takeSortingOrder = true, addSortingOrder = 2 });
        var group = Part(new SortingGroup())
            .With(new SortingGroupInheritFromCanvas { takeSortingOrder = true, addSortingOrder = 1 });
        var outer = engine.Add(Layer(Layers.Screen, canvas.WithChildren(group)));
        engine.Step();

        // The layer changes after the parts have settled, so they must follow it and not just read
        // it once. The canvas gets 10 + 2 = 12, and the group adds 1 to its canvas for 13.
        outer.OnLayer(Layers.Bars, order: 10);
        engine.Step(3);

        Assert.Equal((Layers.Bars, 12), (canvas.SortingLayer, canvas.SortingOrder));
        Assert.Equal((Layers.Bars, 13), (group.SortingLayer, group.SortingOrder));
    }

    [Fact]
    public void ASharedHighlightStaysOnTheButtonThatWasSelectedLast()
    {
        var highlight = Box().Hidden();
        ButtonViewModel[] tabs = [Tab(), Tab()];
        engine.Add(
            Layer(
                Layers.Screen,
                highlight,
                Row(tabs).With(new HighlightObjectContainer { highlightObject = highlight })
            )
        );
        engine.Step(3);
        Assert.False(highlight.ActiveSelf);

        // The last case deselects tab 1 with no other tab chosen, and the highlight must stay
        // there instead of hiding or going back to tab 0.
        foreach (var (tab, selected) in new[] { (0, true), (1, true), (1, false) })
        {
            tabs[tab].Model = new() { Selected = selected };
            engine.Step(3);
            Assert.True(highlight.ActiveSelf);
            Assert.Equal(tabs[tab].Transform.Position.X, highlight.Transform.Position.X, 0.01f);
        }

        static ButtonViewModel Tab()
        {
            var tab = Box().Size(100).As(new ButtonViewModel());
            return tab.With(new ButtonHighlightObjectSelectable { highlightTarget = tab.Transform });
        }
    }

    [Fact]
    public void AnIconMovesAndSoundsWhileItFliesAndLeavesABurstThatClearsItself()
    {
        List<SoundEvent> posted = [];
        SoundEngine.Current.Posted.Subscribe(posted.Add);
        var clips = new ClipPlayer();
        // The burst is made when the icon is disabled, through the onDisable callback below, and
        // lands beside the icon under the stage.
        var spawner = new FlyingObjectParticleSpawner { objectToSpawn = Template.From(() => new SceneObject("Burst")) };
        var icon = new SceneObject(
            "Icon",
            clips,
            spawner,
            new FlyingObjectPlayAnimation { clip = new("Drift", Animate.X.From(0).To(10, 1, Ease.Linear)) },
            new FlyingObjectRotationAndScale { onDisable = spawner.SpawnEndParticles },
            new PlayAudioOnEnable { onEnableAudio = Sounds.Play, onDisableAudio = Sounds.Coin }
        );
        var stage = engine.Add(new SceneObject("Stage").WithChildren(icon)).Transform;
        engine.Advance(0.5);

        icon.SetActive(false);
        Assert.False(clips.IsPlaying);
        Assert.Equal([Sounds.Play, Sounds.Coin], posted);
        // X runs evenly from 0 to 10 in one second, so after half a second the icon is near 5.
        // Child 0 is the icon, and child 1 is the burst left where it stopped.
        Assert.Equal(5, stage.Children[1].Position.X, 0.5f);

        // Two seconds are enough for the burst to remove itself, which leaves the inactive icon as
        // the single child.
        engine.Advance(2);
        Assert.Single(stage.Children);
    }

    [Fact]
    public void ASpinnerTurnsAboutItsOwnAxisAndAMeshHidesItsBack()
    {
        var camera = engine.Add(new SceneObject("Camera").Add(new Camera()));
        var cameras = Stub.Of<ICameraService>();
        Stub.For(cameras).Answer(nameof(cameras.GetActiveUICameraForLayerIndex), _ => camera);
        using var services = Container.Build(bindings => bindings.Instance(cameras).As<ICameraService>());
        var (mesh, hider) = (new MeshRenderer(), new HideFromBehind());
        var spinner = new LocationSpinner
        {
            randomRotationalOffsetZMaximum = 1,
            rotateDegreesPerSecond = new(0, 180, 0),
        };
        engine.Add(new SceneObject("Sign", mesh, spinner, hider)).Transform.Position = new(0, 0, 10);
        // The hider gets its cameras from this small container, whose stub answers with the camera
        // made above for any layer.
        services.Inject(hider);

        // At 180 degrees a second, the sign shows its back after one second and its front after
        // two. The random offset is at most 1 and about Z, so it does not change which side faces
        // the camera.
        foreach (var facesCamera in new[] { false, true })
        {
            engine.Advance(1);
            Assert.Equal(facesCamera, mesh.Enabled);
        }
    }

    [Fact]
    public void AClansSignFallsBackForAnUnknownClan()
    {
        var (tide, plain) = (new Material(), new Material());
        var image = new Image();
        var setter = Part(image)
            .As(
                new ClanMaterial
                {
                    clanToMaterialMapping = new() { FallbackData = plain, ["tide"] = tide },
                }
            );

        // A known clan goes first, so that the fallback has to replace a material already set.
        setter.SetClan("tide");
        Assert.Same(tide, image.Material);
        setter.SetClan("nobody");
        Assert.Same(plain, image.Material);
    }

    [Fact]
    public void ACompanionCannotBeActiveWithoutItsLeader()
    {
        var companion = engine.Add(new SceneObject("Companion"));
        var leader = engine.Add(new SceneObject("Leader", new SetObjectActivenessOnEnable { other = [companion] }));

        // Activating the companion alone is undone while the leader is inactive, and enabling the
        // leader brings it back.
        leader.SetActive(false);
        companion.SetActive(true);
        Assert.False(companion.ActiveSelf);

        leader.SetActive(true);
        Assert.True(companion.ActiveSelf);
    }

    [Fact]
    public void APanelAndAShadeLeaveTheFocusedElementClearFromTheBottom()
    {
        var focus = new UIFocusService();
        using var services = Container.Build(bindings => bindings.Instance(focus), engine.Services);
        var panel = Part(new AdjustRectTransformForFocusUI { id = "hand" }).Hidden();
        var shade = Part(new Image())
            .As(
                new FtuePopupBackgroundController
                {
                    id = "hand",
                    cutoutType = CutoutType.FromBottom,
                    material = new(),
                }
            )
            .Hidden();
        engine.Add(Layer(Layers.Screen, panel, shade));
        // Both parts start hidden, so they have their services before they are first enabled.
        foreach (var part in new Component[] { panel, shade })
        {
            services.Inject(part);
            part.SetActive(true);
        }

        // The focused area starts at 0.25 and is 0.25 high, so its top is 0.5. The panel's lower
        // anchor moves up to that height, and the cutout runs from 0 to 0.5, reaching the right
        // edge at 1 and not just the element's own side.
        focus.Add("hand", new(0.2f, 0.25f, 0.1f, 0.25f));

        var material = shade.GetComponent<Image>()!.Material!;
        Assert.Equal(new(0, 0.5f), panel.RectTransform.AnchorMin);
        Assert.Equal(
            (0, 1, 0.5f),
            (material.GetFloat("_MinY"), material.GetFloat("_MaxX"), material.GetFloat("_MaxY"))
        );
    }
}
