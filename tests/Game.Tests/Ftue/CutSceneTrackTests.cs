/*
 * Runs single cut-scene tracks on a hand-driven clock and checks what each does to the object it
 * is bound to. xUnit builds a new instance of the class for each test case, so the engine field is
 * fresh each time and Dispose shuts it down. A test adds its objects to the engine, passes a track
 * to Play (or builds its own player when it needs a marker), then moves time with Advance or Step
 * and compares state. Input goes through Tap or a click on a given button.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.VFX.Spawnable;
using QuillmoorGames.Velk.Game.Playables.CameraShake;
using QuillmoorGames.Velk.Game.Playables.CharacterSpeech;
using QuillmoorGames.Velk.Game.Playables.ServerLocaliseText;
using QuillmoorGames.Velk.Game.Playables.SpawnableMatchVfx;
using QuillmoorGames.Velk.Game.Playables.UITags;
using QuillmoorGames.Velk.Game.Playables.WaitForInput;
using QuillmoorGames.Velk.Game.UI.UITags;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Ftue;

public sealed class CutSceneTrackTests : IDisposable
{
    readonly TestEngine engine = new(bindings =>
    {
        // The text comes back with a prefix, so a test can tell a looked-up string from a bare
        // key: "dusk" becomes "Text of dusk".
        var strings = Stub.Of<IServerLocalisationService>();
        Stub.For(strings)
            .Answer(nameof(strings.GetString), call => $"Text of {call[0]}")
            .Answer(nameof(strings.OnUpdated), _ => Observable.Return(new Dictionary<string, string>()));
        bindings.Instance(strings);

        // Each tag lookup yields one default entry, which leaves the clip's own uiTagConfigEntry
        // as the one setting that the test varies.
        var tags = Stub.Of<IUITagService>();
        Stub.For(tags).Answer(nameof(tags.GetEntry), _ => Observable.Return(default(UITagConfigEntry)));
        bindings.Instance(tags);
    });

    public void Dispose() => engine.Dispose();

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void ATaggedAreaIsHiddenOrDisabledOnlyWhileAClipPlays(bool hide, float alpha)
    {
        // The area must be blocked in both rows, but its alpha drops to 0 just when hide is true.
        // The samples fall at 0.5 s inside the first clip, 1.5 s in the gap and 2.5 s inside the
        // second clip, so the area has to recover between clips and be blocked again.
        var (tag, area) = (new UITag(UITagID.Shop), new CanvasGroup());
        engine.Add(Kit.Part(area).With(new CanvasGroupUITagHolder { uiTag = tag }));
        var player = Play(new HideUITagTrack(tag) { ClipAt(0), ClipAt(2) });

        engine.Advance(0.5);
        Assert.Equal((alpha, false), (area.Alpha, area.Interactable));
        engine.Advance(1);
        Assert.Equal((1, true), (area.Alpha, area.Interactable));
        engine.Advance(1);
        Assert.False(area.Interactable);
        // Stopping at 2.5 s cuts the second clip short, so the area must be restored without the
        // clip reaching its end.
        player.Stop();
        Assert.Equal((1, true), (area.Alpha, area.Interactable));

        // Disable is the opposite of hide, so each row exercises one of the two modes and not a
        // mixture.
        HideUITagClip ClipAt(double start) => new() { Start = start, uiTagConfigEntry = new(hide, disable: !hide) };
    }

    [Fact]
    public void ALabelTakesTheServerTextOfEachClipInTurn()
    {
        // The track is bound to the ServerLocaliseText, while the result is read from the Label on
        // the same scene object.
        var label = SceneObject.CreateRect("Caption").Add<Label>();
        var text = engine.Add(label.SceneObject.Add<ServerLocaliseText>());
        Play(
            new ServerLocaliseTextTrack { Binding = text }.With(
                new ServerLocaliseTextClip("dusk"),
                new ServerLocaliseTextClip("dawn") { Start = 1 }
            )
        );

        engine.Advance(0.5);
        Assert.Equal("Text of dusk", label.Text);
        engine.Advance(1);
        Assert.Equal("Text of dawn", label.Text);
    }

    [Fact]
    public void ASpeechClipHasTheBubbleSayItsLineUntilATap()
    {
        var bubble = CutScenes.Speech.Build();
        engine.Add(Kit.Part(new Canvas(), bubble));
        // With a start of 0.5 the bubble must be silent at 0.4 s and still be holding its line at
        // 3.4 s.
        var clip = new FrontendCharacterSpeechClip(new() { SpeechLocString = "greeting" }) { Start = 0.5 };
        Play(new FrontendCharacterSpeechTrack { Binding = bubble }.With(clip));

        engine.Advance(0.4);
        Assert.False(bubble.CurrentlyPlaying);
        engine.Advance(3);
        Assert.Equal(("Text of greeting", true), (bubble.TextComponent!.Text, bubble.CurrentlyPlaying));
        // The tap comes at 3.4 s, before the end cue at 4 s, so it is the tap and not the end of
        // the timeline that silences the bubble.
        Tap();
        Assert.False(bubble.CurrentlyPlaying);
    }

    [Fact]
    public void ASpawnClipLeavesOneFreeCopyPlayingWhereItsSourceStood()
    {
        var source = engine.Add(new VfxSpawnableChannelling());
        source.Transform.Position = new(1, 2, 3);
        // The copy carries its own two-second timeline. The outer player stops at 0.5 s, so a copy
        // that is still playing afterwards does not depend on the player that spawned it.
        var template = new Template<VfxSpawnableChannelling>(_ => new SceneObject(
            "Copy",
            new TimelinePlayer([Cue.End(2)])
        ));
        var player = Play(new SpawnableMatchVfxTrack { Binding = source }.With(new SpawnableMatchVfxClip(template)));

        engine.Advance(0.5);
        player.Stop();

        // The source has the same component and is left out by reference. Single then fails both
        // when nothing was spawned and when the clip spawned again on a later frame.
        var copy = Assert.Single(
            engine.Application.Scenes.FindAll<VfxSpawnableChannelling>(),
            found => found != source
        );
        Assert.Equal(new(1, 2, 3), copy.Transform.Position);
        Assert.True(copy.GetComponent<TimelinePlayer>()!.IsPlaying);
        Assert.False(source.IsActiveAndEnabled);
    }

    [Fact]
    public void AShakeClipJoltsTheCameraOnce()
    {
        var camera = engine.Add(new SceneObject("Camera", new Camera(), new RigDriver())).Transform;
        engine.Add(new SceneObject("Rig", new CameraRig(), new ImpulseListener()));
        // The track is bound to the impulse source, and the camera is moved through the listener
        // on the rig, so the three objects must all be in the engine before the clip plays.
        var track = new CameraShakeTrack { Binding = engine.Add(new ImpulseSource()) };
        Play(track.With(new CameraShakeClip { velocity = Vector3.Up }));

        // Two frames are enough to show the jolt. Half a second later the camera must be back at
        // exactly zero, which a clip firing on each of its frames would prevent.
        engine.Step(2);
        Assert.True(camera.Position.Y > 0.3f);
        engine.Advance(0.5);
        Assert.Equal(Vector3.Zero, camera.Position);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATimelineWaitsAtItsMarkerForATapOrForItsButton(bool anyTap)
    {
        var button = Kit.Part(new HitArea()).Size(100).At(Anchor.Centre).As(new Button());
        engine.Add(Kit.Part(new Canvas(), button).With(new GraphicRaycaster()));
        var player = engine.Add(new TimelinePlayer([new WaitForInputMarker { Time = 0.5 }, Cue.End(4)]));
        player.SceneObject.Add(new TimelineWaitForInput { anyTapAnywhere = anyTap, button = button });

        player.Play();
        // The clock is moved to 1 s, past the marker, yet the player must report 0.5: it halts at
        // the marker's own time and not at the frame that crossed it.
        engine.Advance(1);
        Assert.Equal((true, 0.5), (player.IsPaused, player.Time));
        Tap();
        // Tap names no target, so it resumes the timeline just in the anyTap row. In the other row
        // the click on the button has to do it.
        Assert.Equal(anyTap, player.IsPlaying);
        engine.Click(button);
        Assert.True(player.IsPlaying);
    }

    /// <summary>
    /// The end cue sets the length to 4 s whatever the track holds. Tests using this helper take
    /// their samples before then, so the end of the timeline does not disturb them.
    /// </summary>
    TimelinePlayer Play(Track track) =>
        engine.Add(new TimelinePlayer([track, Cue.End(4)])).Also(player => player.Play());

    void Tap()
    {
        engine.Press();
        engine.Lift();
        // The frame after the lift lets the engine handle the input before the caller asserts.
        engine.Step();
    }
}
