/*
 * Points a client under test at a loopback port by binding a configuration with one cluster,
 * "local", and a stubbed save-data service. The cluster name and device id live in variables
 * captured by the stub, so what the client stores is what it reads back later.
 */
using Games.Quillmoor.Config;
using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Game.Tests.Network;

/// <summary>The configuration and the save data of a player whose cluster is on a loopback port.</summary>
static class TestCluster
{
    /// <summary>
    /// A storedName other than "local" gives a player whose saved cluster is missing from the
    /// configuration.
    /// </summary>
    public static void BindCluster(this Bindings bindings, int port, string storedName = "local")
    {
        var cluster = new
        {
            host = "127.0.0.1",
            port,
            serverKey = "defaultkey",
            updatesUrl = $"http://127.0.0.1:{port}",
            satoriEnabled = true,
            satoriHost = "127.0.0.1",
            satoriPort = port,
            satoriAPIKey = "velk-local-liveops",
        };
        var document = JToken.FromObject(new { clusters = new { local = cluster }, @default = "local" });
        bindings.Instance<IConfigService>(new ConfigService(new BehaviorSubject<JToken>(document)));

        var name = new BehaviorSubject<string?>(storedName);
        // Null until the client stores an id, as for a player who has not signed in before.
        string? deviceId = null;
        var saveData = Stub.Of<ILocalGameDataService>();
        Stub.For(saveData)
            .Answer("GetCluster", _ => name)
            .On("SetCluster", args => name.OnNext((string?)args[0]))
            .Answer("DeviceId", _ => deviceId)
            .On("set_DeviceId", args => deviceId = (string?)args[0]);
        bindings.Instance(saveData);
    }
}
