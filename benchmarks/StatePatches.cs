/*
 * Records the state patches of a real match as raw bytes, then replays them repeatedly through a
 * fresh store. Each sample covers a patch's share of the deserialising, its application to the
 * store and whatever the store's subscribers do during that call, where BuildModel makes the
 * screen's model. The played match supplies only the player indices and the match's id.
 */
using System.Collections.Concurrent;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The patches of a real match, each taken again from its message's bytes to the model of the screen.</summary>
static class StatePatches
{
    const int Repeats = 20;

    public static void Run(Report report)
    {
        using var game = TestGame.AtHub(new() { Seed = 1 });
        // A concurrent queue, so that messages may be added from a thread other than the one
        // playing the match.
        var messages = new ConcurrentQueue<byte[]>();
        using var listening = game.Get<INakamaConnection>()
            .MatchState.Where(message => message?.OpCode == MatchStateOpCodes.StatePatch)
            .Subscribe(message => messages.Enqueue(message!.State));
        var match = game.StartMatch();
        match.PlayToTheEnd();

        var patches = new Samples();
        for (var repeat = 0; repeat < Repeats; repeat++)
            Replay(game, match.Model, messages, patches);
        report.Under("a state patch, from bytes to screen model, 99th percentile", patches.Percentile(99), 3, "ms");
        // Each replay adds the same number of samples, so dividing by the repeats gives the
        // patches of one match.
        Report.Note($"{patches.Count / Repeats} patches, {Repeats} times: {patches}");
    }

    static void Replay(TestGame game, GameModel played, IEnumerable<byte[]> messages, Samples patches)
    {
        var (cards, locations) = (game.Get<ICardDataService>(), game.Get<IGameLocationService>());
        var store = new GameStateStore();
        GameState? last = null;
        using var showing = store.GameState.Where(state => state.UpdateIndex >= 0).Subscribe(BuildModel);
        foreach (var bytes in messages)
        {
            var started = Stopwatch.GetTimestamp();
            var batch = MatchService.Deserialise<StatePatchMessage>(bytes).Patches!;
            // One message can hold several patches, so its reading time is split evenly: 0.6 ms
            // for three patches adds 0.2 ms to each.
            var reading = Stopwatch.GetElapsedTime(started) / batch.Length;
            // Skips patches that are not newer than the last state shown. The filter runs lazily,
            // just before each patch is applied, so it sees the value of last that BuildModel has
            // set by then. Before the first state it compares with -1, which lets index 0 through.
            foreach (var patch in batch.Where(patch => patch!.UpdateIndex > (last?.UpdateIndex ?? -1)))
                patches.Add(reading + Measure.Duration(() => store.ApplyDelta(patch!.UpdateIndex, patch.Patch)));
        }

        void BuildModel(GameState state)
        {
            var input = new InputState();
            // Here last is still the previous state, or null for the first. It must be replaced
            // only after the model is built.
            var model = new GameModel(
                state,
                last,
                played.PlayerIndex,
                played.OpponentIndex,
                played.MatchId,
                input,
                new(),
                cards,
                false,
                null
            );
            new MatchScreenModel(model, locations.GetLocations(), input, null, null).Dispose();
            last = state;
        }
    }
}
