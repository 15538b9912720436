/*
 * Runs the tracks that switch objects, show the hand, reveal text, start other timelines and give
 * haptics, and also checks the first-boot markers. Most tests pass their tracks to Play, which
 * starts a four-second timeline, and then sample state at chosen times. The haptic pattern and the
 * analytics are tested by direct calls, without a running timeline.
 */
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Playables.Activation;
using QuillmoorGames.Velk.Game.Playables.Analytics;
using QuillmoorGames.Velk.Game.Playables.DisableTag;
using QuillmoorGames.Velk.Game.Playables.FtuePrompts;
using QuillmoorGames.Velk.Game.Playables.Haptics;
using QuillmoorGames.Velk.Game.Playables.PlayOnObject;
using QuillmoorGames.Velk.Game.Playables.TextFadeIn;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Ftue;

public class TimelineTrackTests
{
    [Theory]
    [InlineData(PostPlaybackState.Revert, false)]
    [InlineData(PostPlaybackState.LeaveAsIs, true)]
    public void ObjectsAreSwitchedByTheirClips(PostPlaybackState afterwards, bool endsActive)
    {
        using var engine = new TestEngine();
        // Both objects start opposite to what their tracks want outside a clip, so the check at
        // 0.5 s shows that the tracks set the state before their clips begin.
        var (shown, hidden) = (engine.Add(new SceneObject("Shown")), engine.Add(new SceneObject("Hidden").Hidden()));
        var tagged = engine.Add(new SceneObject("Tagged") { Tag = "Bar" });
        Play(
            engine,
            new ActivationTrack { Binding = shown }.With(new ActivationPlayableAsset { Start = 1 }),
            new DeactivationTrack { Binding = hidden, PostPlaybackState = afterwards }.With(
                new DeactivationPlayableAsset { Start = 1 }
            ),
            new DisableTagTrack("Bar").With(new DisableTagClip { Start = 1 })
        );

        engine.Advance(0.5);
        Assert.Equal((false, true, true), (shown.ActiveSelf, hidden.ActiveSelf, tagged.ActiveSelf));
        engine.Advance(1);
        Assert.Equal((true, false, false), (shown.ActiveSelf, hidden.ActiveSelf, tagged.ActiveSelf));
        // This reaches 4.5 s, past the end cue. Revert returns the second object to the hidden
        // state it had before playback, while LeaveAsIs keeps it active, as the track had it after
        // its clip.
        engine.Advance(3);
        Assert.Equal((false, endsActive, true), (shown.ActiveSelf, hidden.ActiveSelf, tagged.ActiveSelf));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(3, true)]
    public void TheHandComesOnlyIfItsClipOutlastsItsDelay(double duration, bool comes)
    {
        using var rig = new OverlayRig();
        var hand = FtuePromptController.Instance!.tapPrompt!;
        // With a delay of 1.5 s, a clip of 1 s is over before the hand is due. A clip of 3 s shows
        // it at the 2 s check and has removed it by 3.5 s.
        var clip = new ShowTapPromptClip { Duration = duration, delayBeforeAppearing = 1.5f };
        Play(rig, new ShowTapPromptTrack { Binding = rig.Add(new SceneObject("Target")).Transform }.With(clip));

        rig.Advance(2);
        Assert.Equal(comes, hand.IsActiveAndEnabled);
        rig.Advance(1.5);
        Assert.False(hand.IsActiveAndEnabled);
    }

    [Fact]
    public void ATextIsRevealedInStepWithItsClip()
    {
        using var engine = new TestEngine();
        var text = Kit.Title("0123456789");
        engine.Add(Kit.Part(new Canvas(), text));
        // The clip begins at 0.5 s. The samples fall at 0.3 s before it, at 0.8 s with the first
        // character out but not the last, and at 1.3 s with both out.
        Play(engine, new TextFadeInTrack { Binding = text }.With(new TextFadeInClip { Start = 0.5 }));

        engine.Advance(0.3);
        Assert.Equal((0, 0), Ends());
        engine.Advance(0.5);
        Assert.Equal((1, 0), Ends());
        engine.Advance(0.5);
        Assert.Equal((1, 1), Ends());

        (float, float) Ends() => (text.TextLayout.GetCharacterAlpha(0), text.TextLayout.GetCharacterAlpha(9));
    }

    [Fact]
    public void AnObjectFoundByNamePlaysItsOwnTimeline()
    {
        using var engine = new TestEngine();
        var rings = 0;
        engine.Add(new SceneObject("Bell", new TimelinePlayer([Cue.Call(0.2, () => rings++), Cue.End(0.5)])));
        // No object is called "Nobody", so that clip must pass without effect. The bell's timeline
        // lasts 0.5 s and has time to run more than once, so a single ring shows that its clip
        // starts it once.
        Play(engine, new PlayOnObjectTrack().With(new PlayOnObjectClip("Bell"), new PlayOnObjectClip("Nobody")));

        engine.Advance(1.5);

        Assert.Equal(1, rings);
    }

    [Fact]
    public void APatternLastsUntilItsLastTapAndKeepsItsStrengthInRange()
    {
        var clip = new HapticsPatternClip
        {
            AmplitudePattern = Curve.Linear((0, -1), (0.5f, 2)),
            TransientPattern = [new(0.6, 1, 1)],
        };

        // The curve ends at 0.5 s but the last tap comes at 0.6 s, and the later of the two sets
        // the length.
        Assert.Equal(0.6, clip.Duration);
        // The curve climbs from -1 to 2 in half a second. Samples 0.125 s apart would read -1,
        // -0.25, 0.5 and 1.25, and holding them between 0 and 1 gives the four expected values.
        Assert.Equal([0, 0, 0.5, 1], HapticsPatternClip.AnimationCurveToAmplitudeArray(clip.AmplitudePattern)!);
    }

    [Fact]
    public void APresetVibratesOnceAsItsClipStarts()
    {
        using var engine = new TestEngine();
        List<HapticPreset> felt = [];
        // The subscription comes before Play so that a preset fired on the first frame is not
        // missed.
        Haptics.Current.Presets.Subscribe(felt.Add);
        Play(engine, new HapticsTrack().With(new HapticsPresetClip(HapticPreset.Heavy)));

        engine.Advance(1);

        Assert.Equal([HapticPreset.Heavy], felt);
    }

    [Fact]
    public void AFirstBootStageIsCompletedOnceUntilItsTimelineIsReset()
    {
        using var engine = new TestEngine();
        var (ftue, firstBoot) = (Stub.Of<IFtueService>(), Stub.Of<IFirstBootService>());
        var player = new TimelinePlayer([new SendFirstBootEventMarker { stepName = "intro" }]);

        player.SendAllAnalytics(ftue, firstBoot);
        // This repeat must send nothing. The call after the reset sends again, so three calls
        // produce two completions.
        player.SendAllAnalytics(ftue, firstBoot);
        player.ResetAnalytics();
        player.SendAllAnalytics(ftue, firstBoot);

        Assert.Equal(
            ["intro", "intro"],
            Stub.For(firstBoot).CallsTo(nameof(firstBoot.CompleteStage)).Select(call => call[0])
        );
    }

    /// <summary>
    /// The end cue keeps the timeline at 4 s however short its tracks are, which gives tests a
    /// known moment after which end states can be checked.
    /// </summary>
    static void Play(TestEngine engine, params Track[] tracks) =>
        engine.Add(new SceneObject("Player").Add(new TimelinePlayer([.. tracks, Cue.End(4)]))).Play();
}
