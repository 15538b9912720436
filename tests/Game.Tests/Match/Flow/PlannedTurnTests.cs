/*
 * Checks PlannedTurn, which keeps the cards a player has placed for the current request until the
 * server accepts or refuses them. Follow feeds it each new state, the Queue and Update methods
 * change the plan, and EndTurn presses the button that sends it. The test plays the server: it
 * invokes the callback given to FullTurnBackup, or raises an error on the subject returned by
 * FullTurn. The constructor has already followed the request named 'first', so the tests start
 * with an open, empty plan.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public sealed class PlannedTurnTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly IMatchService server = Stub.Of<IMatchService>();
    readonly IFtueService tutorial = Stub.Of<IFtueService>();
    /// <summary>
    /// Receives each banner the plan publishes, so that tests can count what the player was told.
    /// </summary>
    readonly List<InvalidInputBannerModel> refusals = [];
    readonly PlannedTurn plan;
    /// <summary>
    /// Replaced at each FullTurn call, so it always belongs to the latest turn sent. A test has to
    /// end a turn before answering through it.
    /// </summary>
    Subject<Unit> answer = new();

    public PlannedTurnTests()
    {
        Stub.For(server).Answer("FullTurn", _ => answer = new());
        var services = Container.Build(bindings =>
        {
            bindings.Instance(server);
            bindings.Instance(Stub.Of<INakamaConnection>());
            bindings.Instance(tutorial);
            bindings.Instance(Stub.Of<IErrorService>());
        });
        var stages = services.Inject(new TutorialStages("lesson", isLesson: false));
        var banner = new Subject<InvalidInputBannerModel>();
        banner.Subscribe(refusals.Add);
        plan = services.Inject(new PlannedTurn(stages, playOneCard: null, isLearning: false, banner));
        plan.Follow(Asking("first"), player: 0);
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void AChangeThatTheServerRefusesIsTakenBackWithAWord()
    {
        Assert.True(plan.QueuePlaceCard("first", card: 1, "left"));
        Assert.True(plan.QueuePlaceCard("first", card: 2, "right"));
        // Refused because card 2 has the right slot; the next call fails because its request is
        // not the current one. Neither may alter the plan or send a backup, which is why only two
        // backups are counted.
        Assert.False(plan.UpdatePlaceCard("first", card: 1, "right"));
        Assert.False(plan.QueuePlaceCard("a request from before", card: 3, "middle"));
        Assert.Equal([new(1, "left"), new(2, "right")], plan.Actions);

        var backups = Stub.For(server).CallsTo("FullTurnBackup");
        // The third argument of the last backup is the callback for a refusal. Invoking it takes
        // back card 2 alone and shows one banner.
        Assert.Equal(2, backups.Count);
        ((Action)backups[^1][2]!)();
        Assert.Equal([new(1, "left")], plan.Actions);
        Assert.Single(refusals);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AClientThatHasStartedAnewTakesTheTurnFromTheServer(bool hasEnded)
    {
        var state = Asking("second");
        // Opens the second request with nothing planned. The same state then comes back with a
        // turn stored by the server, which must be adopted although this plan never queued card 4.
        plan.Follow(state, player: 0);
        state.Teams[0].PlannedTurn = new() { Id = "second", Cards = [new() { CardId = 4, SlotId = "left" }] };
        state.InputRequired!.Payloads[0].Complete = hasEnded;
        plan.Follow(state, player: 0);

        Assert.Equal([new(4, "left")], plan.Actions);
        Assert.Equal(hasEnded, plan.IsLocked);
    }

    /// <summary>
    /// A banner is due only when the card is still in hand, as in the last two cases. If it was
    /// played the turn did arrive, and nothing needs to be said.
    /// </summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, false)]
    public void ATurnThatCameTooLateIsToldOfAndNotBlamedOnThePlayer(bool wasEnded, bool cardWasPlayed)
    {
        plan.QueuePlaceCard("first", card: 1, "left");
        if (wasEnded)
            EndTurn();
        var next = HudRig.Turn(state => (state.InputRequired, state.Teams[0].TimedOut) = (null, true));
        if (!cardWasPlayed)
            next.Teams[0].Hand.Add(1);
        var shown = plan.Follow(next, player: 0);

        Assert.Equal(cardWasPlayed ? [] : [InputError.TooLate], refusals.Select(refusal => refusal.ErrorType));
        // The flag is cleared in the state given to the screen whether or not a banner appeared,
        // so the player is not blamed for timing out.
        Assert.False(shown.Teams[0].TimedOut);
    }

    [Fact]
    public void AnEndedTurnStandsUntilItIsRefusedOrTheMatchGoesOn()
    {
        plan.QueuePlaceCard("first", card: 1, "left");
        EndTurn();
        Assert.True(plan.IsLocked);
        Assert.False(plan.QueuePlaceCard("first", card: 2, "right"));

        answer.OnError(new InputInvalid("no"));
        // The refusal takes effect only once the engine has stepped. It unlocks the plan but keeps
        // the cards, so the player can try again.
        engine.Step();
        Assert.False(plan.IsLocked);
        Assert.Equal([new(1, "left")], plan.Actions);
        Assert.Empty(Stub.For(tutorial).CallsTo("TrackFtueMatchStageWithMatchId"));

        // The next state can be here before the answer.
        EndTurn();
        // Moving on to another request counts as acceptance, although the answer is still open.
        // Only now is the tutorial stage tracked, and only once.
        plan.Follow(Asking("second"), player: 0);
        Assert.False(plan.IsLocked);
        Assert.Empty(plan.Actions);
        Assert.Single(Stub.For(tutorial).CallsTo("TrackFtueMatchStageWithMatchId"));
    }

    static GameState Asking(string request) => HudRig.Turn(state => state.InputRequired!.Id = request);

    /// <summary>
    /// Ends the turn through the real button, which takes a screen model and a game to attach to.
    /// It is built on the request 'first', so it suits only tests that are still in that request.
    /// </summary>
    void EndTurn()
    {
        var game = HudRig.GameOf(Asking("first"), last: null);
        var screen = new MatchScreenModel(game, [], null, null, null);
        plan.Attach(screen, game, stage: null);
        Assert.Null(screen.PhaseControlsModel.EndTurnButtonModel.YieldPressed!());
    }
}
