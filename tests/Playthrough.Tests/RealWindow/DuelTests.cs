/*
 * Lets two real windows play each other through one server. Rehearse first goes through the same
 * steps without a window and keeps a cue for each press, which the windows then wait for and
 * follow. Each window talks to the server through a relay of its own, and the messages that passed
 * there tell when a step has succeeded.
 */
using System.Text.Json.Nodes;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.LocalServer.Protocol;
using Routes = QuillmoorGames.Velk.Game.Navigation.Routes;

namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>Needs a display and xdotool, so it runs only when asked for, as <c>.ci/run</c> does.</summary>
public class DuelTests
{
    const string Ticket = "matchmaker_add";

    /// <summary>
    /// The area compared for the lobby's cues, in place of the small surroundings of the point to
    /// press.
    /// </summary>
    static readonly Rect Drawer = new(new(0, 240), new(GameWindow.Width, 280));

    [Fact(Explicit = true)]
    public async Task TwoWindowsMeetByACodeAndPlayUntilOneRetreats()
    {
        var cues = Rehearse();
        using var server = new ServerProcess();
        using TempFolder hostFolder = new(),
            guestFolder = new();
        using Relay hostRelay = new(server.Port),
            guestRelay = new(server.Port);
        using GameWindow host = new(hostFolder.Path, hostRelay),
            guest = new(guestFolder.Path, guestRelay, column: 1);
        (GameWindow Window, Relay Relay)[] sides = [(host, hostRelay), (guest, guestRelay)];
        Assert.NotEqual(host.Mouse.Window, guest.Mouse.Window);

        await host.Follow("host", [.. cues.ToTheLobby, cues.Host], () => hostRelay.Passed(Way.Out, Ticket) is not []);
        // The code is read from the host's own ticket as it went out, which spares reading it off
        // the screen.
        var code = JsonNode.Parse(hostRelay.Passed(Way.Out, Ticket)[0])![Ticket]!["string_properties"]!["lobby_code"];
        await guest.Follow("open the lobby", [.. cues.ToTheLobby, cues.Join], () => guest.Shows(cues.Code));
        await guest.Repeat(
            "enter the code",
            () => guest.Mouse.Fill(cues.Code.Point, $"{code}"),
            () => guest.Shows(cues.Enter)
        );
        await guest.Follow("join", [cues.Enter], () => guestRelay.Passed(Way.Out, Ticket) is not []);
        await host.Until("meet", () => sides.All(side => side.Relay.Passed(Way.Back, Op.Patch) is not []));

        // The opening hands, and then the first round.
        foreach (var answers in (int[])[1, 2])
        foreach (var (window, relay) in sides)
            await window.Repeat(
                "end the turn",
                () =>
                {
                    // A click on the table puts the notice about the location away.
                    window.Mouse.Click(Mouse.RestingPlace);
                    window.Mouse.Click(cues.EndTurn);
                },
                () => relay.Passed(Way.Out, Op.Input).Count >= answers
            );

        await guest.Follow("retreat", [cues.Retreat, cues.Confirm], () => HasEnded(guestRelay));
        await host.Until("hear of the retreat", () => HasEnded(hostRelay));
        // Looks at the first acknowledgement each side received.
        Assert.All(sides, side => Assert.Contains("\"valid\":true", side.Relay.Passed(Way.Back, Op.Ack)[0]));

        static bool HasEnded(Relay relay) =>
            relay.Passed(Way.Back, Op.Patch).Exists(patch => patch.Contains("/end_state"));
    }

    static Cues Rehearse()
    {
        using var game = new TestGame();
        Cue[] toTheLobby = [Cue.NewPlayer(game), Cue.Click(game, "duel", "Duel")];
        game.UntilRoute(Routes.PrivateGame);
        var play = Application.Current.Scenes.FindAll<LocationPlayAreaViewModel>().Single().button;
        // Only rehearsed, not pressed: hosting here would leave the lobby before the cues for
        // joining are taken.
        var host = Cue.Rehearse(game, "host", play, Drawer);
        var join = Cue.Click(game, "join", "Join", Drawer);
        var code = Cue.Rehearse(game, "code", "LobbyCode", Drawer);
        game.Fill("LobbyCode", "ABCD");
        // The same button as for hosting, pictured again once a code is filled in, because the
        // guest has to wait for that look.
        var enter = Cue.Rehearse(game, "enter", play);

        // The match is started directly, without an opponent from the lobby, just to picture the
        // controls for ending a turn and retreating.
        game.Open(Routes.Frontend);
        var match = game.StartMatch("""{ "mulligan": false }""");
        var endTurn = Cue.Find(game, "End turn");
        var retreat = Cue.Click(game, "retreat", match.Screen.phaseControls!.resignButton);
        var confirm = Cue.Rehearse(game, "confirm", match.Loader.confirmSurrenderDialog!.confirmButton);
        return new(toTheLobby, host, join, code, enter, endTurn, retreat, confirm);
    }

    sealed record Cues(
        Cue[] ToTheLobby,
        Cue Host,
        Cue Join,
        Cue Code,
        Cue Enter,
        Vector2 EndTurn,
        Cue Retreat,
        Cue Confirm
    );
}
