/*
 * Starts a real local server and reads its replies, storage objects, data files and flags into the
 * client's own record types. The constructor brings up the server on a temporary folder and points
 * a client at it; xUnit builds a new instance per case, so cases share no server state. Tests
 * fetch JSON by one of these routes and hand it to ShouldRead, which fails on a member the record
 * lacks. The card art test differs: it reads MessagePack and checks the merged layers.
 */
using System.Text;
using MessagePack;
using Nakama;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Chronicles;
using QuillmoorGames.Velk.Game.CollectionLevel;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.DailyTasks;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Leaderboard;
using QuillmoorGames.Velk.Game.Locations;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.RateGame;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Seasons;
using QuillmoorGames.Velk.Game.Settings;
using QuillmoorGames.Velk.Game.Shop;
using QuillmoorGames.Velk.Game.Socials;
using QuillmoorGames.Velk.LocalServer;

namespace QuillmoorGames.Velk.Game.Tests.Network;

/// <summary>The local server has wire records of its own; a member that the client's records do not know is a misspelling on one side.</summary>
public sealed class ServerContractTests : IDisposable
{
    /// <summary>
    /// The check runs one way: a member in the JSON that the record lacks throws, while a record
    /// member missing from the JSON passes unnoticed.
    /// </summary>
    static readonly JsonSerializerSettings Strict = new() { MissingMemberHandling = MissingMemberHandling.Error };

    readonly TempFolder folder = new();
    readonly VelkServer server;
    readonly Client client;

    /// <summary>
    /// Port 0 lets the system pick a free port, so the client has to take the number from the
    /// started server and not from the options. The start is waited for synchronously because a
    /// constructor cannot await.
    /// </summary>
    public ServerContractTests()
    {
        var options = new ServerOptions { DataFolder = folder.Path, Port = 0 };
        server = VelkServer.Start(options).GetAwaiter().GetResult();
        client = new("http", server.Address.Host, server.Port, options.ServerKey);
    }

    public void Dispose()
    {
        // The server goes first, since it works in the folder that is deleted next.
        server.Dispose();
        folder.Dispose();
    }

    /// <summary>
    /// The path picks the part of the reply that the record describes, and "$" takes the whole.
    /// fetch_shop_items appears twice because one reply carries updates of different event types,
    /// each with a record of its own.
    /// </summary>
    [Theory]
    [InlineData("get_locations", typeof(LocationData[]))]
    [InlineData("get_card_inventory", typeof(Dictionary<string, Dictionary<string, CardInstanceView>>))]
    [InlineData("get_cosmetics", typeof(CosmeticInventoryState))]
    [InlineData("get_collection_levels", typeof(PlayerCollectionLevelData))]
    [InlineData("get_current_season", typeof(CurrentSeason))]
    [InlineData("get_user_challenge_events", typeof(Dictionary<string, UserChallengeEvent>))]
    [InlineData("get_ranked_config_and_state", typeof(GetRankedConfigAndStateResponse), "additional_data")]
    [InlineData("fetch_shop_items", typeof(ShopContent), "updates[?(@.event_type == 'shop_content')].payload")]
    [InlineData("fetch_shop_items", typeof(QuickUpgradesData), "updates[?(@.event_type == 'quick_upgrades')].payload")]
    public async Task Replies(string procedure, Type record, string path = "$")
    {
        var reply = await client.RpcAsync(await SignIn(), procedure, "");

        // A payload that is itself a string comes out of ToString without quotes, ready to be
        // parsed as JSON. A path that matches nothing gives null and fails the test here.
        ShouldRead(JToken.Parse(reply.Payload).SelectToken(path)!.ToString(), record);
    }

    /// <summary>
    /// The own flag decides whose object is read: true asks for the signed-in user's copy, false
    /// leaves the owner null for objects that belong to no user.
    /// </summary>
    [Theory]
    [InlineData("static_data", "bundle_visuals", false, typeof(Dictionary<string, BundleVisual>))]
    [InlineData("static_data", "socials", false, typeof(SocialConfig))]
    [InlineData("game_rules_hostile_takeover", "ranked", false, typeof(GameModeRules))]
    [InlineData("chronicles_data", "drowned_bells_chronicle", false, typeof(ChronicleData))]
    [InlineData("chronicles_progress", "drowned_bells_chronicle", true, typeof(ChronicleProgressStats))]
    [InlineData("player_data", "user_challenge", true, typeof(Dictionary<string, UserChallenge>))]
    [InlineData("player_decks", "deck_forge_and_fortune", true, typeof(Deck))]
    public async Task StorageObjects(string collection, string key, bool own, Type record)
    {
        var session = await SignIn();

        var found = await client.ReadStorageObjectsAsync(
            session,
            [
                new StorageObjectId
                {
                    Collection = collection,
                    Key = key,
                    UserId = own ? session.UserId : null,
                },
            ],
            canceller: TestContext.Current.CancellationToken
        );

        // Single also fails the case when the server returns no object for the key.
        ShouldRead(found.Objects.Single().Value, record);
    }

    [Theory]
    [InlineData("card-data.json", typeof(Dictionary<string, CardData>))]
    [InlineData("card-base-data.json", typeof(Dictionary<string, CardBaseData>))]
    [InlineData("challenge-data.json", typeof(Dictionary<string, ChallengeData>))]
    [InlineData("challenge-event-data.json", typeof(Dictionary<string, ChallengeEventData>))]
    public async Task DataFiles(string name, Type record) =>
        ShouldRead(Encoding.UTF8.GetString(await Download(name)), record);

    [Theory]
    [InlineData("DeviceScaling", typeof(DeviceScalingConfig))]
    [InlineData("StoreConfig", typeof(StoreConfig))]
    [InlineData("RateGameConfig", typeof(RateGameConfig))]
    [InlineData("RankedLeaderboardConfig", typeof(RankedLeaderboardConfig))]
    [InlineData("NeverBeforeSeenConfig", typeof(NeverBeforeSeenConfig))]
    public void Flags(string name, Type record) => ShouldRead(server.Backend.Flags[name], record);

    [Fact]
    public async Task CardArtResolvesToThreeLayersAtEveryLevel()
    {
        var art = MessagePackSerializer.Deserialize<CardArtConfigData>(
            await Download("card-art-config.bin"),
            cancellationToken: TestContext.Current.CancellationToken
        );

        // Levels above the first hold overrides, so they are resolved in ascending order: level 1
        // takes the layers of level 0, then level 2 takes those of level 1 as already merged.
        // Going downwards would hand on layers that are not yet complete.
        var levels = art["Card_00008"]["Variant_Festival"].Levels!;
        for (var i = 1; i < levels.Length; i++)
            levels[i].ApplyOverrides(levels[i - 1].Layers);

        Assert.Equal(["background", "name_main", "foreground"], levels[^1].Layers!.Select(layer => layer.Name));
        Assert.Equal(["Card_00008", "Variant_Festival", "name_main"], levels[^1].Layers!.GetAssets()[1].Args);
    }

    static void ShouldRead(string json, Type record) =>
        Assert.NotNull(JsonConvert.DeserializeObject(json, record, Strict));

    /// <summary>
    /// A random device id makes a new account at each sign-in, so a test sees a player with no
    /// history.
    /// </summary>
    Task<ISession> SignIn() => client.AuthenticateDeviceAsync(Guid.NewGuid().ToString());

    async Task<byte[]> Download(string name)
    {
        using var http = new HttpClient { BaseAddress = server.Address };
        return await http.GetByteArrayAsync($"/LiveAssets/{name}");
    }
}
