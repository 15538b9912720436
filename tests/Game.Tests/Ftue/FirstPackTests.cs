/*
 * Plays the first pack's sequence with stubbed services that supply neither a deck nor a
 * configuration. The pack must still open, empty, run for the length of its animation and report
 * its timeline complete. Install supplies the stubs when the engine is built, and their recorded
 * calls are read at the end.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.FirstBoot;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Tests.Ftue;

public class FirstPackTests
{
    const string Id = "first_pack";

    [Fact]
    public void WithNeitherDeckNorConfigurationAnEmptyPackPlaysToItsEnd()
    {
        using var engine = new TestEngine(Install);
        engine.ExpectError("before it was needed");
        var screen = new FancyFtueGachaPackScreenViewModel();
        var pack = new SceneObject("Pack", screen);
        // This two-second animation sets the pace: the task must be unfinished after 1 s and done
        // within 2 s more.
        screen.playableDirector = pack.Add(new TimelinePlayer([Animate.Scale.Of(pack).From(0).To(1, 2)]));
        var sequence = pack.Add(
            new FancyFtueGachaPackSequenceController { id = Id, fancyFtueGachaPackScreen = screen }
        );
        // The pack goes in inactive and three seconds pass, longer than its animation, so the
        // playback measured below must come from PlayAsync.
        pack.SetActive(false);
        engine.Add(pack);
        engine.Advance(3);

        var playing = sequence.PlayAsync();
        engine.Advance(1);
        Assert.False(playing.IsCompleted);
        engine.Run(playing, seconds: 2);

        Assert.Empty(screen.Model!.FancyGachaCardContainerModel.Models!);
        Assert.Equal([Id], Assert.Single(Stub.For(engine.Get<IFtueService>()).CallsTo("CompleteTimeline")));
    }

    static void Install(Bindings bindings)
    {
        var tutorial = Stub.Of<IFtueService>();
        // The caller receives a disposable that does nothing, so it has something to dispose of
        // when the timeline ends.
        Stub.For(tutorial).Answer(nameof(tutorial.SetTimelineAvailable), _ => Disposable.Empty);
        bindings.Instance(tutorial);
        bindings.Instance(Stub.Of<IFirstBootService>());
        bindings.Instance(Stub.Of<IDeckService>());
        bindings.Instance(Stub.Of<ICardDataService>());
        bindings.Instance(Stub.Of<ICardCollectionService>());
        bindings.Instance(Stub.Of<INakamaConnection>());
    }
}
