using System.Reflection;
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
