/*
 * Checks how DeltaStore turns batches of deltas into successive states. Fixed examples pin down
 * the path dialect, a GameState test checks which objects successive states share, and random
 * batches check that a failing batch leaves no trace. Most tests begin with Seeded, apply a batch
 * and compare the state as JSON text, in which the order of members counts.
 */
using CsCheck;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match.Diffing;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Tests.Match;

public sealed class DeltaStoreTests
{
    /// <summary>
    /// The cases differ from a strict JSON patch. A '-' on an absent path creates the list, add at
    /// an existing index overwrites instead of inserting, the empty segment in '//map' is skipped
    /// and '~1' is kept as written. Replacing past the end of a list, adding '-' to a map and
    /// removing an absent member change nothing and do not throw.
    /// </summary>
    [Theory]
    [InlineData("{op:'add',path:'/new/-',value:1}", "{list:[1,2],map:{a:1},new:[1]}")]
    [InlineData("{op:'add',path:'/list/1',value:9}", "{list:[1,9],map:{a:1}}")]
    [InlineData("{op:'replace',path:'/list/2',value:9}", "{list:[1,2],map:{a:1}}")]
    [InlineData("{op:'replace',path:'//map/a~1b',value:null}", "{list:[1,2],map:{a:1,'a~1b':null}}")]
    [InlineData("{op:'add',path:'/map/-',value:9}", "{list:[1,2],map:{a:1}}")]
    [InlineData("{op:'remove',path:'/list/0'}", "{list:[2],map:{a:1}}")]
    [InlineData("{op:'remove',path:'/map/absent'}", "{list:[1,2],map:{a:1}}")]
    public void DeltasFollowTheDialectOfTheServer(string delta, string expected)
    {
        var store = Seeded();

        // An index of -1 means the one after the current: the seeded state has 0, so this gives 1,
        // even when the delta itself has no effect.
        store.ApplyDelta(-1, [JsonConvert.DeserializeObject<Delta>(delta)]);

        Assert.Equal(JObject.Parse(expected).ToString(Formatting.None), Text(store));
        Assert.Equal(1, store.GetCurrentState().UpdateIndex);
    }

    [Fact]
    public void StatesShareTheFixedDataOfTheMatchAndEachCardUntilADeltaReachesIntoIt()
    {
        var store = new DeltaStore<GameState>();

        After("{op:'add',path:'/teams',value:[{cards:[{id:'fox'},{id:'owl'}]}]}");
        var first = After("{op:'add',path:'/static_game_state',value:{player_names:{'0':'Ann'},location:'docks'}}");
        var second = After("{op:'replace',path:'/teams/0/cards/0/id',value:'cat'}");
        // The first delta of this batch is valid and the second is not, since a round number
        // cannot be 'x'. The card must therefore still be 'cat' in the next state, not 'dog'.
        Assert.ThrowsAny<JsonException>(() =>
            After("{op:'replace',path:'/teams/0/cards/0/id',value:'dog'}", "{op:'add',path:'/round_number',value:'x'}")
        );
        var third = After("{op:'replace',path:'/static_game_state/player_names/0',value:'Bea'}");

        // The delta in between touched only a card, so the static data must be the same object and
        // not merely an equal one.
        Assert.Same(first.StaticGameState, second.StaticGameState);
        Assert.Equal(("Ann", "Bea"), (second.StaticGameState!.PlayerNames[0], third.StaticGameState!.PlayerNames[0]));
        Assert.Same(first.Teams[0].Cards[1], second.Teams[0].Cards[1]);
        Assert.Equal(("fox", "cat"), (first.Teams[0].Cards[0].Id, second.Teams[0].Cards[0].Id));
        Assert.Equal("cat", third.Teams[0].Cards[0].Id);
        Assert.Same(first.Teams[0].Cards[1], third.Teams[0].Cards[1]);

        GameState After(params string[] batch)
        {
            store.ApplyDelta(-1, Array.ConvertAll(batch, JsonConvert.DeserializeObject<Delta>));
            return store.GetCurrentState();
        }
    }

    [Fact]
    public void AnyBatchIsAppliedWholeOrNotAtAll()
    {
        // Mixes segments that hit the seeded list and map with ones that miss, run past the end or
        // are empty, so that many batches fail partway.
        var path = Gen.OneOf("list", "map", "a", "0", "7", "-", "-1", "")
            .Array[1, 3]
            .Select(segments => "/" + string.Join('/', segments));
        var value = Gen.OneOf("1", "[]", "{a:[0]}", "null").Select(JToken.Parse);
        var delta = Gen.Select(
            value,
            Gen.Int[0, 3],
            path,
            (json, op, at) => new Delta(json, (DeltaOperationType)op, null, at)
        );

        delta
            .Array[1, 4]
            .Sample(
                batch =>
                {
                    var store = Seeded();
                    var before = Text(store);
                    // A failure is allowed for any batch. What matters is that the index and the
                    // text then stay as they were.
                    var failed = Record.Exception(() => store.ApplyDelta(1, batch)) is not null;

                    Assert.Equal(failed ? 0 : 1, store.GetCurrentState().UpdateIndex);
                    // Reads as: if the batch failed, the text is unchanged.
                    Assert.True(!failed || Text(store) == before);
                },
                iter: 2000,
                threads: 1
            );
    }

    static DeltaStore<Document> Seeded()
    {
        var store = new DeltaStore<Document>();
        store.ApplyDelta(
            0,
            JsonConvert.DeserializeObject<Delta[]>(
                "[{op:'add',path:'/list',value:[1,2]},{op:'add',path:'/map',value:{a:1}}]"
            )
        );
        return store;
    }

    static string Text(DeltaStore<Document> store) => JsonConvert.SerializeObject(store.GetCurrentState());

    sealed class Document : IDeltaState
    {
        /// <summary>
        /// Left out of the JSON, so Text compares only the document's own members and the index is
        /// checked separately.
        /// </summary>
        [JsonIgnore]
        public int UpdateIndex { get; set; }

        /// <summary>
        /// Collects the members that have no property of their own, which lets the document take
        /// whatever shape the deltas give it.
        /// </summary>
        [JsonExtensionData]
        public Dictionary<string, JToken> Members { get; } = [];
    }
}
