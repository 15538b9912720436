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
    public void A_forced_disconnection_holds_until_it_is_switched_off()
    {
        using var panel = Open(typeof(NakamaConnection), "Connection");
        Engine.Click("Force Disconnection");
        Engine.Click("Close Socket");
        Engine.Advance(20);
        Assert.True(Engine.Shows("No socket"));

        Engine.Click("Force Disconnection");

        Engine.UntilShown("Socket: Connected");
    }

    [Fact]
    public void A_socket_that_is_closed_with_a_hold_stays_closed_for_that_long()
    {
        using var panel = Open(typeof(NakamaConnection), "Session");
        Engine.Fill("0", "20");
        Engine.Click("Disconnect Socket");
        Engine.Advance(18);
        Assert.False(client.IsConnected);

        Engine.Until(() => client.IsConnected);
    }

    [Fact]
    public void Giving_up_the_persistent_account_starts_over_as_someone_else()
    {
        var deviceId = client.Connection.GetDeviceId();
        using var panel = Open(typeof(NakamaConnection), "Account");

        Engine.Click("Use persistent account");

        Engine.Until(() => client.Routes.Contains("/init"));
        Assert.NotEqual(deviceId, client.Connection.GetDeviceId());
    }

    [Fact]
    public void A_turn_can_be_made_to_fail()
    {
        using var panel = Open(typeof(MatchService), "Match");

        Engine.Click("Fake End Turn Invalid Moves");

        Assert.Throws<InputInvalid>(() => Engine.Run(client.Session.FullTurn("turn", []).FirstValue()));
    }

    [Fact]
    public void A_search_for_replays_says_when_it_finds_none()
    {
        using var panel = Open(typeof(ReplayService), "Replay Match");

        Engine.Click("Search");

        Engine.UntilShown("No Results");
    }

    IDisposable Open(Type feature, string group)
    {
        var panel = feature
            .Assembly.GetTypes()
            .Where(type => type.Namespace == feature.Namespace)
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.NonPublic))
            .Single(method => method.GetCustomAttribute<CheatGUIAttribute>()?.Group == group);
        return Gui.Show(new CheatGUIAttribute(group).CreateAction(panel)!(Engine.Services)!.Render);
    }
}
