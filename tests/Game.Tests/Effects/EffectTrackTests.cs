/*
 * Tests effect tracks, clips and containers on a plain TestEngine. At makes a transform at a given
 * place and Player wraps a timeline in an effect object; a test then either jumps to exact times
 * with Show or lets the engine run, and checks positions, texts or object lifetimes. Tests that
 * need the match service load a scene with a stub of it.
 */
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.Containers;
using QuillmoorGames.Velk.Game.Match.VFX.NumberChange;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.Spawnable;
using QuillmoorGames.Velk.Game.Match.VFX.Tracks;
using QuillmoorGames.Velk.Game.Match.VFX.Tweening;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Game.Data.Consts;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class EffectTrackTests : IDisposable
{
    readonly TestEngine engine = new();

    public void Dispose() => engine.Dispose();

    Transform At(float x, float y = 0, float z = 0) =>
        engine.Add(new SceneObject("Place") { Transform = { Position = new(x, y, z) } }).Transform;

    TimelinePlayer Player(Timeline timeline) => engine.Add(new SceneObject("Effect").Add(new TimelinePlayer(timeline)));

    /// <summary>
    /// Evaluates the timeline at an exact time without letting it run, so results do not depend on
    /// frame lengths.
    /// </summary>
    static void Show(TimelinePlayer player, double time)
    {
        player.Time = time;
        player.Evaluate();
    }

    /// <summary>
    /// Each child lasts 2 seconds and stops blocking at 1.5. In turn, the second starts at 1.5:
    /// length 1.5 + 2 = 3.5, blocking 1.5 + 1.5 = 3. Together, both figures are those of one child.
    /// With custom blocking the second starts at 0.25: length 2.25, blocking 0.25 + 1 = 1.25.
    /// </summary>
    [Theory]
    [InlineData(false, false, 3.5, 3)]
    [InlineData(true, false, 2, 1.5)]
    [InlineData(false, true, 2.25, 1.25)]
    public void AContainerLaysItsChildrenOutByTheirBlockTimes(bool together, bool custom, double length, double blocks)
    {
        var container = Player([])
            .SceneObject.Add(
                new ContainerPlayableDirector
                {
                    startAllAtZeroTime = together,
                    customBlocking = custom,
                    blockingTimeBetweenEach = 0.25f,
                    blockingOnLast = 1,
                }
            );
        for (var i = 0; i < 2; i++)
            container.Add(
                Player([new FinishBlockingMarker { Time = 1.5 }, Cue.End(2)]),
                controlActivation: true,
                waits: false
            );

        container.PopulatePlayableDirector();

        Assert.Equal(
            (length, blocks),
            (
                container.PlayableDirector!.Duration,
                container.MakePlayableGraphEntry(new ScenePlayableDirector())!.BlockTime
            )
        );
    }

    /// <summary>
    /// From 2, 4 and 9 the average is 15 / 3 = 5; None leaves the effect at its own place, 7.
    /// </summary>
    [Theory]
    [InlineData(VfxAveragePosition.UseType.Average, 5)]
    [InlineData(VfxAveragePosition.UseType.Min, 2)]
    [InlineData(VfxAveragePosition.UseType.Max, 9)]
    [InlineData(VfxAveragePosition.UseType.None, 7)]
    public void AnAveragePositionLiesAmongItsSources(VfxAveragePosition.UseType use, float x)
    {
        var effect = At(7).SceneObject.Add<VfxGameAction>();
        effect.SceneObject.Add(new TimelinePlayer());
        effect.SceneObject.Add(
            new VfxAveragePosition { property = TransformProperty.EndVisualsTransform, xType = use }
        );

        engine.Run(effect.Setup(new() { [VFXParameters.VisualsTransform] = new[] { At(2), At(4), At(9) } }, 0));

        Assert.Equal(x, effect.Transform.Position.X);
    }

    [Fact]
    public void TargetMeshesComeAndGoInTurn()
    {
        var meshes = new List<Renderer>();
        // Records each mesh as the template builds it, so the checks below go by order of
        // creation.
        var template = Template.From(() => new SceneObject("Mesh").Add<MeshRenderer>().Also(meshes.Add));
        var player = Player([
            new LineRendererTargetMeshTrack
            {
                new LineRendererTargetMeshPlayableAsset
                {
                    Duration = 3,
                    meshTemplate = template,
                    lineActivateDuration = 1,
                    lineDeactivateDuration = 1,
                },
            },
        ]);
        for (var i = 0; i < 3; i++)
            player.SetReference($"line_end{i}", At(i));

        // The first second switches meshes on one after another and the last, from 2 to 3,
        // switches them off in the same order, so the third is still off at 0.75 and the first
        // already off at 2.25.
        Show(player, 0.75);
        Assert.Equal([true, true, false], meshes.Select(mesh => mesh.SceneObject.ActiveSelf));
        Show(player, 2.25);
        Assert.Equal([false, true, true], meshes.Select(mesh => mesh.SceneObject.ActiveSelf));
        player.Stop();
        engine.Step();
        Assert.All(meshes, mesh => Assert.False(mesh.Exists()));
    }

    [Fact]
    public void AnAxisTrackMovesOneAxisTowardsATransformAndHolds()
    {
        // The target lies at (5, 0): X moves from 10 towards it, while Y must stay at 2. The later
        // check, still inside the timeline's 2 seconds, shows the final X being held.
        var mover = At(10, 2);
        var clip = new TweenWorldTransformAxisClip();
        clip.Template.Position.Set(1, 3, relative: true);
        clip.Template.Position.EndTransform = At(5);
        var player = Player([new TweenWorldTransformAxisTrack { Binding = mover }.With(clip), Cue.End(2)]);

        Show(player, 0.5);
        Assert.Equal(new(9.5f, 2, 0), mover.Position);
        Show(player, 1.5);
        Assert.Equal(new(8, 2, 0), mover.Position);
    }

    [Fact]
    public void AWanderingPathStraysTheSameWayForOneSeedAndArrives()
    {
        var mover = At(0);
        // With randomSeed off, the path must come out the same after the graph is rebuilt. Start
        // and end lie on the X axis, so a Z other than 0 shows that the path strays.
        var player = Player([
            new MoveTrack { Binding = mover }.With(
                new MoveClip
                {
                    startPoint = At(0),
                    endPoint = At(10),
                    offsetPercent = new(0.3f),
                    randomSeed = false,
                }
            ),
        ]);

        Show(player, 0.5);
        var halfway = mover.Position;
        player.RebuildGraph();
        Show(player, 0.5);
        Assert.Equal(halfway, mover.Position);
        Assert.NotEqual(0, halfway.Z);

        Show(player, 1);
        Assert.Equal(10, mover.Position.X, 0.001);
    }

    [Fact]
    public void SplineLookAtAndEmissionClipsActOnTheirObjects()
    {
        var (rider, watcher) = (At(0), At(0));
        var spline = At(0).SceneObject.Add(new Spline(Vector3.Zero, new(4, 0, 0)));
        var particles = At(0).SceneObject.Add<ParticleSystem>();
        // The watcher's target is above it as well as to the right; with rotateX off it must not
        // pitch, so it faces flat along X. The emission clip is given no rate, so the expected 5
        // rests on its defaults.
        var player = Player([
            new TweenSplineTrack { Binding = rider }.With(new TweenSplinePlayableAsset { Spline = spline }),
            new LookAtTrack { Binding = watcher }.With(new LookAtClip { lookTarget = At(5, 5), rotateX = false }),
            new ParticleEmissionRateTrack { new ParticleEmissionRateClip { targetParticle = particles } },
        ]);

        Show(player, 0.5);

        Assert.InRange(rider.Position.X, 2.1f, 3.9f);
        Assert.True(Vector3.Distance(watcher.Forward, Vector3.Right) < 0.001f);
        Assert.Equal(5, particles.EmissionRate);
    }

    [Fact]
    public void ASecondLoanSupersedesTheFirstAndRestoresTheCard()
    {
        var (home, card) = (At(1), At(3));
        card.SetParent(home);
        var attachment = card.GetOrAdd<VfxCardAttachment>();

        // The card's home and its X of 3 must survive both loans. Moving it while lent must not
        // change them, and disposing of the superseded first loan must not send it home; the
        // second does, to 3 and not to 1.
        var first = attachment.Take(At(5));
        card.Position = Vector3.One;
        var second = attachment.Take(At(7));
        first.Dispose();
        Assert.NotEqual(home, card.Parent);

        second.Dispose();
        Assert.Equal((home, 3), (card.Parent, card.Position.X));
    }

    /// <summary>
    /// At 0.1 the count from 3 to 7 has barely begun, yet 4 is shown: fractions round away from the
    /// start, so 7 to 3 shows 6.
    /// </summary>
    [Theory]
    [InlineData(3, 7, 0.5, "5")]
    [InlineData(3, 7, 0.1, "4")]
    [InlineData(7, 3, 0.1, "6")]
    public void ANumberCountsAwayFromItsStartAtOnce(int from, int to, double time, string shown)
    {
        var label = engine.Add(SceneObject.CreateRect("Figure").Add<Label>());
        var player = Player([
            new NumberChangeTrack { Binding = label }.With(new NumberChangePlayableAsset { EaseIn = 1 }),
        ]);
        // The clip is given no numbers; they come from this component on the player's object.
        player.SceneObject.Add(new Figure(from, to));

        Show(player, time);

        Assert.Equal(shown, label.Text);
    }

    [Fact]
    public void ATagClipPlaysItsTimelineOnTheTaggedPlayer()
    {
        var score = Player([]);
        score.SceneObject.Add(
            new PlayableDirectorTagHolder { directorTag = PlayableDirectorTagHolder.Tag.PlayerScore }
        );
        var clip = new PlayableDirectorTagClip
        {
            tag = PlayableDirectorTagHolder.Tag.PlayerScore,
            AssetToPlay = [Animate.X.From(0).To(4, 1)],
        };

        // The track is bound to nothing, so the clip must find the score player by its tag.
        // Running for 1.1 seconds outlasts the 1-second slide, which leaves it at 4.
        Player([new PlayableDirectorTagTrack { clip }]).Play();
        engine.Advance(1.1);

        Assert.Equal(4, score.Transform.Position.X, 0.01);
    }

    [Fact]
    public void ASpawnedLoopLastsUntilItsEventAndThenPlaysOut()
    {
        var events = new Subject<Unit>();
        var service = Stub.Of<IMatchVfxService>();
        // Each request for an event stream gets the same subject, so a single OnNext reaches the
        // copy whatever event it asks for.
        Stub.For(service).Answer(nameof(service.GetEventObservable), _ => events);
        var source = new VfxSpawnableChannelling();
        engine.Application.Scenes.Load(
            new SceneTemplate(
                "Match",
                scene =>
                {
                    scene.Bindings.Instance(service).As<IMatchVfxService>();
                    scene.Add(new SceneObject("Source", source));
                }
            )
        );
        var copy = Player([new ChannellingDestinationMarker(), new ChannellingJumpMarker { Time = 0.5 }, Cue.End(1)])
            .SceneObject.Add<VfxSpawnableChannelling>();

        copy.Activate(source);
        // The jump at 0.5 returns to the start, so the copy outlives its 1-second timeline. After
        // the event it must play on to its end, at most 1 second away, and then be destroyed,
        // hence the limit of 1.1.
        engine.Advance(3);
        Assert.True(copy.Exists());

        events.OnNext(Unit.Default);
        engine.Until(() => !copy.Exists(), seconds: 1.1);
    }

    sealed class Figure(int from, int to) : Component, INumberChangeContainer
    {
        public int GetCurrentNumber() => from;

        public int GetNextNumber() => to;

        public Colour GetCurrentColour() => Colour.White;

        public Colour GetNextColour() => Colour.Red;
    }
}
