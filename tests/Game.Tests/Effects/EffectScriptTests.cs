/*
 * Tests small scripts that sit on effect, screen and camera objects, from marker handlers and
 * audio switches to particle movers and camera shakes. A test adds its script to the engine, lets
 * frames or seconds pass where the script needs them, and reads the result from the scene, the log
 * or a rendered pixel. xUnit builds the class anew for each test case, so each gets a fresh
 * engine, which Dispose closes.
 */
using QuillmoorGames.Velk.Game.Cameras;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.Scripts;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Game.Playables.CameraShake;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class EffectScriptTests : IDisposable
{
    const string NoHandler = "No BasePropertyTableHandler on DisposeVfxMarker's track";

    readonly TestEngine engine = Studio.OpenWithServices();

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// A null warning marks the case that succeeds: the log is not checked then, and the handler
    /// must be disposed instead.
    /// </summary>
    [Theory]
    [InlineData("no track", "No parent on DisposeVfxMarker")]
    [InlineData("nothing", NoHandler)]
    [InlineData("a bare object", NoHandler + ". SceneObject")]
    [InlineData("a handler's transform", null)]
    public void ADisposeMarkerDisposesItsHandlerOrWarns(string boundTo, string? warning)
    {
        var disposed = false;
        // The callback is flagged to run on disposal, so the variable tells whether the marker
        // reached this handler.
        var handler = engine.Add(
            new VfxDragControl { events = [new(null, null, () => disposed = true, InvokeFailOnDispose: true)] }
        );
        var track = new Track
        {
            Binding = boundTo switch
            {
                "a bare object" => new SceneObject("Bare"),
                "a handler's transform" => handler.Transform,
                _ => null,
            },
        };
        track.Add(new DisposeVfxMarker());

        // In the first case the marker goes straight into the timeline and the prepared track is
        // left out; its Binding is null, so the last assertion expects no disposal.
        engine.Add(new TimelinePlayer(boundTo == "no track" ? [new DisposeVfxMarker()] : [track])).Play();
        engine.Step(2);

        Assert.True(warning is null || engine.HasLogged(warning));
        Assert.Equal(track.Binding is Transform, disposed);
    }

    [Fact]
    public void AnAudioSwitchChoosesItsObjectsSoundByTheEffectsId()
    {
        var bank = new SoundBank("Test");
        // The default beep lasts 0.1 seconds and the Long one 2, so a sound still playing after 1
        // second proves that the switch was set.
        bank.Add(
            "Hit",
            new SoundAction.BySwitch("Kind", new Dictionary<string, Sound> { ["Long"] = Beep(2) }, Beep(0.1f))
        );
        using var loaded = bank.Load();
        var handler = engine.Add(
            new VfxAudioSwitch { idToWwiseSwitchMapping = new() { ["toll"] = new("Kind", "Long") } }
        );

        // The id toll maps to the Long value of Kind. It is applied before the post, because the
        // event picks its sound by that switch.
        handler.SetPropertiesAndParameters(
            handler.SceneObject.Add<VfxGameAction>(),
            new() { [VFXParameters.VfxId] = "toll" },
            null,
            0
        );
        new SoundEvent("Hit").Post(handler);
        engine.Advance(1);

        Assert.True(SoundEngine.Current.IsPlaying("Hit"));

        static Sound Beep(float seconds) => new(new Tone(Wave.Sine, 440, seconds));
    }

    [Fact]
    public void APositionContainerReusesItsCopies()
    {
        var container = engine.Add(
            new PositionContainer { template = Template.From(() => new SceneObject("Copy").Transform) }
        );

        // The three copies made here must serve the later, shorter lists: one is active after the
        // second call, two after the third. The second copy starts with scale 3 and must return to
        // 1 once no scales are given.
        container.SetPositions([Vector3.Up, Vector3.Left, Vector3.Right], scales: [Vector3.One, new(3)]);
        container.SetPositions([Vector3.Down]);
        container.SetPositions([Vector3.Down, Vector3.Back]);

        var copies = container.Transform.Children;
        Assert.Equal(3, copies.Count);
        Assert.Equal(
            [(Vector3.Down, Vector3.One), (Vector3.Back, Vector3.One)],
            copies.Where(copy => copy.SceneObject.ActiveSelf).Select(copy => (copy.Position, copy.LocalScale))
        );
    }

    /// <summary>
    /// X runs from -5 to 5 and the tilt from 10 to 50 degrees: 0 is the middle and gives 30, while
    /// 7 lies past the end and is held at 50. The particles stay at 0, to the left of a mover at 7,
    /// which negates the emitter offset of 2 and sets the flip to 1.
    /// </summary>
    [Theory]
    [InlineData(0, 30, 2)]
    [InlineData(7, 50, -2)]
    public void TiltAndEmittersFollowThePlaceAcrossTheBoard(float x, float tilt, float emitterX)
    {
        var particles = engine.Add(new ParticleSystem());
        var mover = engine
            .Add(
                new TiltBasedOnX
                {
                    minMaxX = new(-5, 5),
                    minRotation = new(0, 0, 10),
                    maxRotation = new(0, 0, 50),
                }
            )
            .Transform;
        engine.Add(
            new FlipParticleSystemTowardsTransform
            {
                myTransform = mover,
                targetTransform = particles.Transform,
                particleSystems = [new(particles, new(2, 0, 0))],
            }
        );

        mover.Position = new(x, 0, 0);
        engine.Step(2);

        Assert.Equal(tilt, mover.LocalEulerAngles.Z, 0.1f);
        Assert.Equal((emitterX, emitterX < 0 ? 1 : 0), (particles.Shape.Position.X, particles.Flip.X));
    }

    [Fact]
    public void RandomTurnsKeepToTheirAxisAndAreUndone()
    {
        var (turned, bat) = (
            engine.Add(new RandomRotateOnEnable { spread = new(0, 40, 0) }),
            engine.Add(new BatRotationController())
        );
        // A spread of 40 allows 20 degrees either way, plus 0.1 of tolerance. An up vector that
        // stays up shows a turn about Y alone.
        Assert.InRange(Quaternion.Angle(Quaternion.Identity, turned.Transform.Rotation), 0, 20.1f);
        Assert.All([turned.Transform, bat.Transform], part => Assert.Equal(1, (part.Rotation * Vector3.Up).Y, 0.001f));

        turned.SetActive(false);
        Assert.Equal(0, Quaternion.Angle(Quaternion.Identity, turned.Transform.Rotation), 0.1f);
    }

    /// <summary>
    /// The plain skip must finish with no time passing; the fast one gets 0.5 seconds, well short
    /// of the timeline's 2.
    /// </summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0.5)]
    public void ASkippedTimelineEndsOnItsLastFrame(bool fast, double seconds)
    {
        var player = engine.Add(new TimelinePlayer([Animate.X.From(0).To(4, 2)]));
        player.Play();

        player.SceneObject.Add(new SkipTimeline { useFastSkip = fast }).SkipTimelineToEnd();
        engine.Advance(seconds);

        Assert.Equal((4, PlayState.Stopped), (player.Transform.LocalPosition.X, player.State));
    }

    [Fact]
    public void AJumpHandlerLoopsItsTimelineWhileItIsEnabled()
    {
        // Jumping from 0.3 back to 0.1 keeps the end at 0.5 out of reach, so the player still runs
        // after 1 second. With the handler off, 0.6 seconds exceeds the whole timeline, so it must
        // end wherever the loop had got to.
        var player = engine.Add(
            new TimelinePlayer([
                new ChannellingDestinationMarker { Time = 0.1 },
                new ChannellingJumpMarker { Time = 0.3 },
                Cue.End(0.5),
            ])
        );
        var handler = player.SceneObject.Add<TimelineJumpHandler>();

        player.Play();
        engine.Advance(1);
        Assert.True(player.IsPlaying);

        handler.Enabled = false;
        engine.Advance(0.6);
        Assert.False(player.IsPlaying);
    }

    /// <summary>
    /// The view is 200 high, so 50 of content fits and 500 does not.
    /// </summary>
    [Theory]
    [InlineData(50, false)]
    [InlineData(500, true)]
    public void AListScrollsOnlyWhenItOverflows(float height, bool scrolls)
    {
        var view = Kit.Scroll(Kit.Column(Kit.Gap(height)))
            .Size(200, 200)
            .At(Anchor.Centre)
            .With(new ScrollRectController());
        engine.Add(Kit.Layer(Layers.Screen, view));

        engine.Step(3);

        Assert.Equal(scrolls, view.Vertical);
    }

    [Fact]
    public void ScreenScriptsFollowTheScreen()
    {
        engine.Add(new SceneObject("Camera", new Camera()) { Tag = Camera.MainTag });
        var picture = SceneObject.CreateRect("Picture").Add(new Image { Material = new() });
        picture.Transform.Position = new(0, -100, 10);

        engine.Add(picture.With(new ParralaxDepthController(), new ScreenRatioScale()));
        engine.Step(2);

        Assert.Equal(16.5f, picture.Material!.GetVector("_GyroRotation").X, 0.01f);
        Assert.Equal((float)Screen.Size.Y / Screen.Size.X, picture.Transform.LocalScale.X);
    }

    [Fact]
    public void AManualCameraDrawsOnlyAtItsOwnRate()
    {
        var texture = new RenderTexture(4, 4);
        // At 2 frames a second a draw falls due every 0.5 seconds. The blue set at 0.6 must not be
        // in the texture at 0.8, but must be there by 1.2, after the draw due at about 1.
        var camera = engine
            .Add(new Camera { TargetTexture = texture, Background = Colour.Red })
            .With(new ManualCameraRender { fps = 2 });
        engine.Advance(0.6);

        camera.Background = Colour.Blue;
        engine.Advance(0.2);
        Assert.Equal(Colour.Red, texture.GetPixel(2, 2));
        engine.Advance(0.4);
        Assert.Equal(Colour.Blue, texture.GetPixel(2, 2));
    }

    [Fact]
    public void APreviewShakesTheLiveRigAndLetsItComeToRest()
    {
        var camera = engine.Add(new Camera()).With(new RigDriver());
        engine.Add(new CameraRig());
        engine.Step(2);

        // At 0.1 seconds the 0.4-second shake is a quarter through and the camera is raised; at
        // 0.5 it is over and the camera must be back at zero.
        CameraShakeInEditor.Preview(camera, new(Vector3.Up, Time.Now, Duration: 0.4f, Swings: 1, Channels: 1));
        engine.Advance(0.1);
        Assert.True(camera.Transform.Position.Y > 0.2f);
        engine.Advance(0.4);
        Assert.Equal(Vector3.Zero, camera.Transform.Position);
    }
}
