/*
 * Plays short cut scenes in the shell and checks how they hold, skip, end and lead into a match.
 * The constructor stubs the tutorial service so that due names the timeline to play: Start adds a
 * sequence, which stays inactive until due carries its id, and completing the timeline sets due
 * back to null. LeadToAMatch adds a tutorial match that follows the cut scene. The waits in each
 * test are chosen to fit the marker times, so the two must be changed together.
 */
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Playables;
using QuillmoorGames.Velk.Game.Playables.Analytics;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class CutSceneTests : ShellFixture
{
    const string Id = "intro";
    const string Line = "Six clans, one seat, and the tide is turning. Which of them will you back?";

    readonly BehaviorSubject<string?> due = new(null);
    readonly BehaviorSubject<bool> connected = new(true);

    public CutSceneTests()
    {
        Stub.For(Ftue)
            .Answer(nameof(IFtueService.CurrentTimelineToPlay), _ => due)
            .Answer(nameof(IFtueService.SetTimelineAvailable), _ => Disposable.Empty)
            .On(nameof(IFtueService.CompleteTimeline), _ => due.OnNext(null));
        Stub.For(Connection).Answer(nameof(INakamaConnection.Connected), _ => connected);
        Stub.For(ServerStrings).Answer(nameof(IServerLocalisationService.GetString), _ => Line);
        // Navigation comes after the stubbing, so that whatever the route asks of these services
        // already has its answer.
        Go(Routes.Init);
    }

    /// <summary>
    /// The second argument of each call is the step name.
    /// </summary>
    IEnumerable<object?> Analytics =>
        Stub.For(Ftue).CallsTo(nameof(IFtueService.SendFtueAnalytic)).Select(call => call[1]);

    FrontendTimelineSequence Start(Timeline timeline, params ISceneNode[] stage)
    {
        var sequence = Engine.Add(CutScenes.Sequence(Id, timeline, stage));
        Assert.False(sequence.SceneObject.ActiveSelf);
        due.OnNext(Id);
        return sequence;
    }

    /// <summary>
    /// The answer to HasFtueMatch has to fill the out argument as well as return true. Assigning
    /// args[0] does the first, and the null check on the assigned value does the second.
    /// </summary>
    void LeadToAMatch() =>
        Stub.For(Ftue)
            .Answer(nameof(IFtueService.HasFtueMatch), args => (args[0] = "step") is not null)
            .Answer(nameof(IFtueService.GetFtueStep), _ => new FtueStep { FrontendTimelineSequence = Id })
            .Answer(nameof(IFtueService.PlayFtueMatchFromStepId), _ => Task.FromResult<OpponentInfo?>(null));

    void TapAnywhere() => Engine.Click(new Vector2(270, 600));

    [Fact]
    public void ALineHoldsTheCutSceneUntilItIsRead()
    {
        var speech = CutScenes.Speech.Build();
        var sequence = Start([speech.Say(0.1, new() { SpeechLocString = "line" }), Cue.End(0.5)], Backdrop(), speech);
        Engine.Advance(0.5);

        // The first tap does not dismiss the line. The prompt appears, and the cut scene is still
        // held two seconds later although its end cue lies at 0.5; only the second tap lets it go
        // on.
        TapAnywhere();
        Engine.UntilShown("Click to continue");
        Engine.Advance(2);
        Engine.Screenshot("shell/cut-scene");
        Assert.True(BaseTimelineSequence.IsPlaying);

        TapAnywhere();
        Engine.Until(() => !sequence.SceneObject.ActiveSelf, seconds: 1);
        Assert.Equal((false, null, Routes.Init), (BaseTimelineSequence.IsPlaying, due.Value, Path));
    }

    [Fact]
    public void SkippingTakesASecondPressInTimeAndReportsEachStepOnce()
    {
        var sequence = Start([
            new SendAnalyticsEventMarker { Time = 0, stepName = "seen" },
            new SendAnalyticsEventMarker { Time = 20, stepName = "skipped" },
            new NextSkipMarker { Time = 30, requireConfirm = true },
        ]);

        // The first press only asks for confirmation. After 3.1 seconds that has lapsed, so the
        // second press asks again, and the third, 0.3 seconds later, confirms. The marker at 20 is
        // jumped over but still reported, and the one at 0 is not reported twice.
        Engine.Click("Skip");
        Engine.Advance(3.1);
        Engine.Click("Skip");
        Engine.Advance(0.3);
        Engine.Screenshot("shell/cut-scene-skip");
        Assert.True(BaseTimelineSequence.IsPlaying);

        Engine.Click("Skip");
        Engine.Until(() => !sequence.SceneObject.ActiveSelf, seconds: 1);
        Assert.Equal(["seen", "skipped"], Analytics);
    }

    [Fact]
    public void TheMatchThatFollowsIsMadeWhileTheCutSceneIsLeavingAndOpensOnceItHasLeft()
    {
        LeadToAMatch();

        // The match is requested once the marker at 0.2 has passed. At 0.7 the request is out, yet
        // the route must not change before the cut scene ends at 1.
        Start([new FinishBlockingMarker { Time = 0.2 }, Cue.End(1)]);
        Engine.Advance(0.7);
        Assert.Single(Stub.For(Ftue).CallsTo(nameof(IFtueService.PlayFtueMatchFromStepId)));
        Assert.Equal(Routes.Init, Path);
        Engine.Until(() => Shown.Contains("Match"), seconds: 1);

        Assert.True(History.GetCurrentHistoryState().Parameters!.GetParam<bool>(Consts.NavigationParams.IsFtue));
        Assert.Equal(["ftue_match_created"], Analytics);
    }

    [Fact]
    public void SkippingToTheMatchShowsNothingThatThePlayerHasNotSeen()
    {
        LeadToAMatch();
        var unseen = Backdrop();

        Start([Cue.Show(unseen, from: 20, until: 30), new NextSkipMarker { Time = 30 }], unseen);
        Engine.Click("Skip");
        // The wait stops at whichever comes first. If the skip from 0 to 30 let the backdrop from
        // 20 appear, the match would not be shown yet and the assertion below would fail.
        Engine.Until(() => unseen.SceneObject.ActiveSelf || Shown.Contains("Match"), seconds: 1);

        Assert.Contains("Match", Shown);
    }

    [Fact]
    public void WithoutAConnectionTheCutSceneEndsInAnError()
    {
        connected.OnNext(false);

        Start([Cue.End(0.5)]);
        Engine.Advance(6);

        // Single also fails when the same loss of connection is reported twice.
        Assert.IsType<MatchMakingDisconnectNoInternet>(Reported.Single());
    }
}
