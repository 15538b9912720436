/*
 * Clicks through the developer cheat panels of a signed-in client and checks that each button has
 * its effect. Open finds a panel by its group name and renders it with the engine's services,
 * after which the test works it by its visible labels. The client talks to a local server that
 * keeps its own match handling, since scripted matches are switched off. xUnit builds a new
 * instance of the class for each test, so no client is shared between them.
 */
using System.Reflection;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Replay;

namespace QuillmoorGames.Velk.Game.Tests.Network;

public sealed class DeveloperPanelTests : IDisposable
{
    readonly OnlineClient client = new OnlineClient(scriptedMatches: false).SignIn();

    TestEngine Engine => client.Engine;

    public void Dispose() => client.Dispose();

    [Fact]
    public void AForcedDisconnectionHoldsUntilItIsSwitchedOff()
    {
        using var panel = Open(typeof(NakamaConnection), "Connection");
        Engine.Click("Force Disconnection");
        Engine.Click("Close Socket");
        Engine.Advance(20);
        Assert.True(Engine.Shows("No socket"));

        // The button is a toggle, so the second click releases the hold. The test asks for no
        // reconnection itself; the client must find its own way back.
        Engine.Click("Force Disconnection");

        Engine.UntilShown("Socket: Connected");
    }

    [Fact]
    public void ASocketThatIsClosedWithAHoldStaysClosedForThatLong()
    {
        using var panel = Open(typeof(NakamaConnection), "Session");
        Engine.Fill("0", "20");
        Engine.Click("Disconnect Socket");
        // At 18 of the 20 seconds the socket must still be closed. The wait that follows then
        // needs no further click.
        Engine.Advance(18);
        Assert.False(client.IsConnected);

        Engine.Until(() => client.IsConnected);
    }

    [Fact]
    public void GivingUpThePersistentAccountStartsOverAsSomeoneElse()
    {
        var deviceId = client.Connection.GetDeviceId();
        using var panel = Open(typeof(NakamaConnection), "Account");

        Engine.Click("Use persistent account");

        // The device id is compared only once the game has gone back to its start route, because
        // the click alone does not show that the account has been replaced.
        Engine.Until(() => client.Routes.Contains("/init"));
        Assert.NotEqual(deviceId, client.Connection.GetDeviceId());
    }

    [Fact]
    public void ATurnCanBeMadeToFail()
    {
        using var panel = Open(typeof(MatchService), "Match");

        Engine.Click("Fake End Turn Invalid Moves");

        Assert.Throws<InputInvalid>(() => Engine.Run(client.Session.FullTurn("turn", []).FirstValue()));
    }

    [Fact]
    public void ASearchForReplaysSaysWhenItFindsNone()
    {
        using var panel = Open(typeof(ReplayService), "Replay Match");

        Engine.Click("Search");

        Engine.UntilShown("No Results");
    }

    IDisposable Open(Type feature, string group)
    {
        // Panels are non-public static methods, found by reflection in the feature's own
        // namespace. Single throws when no method or more than one carries the group, so a group
        // name must stay unique within that namespace.
        var panel = feature
            .Assembly.GetTypes()
            .Where(type => type.Namespace == feature.Namespace)
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.NonPublic))
            .Single(method => method.GetCustomAttribute<CheatGUIAttribute>()?.Group == group);
        return Gui.Show(new CheatGUIAttribute(group).CreateAction(panel)!(Engine.Services)!.Render);
    }
}
