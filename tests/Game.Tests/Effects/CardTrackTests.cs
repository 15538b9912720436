/*
 * Plays card timelines, tracks and clips on a minimal card and checks where the card and its
 * visuals end up, or what its stats show. The constructor loads a match scene holding that card;
 * tests then build a TimelinePlayer, tie it to the card by reference, binding or VfxCard where
 * needed, and run it with PlayHalfASecond. xUnit makes a new instance for each test case, so
 * engine, face and card are not shared between tests.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.Containers;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.Tracks;
using QuillmoorGames.Velk.Game.Match.VFX.Tweening;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class CardTrackTests : IDisposable
{
    readonly TestEngine engine = Studio.OpenWithServices();
    readonly FullCardViewModel face = CardTemplates.InWorld.Build();
    readonly Card card;

    public CardTrackTests()
    {
        // Card and face each get a TimelinePlayer, and the face becomes a child of the card, so
        // either can move alone: a local X of 0 on the card and 2 on the face shows that just the
        // visuals moved.
        card = new SceneObject("Card", new TimelinePlayer()).Add(new Card(face));
        face.SceneObject.Add(new TimelinePlayer());
        face.Transform.SetParent(card.Transform);
        engine.Application.Scenes.Load(
            new SceneTemplate(
                "Match",
                scene =>
                {
                    scene.Bindings.Instance(Stub.Of<IMatchVfxService>()).As<IMatchVfxService>();
                    scene.Bindings.Instance(Stub.Of<IScenePlayableDirector>()).As<IScenePlayableDirector>();
                    scene.Add(card);
                }
            )
        );
        // The stat tests depend on these numbers: the influence of 5 is what the power stat shows
        // before a clip changes it, and blood gives the hide test a second stat that must stay
        // visible.
        face.Model = new(CardLocationType.Hand) { Blood = new(2), Influence = new(5) };
        engine.Step();
    }

    /// <summary>
    /// Linear over one second, so after half a second X is 4 * 0.5 = 2, the value the tests look
    /// for.
    /// </summary>
    static Timeline Slide => [Animate.X.From(0).To(4, 1, Ease.Linear)];

    public void Dispose() => engine.Dispose();

    [Fact]
    public void AControlTrackPlaysItsTimelineOnTheVisualsOfThePlaysCard()
    {
        var player = Player([new CardControlTrack { TimelineAsset = Slide }.With(new ControlClip())]);
        player.SetReference(CardProperty.StartCard.ToPropertyName(), card);

        PlayHalfASecond(player);

        Assert.Equal((0, 2), (Across(card), Across(face)));
    }

    [Fact]
    public void AControlClipPlaysItsTimelineOnItsCardWhoseVisualsTrackBindsItself()
    {
        // The inner track has no binding, so it has to find the visuals through the card bound to
        // the clip.
        var clip = new CardControlPlayableAsset { TimelineAsset = [new CardVisualsTransformTrack { SlideClip() }] };
        var player = Player([new Track { clip }]);
        player.Bind(clip, card);

        PlayHalfASecond(player);

        Assert.Equal((0, 2), (Across(card), Across(face)));
    }

    [Fact]
    public void AGameTransformTrackBindsItselfFromTheTable()
    {
        // No Binding is set, so the transform has to come from the player's reference under the
        // same property name.
        var track = new TweenGameTransformTrack { TransformProperty = TransformProperty.EndTransform };
        var player = Player([track.With(SlideClip())]);
        player.SetReference(TransformProperty.EndTransform.ToPropertyName(), card.Transform);

        PlayHalfASecond(player);

        Assert.Equal(2, Across(card));
    }

    [Fact]
    public void ATimelineClipPlaysOnTheLinkedCard()
    {
        PlayHalfASecond(LinkedEffect(new VfxCardTimelineClip { AssetToPlay = Slide }));

        Assert.Equal(2, Across(face));
    }

    [Theory]
    [InlineData(true, "8")]
    [InlineData(false, "3")]
    public void AStatClipChangesTheFigureAtItsTimelinesMarker(bool relative, string shown)
    {
        var figure = face.GetCardBase()!.PowerStat!.StatText!;
        // The figure starts at 5, so a relative 3 gives 5 + 3 = 8 and an absolute one gives 3. The
        // marker at 0.7 makes the change: at 0.5 the old text still stands, and at 0.8 the new one
        // must be there.
        var clip = new VfxCardStatChangeClip
        {
            number = 3,
            isRelative = relative,
            AssetToPlay = [new UpdateModelMarker { Time = 0.7 }, Cue.End(1)],
        };

        PlayHalfASecond(LinkedEffect(clip));
        Assert.Equal("5", figure.Text);
        engine.Advance(0.3);
        Assert.Equal(shown, figure.Text);
    }

    [Fact]
    public void AHideClipHidesOneFigureForItsLength()
    {
        var body = face.GetCardBase()!;
        var clip = new VfxCardHideElementClip
        {
            elementVisibilities = [new(VfxCardHideElementClip.Element.Power, false)],
        };

        PlayHalfASecond(LinkedEffect(clip));
        Assert.Equal((false, true), (body.PowerStat!.IsActiveAndEnabled, body.BloodStat!.IsActiveAndEnabled));
        engine.Advance(0.6);
        Assert.True(body.PowerStat.IsActiveAndEnabled);
    }

    [Fact]
    public void AContainerClipRunsItsEffectForItsLengthAndDisposesOfItAtTheEnd()
    {
        var nested = Player(Slide);
        // Runs from 0.6 to 1.1 seconds. Nothing has moved at 0.5; by 1.5 the nested slide has had
        // its half second and is held, paused, at 2; by 2.1 the outer timeline has passed its end
        // at 2 and the nested player is stopped.
        var clip = new VfxContainerPlayableAsset
        {
            Start = 0.6,
            Duration = 0.5,
            matchVfx = nested.SceneObject.Add<VfxGameAction>(),
            evaluateAtStart = true,
            disposeOnFinish = true,
        };

        PlayHalfASecond(Player([new Track { clip }, Cue.End(2)]));
        Assert.Equal(0, Across(nested));
        engine.Advance(1);
        Assert.Equal((2, true), (Across(nested), nested.IsPaused));
        engine.Advance(0.6);
        Assert.Equal(PlayState.Stopped, nested.State);
    }

    /// <summary>
    /// Rounding absorbs small frame-time differences, so 2 stands for anything from 1.5 to 2.5.
    /// </summary>
    static float Across(Component part) => MathF.Round(part.Transform.LocalPosition.X);

    static LocalTransformClip SlideClip()
    {
        var clip = new LocalTransformClip();
        clip.Template.Position.Set(Vector3.Zero, new(4, 0, 0));
        return clip;
    }

    TimelinePlayer Player(Timeline timeline) => engine.Add(new TimelinePlayer(timeline));

    TimelinePlayer LinkedEffect(TimelineClip clip)
    {
        var link = engine.Add(new VfxCard { takeType = VfxCard.TakeType.DoNotTake, syncToCardPosition = false });
        var player = Player([new VfxCardTrack { Binding = link }.With(clip)]);
        link.Transform.SetParent(player.Transform);
        // Set before the link receives its properties: the parameters passed there are null, so
        // this reference is what names the card.
        player.SetReference(CardProperty.StartCard.ToPropertyName(), card);
        link.SetPropertiesAndParameters(player.SceneObject.Add<VfxGameAction>(), null, player, 0);
        return player;
    }

    void PlayHalfASecond(TimelinePlayer player)
    {
        player.Play();
        engine.Advance(0.5);
    }

    /// <summary>
    /// A minimal card whose visuals are the face itself; it counts as spawned and has no base
    /// model.
    /// </summary>
    sealed class Card(FullCardViewModel face) : BaseCardViewModel
    {
        public override FullCardViewModel FullCard => face;
        public override Transform VisualsTransform => face.Transform;

        public override IDisposable NewReference() => Disposable.Empty;

        public override BaseCardModel? GetBaseCardModel() => null;

        public override bool IsSpawned() => true;

        public override void UpdateToNextModel() { }

        protected override Parameters MakeInitialParameters() => [];
    }
}
