/*
 * Checks how news from the server and the player's own changes are put in order and applied.
 * Stubbed handlers record or answer what ServerResponseService and ServerChanges ask of them, and
 * local functions at the end of a test play the server, steered by captured variables. They throw
 * NoAnswer when no reply came, which leaves open whether a change was made, and ClientException
 * when the server refused it. The last test covers ReliableSubject alone, which needs no engine.
 */
using Nakama;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Reactive;

namespace QuillmoorGames.Velk.Game.Tests.Data;

public sealed class ServerResponseTests
{
    [Fact]
    public void ANotificationThatCannotBeAppliedIsKeptAndHoldsUpNoOther()
    {
        using var engine = new TestEngine();
        engine.ExpectError("JsonReaderException");
        var server = new ScriptedConnection();
        var offline = new Subject<IReadOnlyList<IApiNotification>?>();
        server.Calls.Answer("OfflineNotificationList", _ => offline);
        List<int> applied = [];
        var wallet = Stub.Of<IServerResponseHandler>();
        Stub.For(wallet)
            .On(
                "ProcessServerResponse",
                args => applied.AddRange(((ServerResponse)args[0]!).PayloadsOf<int>("wallet"))
            );
        using var changes = new ServerChanges(Stub.Of<IErrorService>());
        using var service = new ServerResponseService(server.Connection, [wallet], changes);
        // The payload is itself JSON inside a string, so '7' yields the number 7, while the 'x'
        // used below cannot be parsed.
        var sound = Notification(3, "{updates: [{event_type: 'wallet', payload: '7'}]}");

        // The first has unreadable content, the second an unreadable payload, and the third good
        // content under another code. Only the last may be applied and deleted; a single 7 shows
        // that the third was passed over.
        offline.OnNext([
            Notification(3, "not json"),
            Notification(3, "{updates: [{event_type: 'wallet', payload: 'x'}]}"),
            Notification(1, sound.Content),
            sound,
        ]);

        Assert.Equal([7], applied);
        Assert.Same(sound, Assert.Single(server.Calls.CallsTo("DeleteNotifications"))[0]);
    }

    [Fact]
    public void ChangesArriveInTheirOrderAndARefusalHoldsUpNone()
    {
        using var engine = new TestEngine();
        using var changes = new ServerChanges(Stub.Of<IErrorService>());
        List<string> arrived = [];
        var isLineDead = true;

        // While the line is dead the first change gets no answer and is tried again, and the later
        // ones wait behind it. Nothing has arrived after five seconds.
        var first = changes.Make(name: null, () => Send("first"));
        var refused = changes.Make("refused", () => Send("refused"));
        var last = changes.Send(() => Send("last"));
        // A change of this name is still waiting, so this one is cancelled and its action never
        // runs.
        var sameAgain = changes.Make("refused", () => Send("refused again"));
        engine.Advance(5);
        Assert.Empty(arrived);

        isLineDead = false;
        engine.Run(Wait.All(first, last));
        // The refusal reaches only the caller of that change. It was recorded before it threw, so
        // the final list shows it in its place with "last" after it.
        Assert.Throws<ClientException>(() => engine.Run(refused));
        Assert.Throws<OperationCanceledException>(() => engine.Run(sameAgain));
        Assert.Equal(["first", "refused", "last"], arrived);

        async Task Send(string change)
        {
            await Wait.NextFrame();
            if (isLineDead)
                throw new NoAnswer();
            arrived.Add(change);
            if (change == "refused")
                throw new ClientException("refused");
        }
    }

    [Fact]
    public void WhatIsReadWhileAChangeIsMadeDoesNotOutliveIt()
    {
        using var engine = new TestEngine();
        // The first number is the balance on the server, the second what the player sees.
        var (balance, shown) = (500, 500);
        var wallet = Stub.Of<IServerResponseHandler>();
        Stub.For(wallet).Answer("Reread", _ => Read());
        using var changes = new ServerChanges(Stub.Of<IErrorService>()) { Features = [wallet] };

        // This reading takes 500 at once and would show it after one second. The spending runs
        // from 0.1 to 0.6 and sets both numbers to 100. The loop watches the two seconds after
        // that, in which the outdated 500 must not appear.
        changes.Reread().Forget();
        engine.Advance(0.1);
        engine.Run(changes.Send(Spend));
        for (var tenths = 0; tenths < 20; tenths++)
        {
            Assert.Equal(100, shown);
            engine.Advance(0.1);
        }

        async Task Spend()
        {
            await Wait.Seconds(0.5f);
            shown = balance = 100;
        }

        async Task Read()
        {
            // Taken before the wait, like an answer that the server put together before the
            // change.
            var read = balance;
            await Wait.Seconds(1);
            shown = read;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFeatureOutOfReachHoldsUpOnlyWhatCannotBeKnownWithoutIt(bool isSilent)
    {
        using var engine = new TestEngine();
        var (isBack, shown, made) = (false, 0, 0);
        var (lost, sound) = (Stub.Of<IServerResponseHandler>(), Stub.Of<IServerResponseHandler>());
        // The feature either never answers until it is back or fails at once.
        Stub.For(lost).Answer("Reread", _ => isSilent ? Wait.Until(() => isBack) : RefuseUntilBack());
        Stub.For(sound).Answer("Reread", _ => ReadSlowly());
        using var changes = new ServerChanges(Stub.Of<IErrorService>()) { Features = [lost, sound] };
        changes.Reread().Forget();
        engine.Advance(0.1);

        // It is waited for once, and not for each change anew.
        var quick = Wait.All(Enumerable.Range(0, 5).Select(_ => changes.Send(() => Task.FromResult(++made))));
        engine.Advance(6);
        Assert.True(quick.IsCompletedSuccessfully);

        // The change is made but its answer is lost. The second argument names the feature to read
        // again and the condition that proves the change: once the reading shows 6, the change
        // counts as done and is not sent again.
        var told = changes.Send(LoseAnswer, new(sound, () => shown == 6));
        engine.Advance(10);
        Assert.True(told.IsCompletedSuccessfully);

        // The condition is true as soon as the action has run, yet the change has to stay open,
        // because the feature it depends on has not been read since.
        var untold = changes.Send(LoseAnswer, new(lost, () => made == 7));
        engine.Advance(30);
        Assert.False(untold.IsCompleted);

        isBack = true;
        engine.Run(untold);
        // Five quick changes and two with lost answers make 7, so none was sent twice.
        Assert.Equal(7, made);

        async Task ReadSlowly()
        {
            await Wait.Seconds(1);
            shown = made;
        }

        Task RefuseUntilBack() => isBack ? Task.CompletedTask : Task.FromException(new NoAnswer());

        Task LoseAnswer()
        {
            made++;
            return Task.FromException(new NoAnswer());
        }
    }

    [Fact]
    public void WhatWasPublishedUnheardReachesTheNextSubscriberOnly()
    {
        using var states = new ReliableSubject<int>();
        List<int> first = [],
            second = [];
        states.OnNext(1);
        states.OnNext(2);

        // The first subscriber receives the stored 1 and 2, the second joins too late for them,
        // and both get 3. The 4 is published when nobody listens and waits for the next
        // subscription.
        using (states.Subscribe(first.Add))
        using (states.Subscribe(second.Add))
            states.OnNext(3);
        states.OnNext(4);
        states.Subscribe(second.Add);

        Assert.Equal([1, 2, 3], first);
        Assert.Equal([3, 4], second);
    }

    static IApiNotification Notification(int code, string content) =>
        ScriptedConnection.Like<IApiNotification>(new { Code = code, Content = content });
}
