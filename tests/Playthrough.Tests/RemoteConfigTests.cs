/*
 * Checks that parts of the interface can be withdrawn and brought back, once by flags that the
 * server holds when the game connects, and once by a developer's switches in the debug panel.
 */
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public class RemoteConfigTests
{
    [Fact]
    public void AnOperatorsFlagsWithdrawPartsOfTheInterfaceUntilTheNextConnection()
    {
        const string Flag = "RemoteConfig";
        var flags = new Dictionary<string, string>
        {
            [Flag] = """{"show_currencies": false, "show_tasks": false, "allow_name_editing": false}""",
        };
        using var game = TestGame.AtHub(new() { Flags = flags });
        var bar = game.View<TopBarViewModel>();
        Assert.False(bar.inventoryItemContainerViewModel!.SceneObject.ActiveSelf);
        Assert.False(game.Shows("Tasks"));

        game.Click(bar.settingsButton);
        game.UntilShown("Switch account");
        Assert.False(game.Shows("Change name"));

        // An empty object withdraws nothing. The socket is cut after the change, so that the game
        // connects again and meets the new flags.
        game.Server.Backend.Flags[Flag] = "{}";
        game.CutSocket();
        game.UntilShown("Change name", seconds: 20);
    }

    [Fact]
    public void ADeveloperSwitchesAPartOfTheInterfaceOffAndBackInThePanel()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        game.OpenPanel("Remote Config");
        game.Click("Tasks: True");
        game.UntilShown("Tasks: False");
        game.Click("X");
        game.UntilShown("Tasks: True");

        // Leaving by X above put the switch back to True. Leaving by Close keeps it, so the part
        // itself has to vanish.
        game.Click("Tasks: True");
        game.UntilShown("Tasks: False");
        game.Click("Close");
        game.Until(() => !game.Shows("Tasks"));
    }
}
