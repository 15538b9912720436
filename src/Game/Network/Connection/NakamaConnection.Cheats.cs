/*
 * Draws the developer panels for the connection, the account and the session, and carries out what
 * their buttons ask for. The static methods marked CheatGUI are the entry points, and the Draw
 * methods are the pieces they are put together from. The controls are redrawn from live values
 * each time and return what the user has just chosen, which is written straight back. Buttons
 * start asynchronous work without waiting for it, so a panel shows the result only when it is
 * drawn again.
 */
using System.Globalization;
using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    [CheatGUI("Connection")]
    static void CheatGUI(NakamaConnection connection, INavigationService navigation)
    {
        // This switch is reached without an instance, so it is not tied to the connection passed
        // in.
        ForceDisconnection.Value = Gui.Toggle(ForceDisconnection.Value, "Force Disconnection");
        connection.DrawSocket();
        connection.DrawSession();
        connection.DrawPersistentAccountToggle(navigation);
        var procedures = connection.procedures;
        Gui.Label($"Next Response Delay: {procedures.NextResponseDelay}s");
        // The slider gives fractions but the delay is kept in whole seconds, from 0 to 60: 2.6 is
        // stored as 3.
        procedures.NextResponseDelay = (int)MathF.Round(Gui.Slider(procedures.NextResponseDelay, 0, 60));

        var userId = connection.GetSession()?.UserId ?? "";
        Gui.Label("Profile Id:");
        // The row stays open to the end of the method, which puts the id and its button side by
        // side.
        using var row = Gui.Row();
        Gui.Label(userId);
        if (Gui.Button("Copy"))
            StringUtils.CopyToClipboard(userId);
    }

    [CheatGUI("Account")]
    static void AccountCheatGUI(NakamaConnection connection, INavigationService navigation)
    {
        if (Gui.Button("Delete Account"))
            connection.DeleteAccount().Forget();
        connection.DrawPersistentAccountToggle(navigation);
    }

    [CheatGUI("Session")]
    static void CheatGUISession(NakamaConnection connection)
    {
        DrawSessionDetails(connection.GetSession());
        using (Gui.Row())
        {
            Gui.Label("Block reconnection (secs):");
            // The field is refilled from the stored number at each drawing. NumberStyles.None
            // admits digits only, so "12" sets 12, while an empty field, "-5" or a number too
            // large for an int changes nothing.
            var typed = Gui.TextField(connection.reconnection.HoldSeconds.ToString(CultureInfo.InvariantCulture));
            if (int.TryParse(typed, NumberStyles.None, CultureInfo.InvariantCulture, out var seconds))
                connection.reconnection.HoldSeconds = seconds;
        }

        if (Gui.Button("Disconnect Socket"))
            connection.reconnection.DisconnectAndHold();

        // Read once, so that the check, the disabled state and the id used below all concern the
        // same match even if it is left meanwhile.
        var current = connection.match.Value;
        using var disabled = Gui.Disabled(current is null);
        // Runs the real handling with the current match's id: a stored replay is loaded if there
        // is one, and otherwise the error is shown and the player is led to the hub, or to the
        // tutorial match again.
        if (Gui.Button("Handle Match Not Found") && current is not null)
            connection.lostMatch.HandleMatchNotFound(new MatchNotFound(), current.Id).Forget();
    }

    static void DrawSessionDetails(ISession? current)
    {
        if (current is null)
        {
            Gui.Label("No Session");
            return;
        }

        Gui.Label("User ID: " + current.UserId);
        Gui.Label("Username: " + current.Username);
        // Expiry times are Unix seconds in UTC, shown here in the device's local time.
        Gui.Label($"Session Expire: {DateTimeOffset.FromUnixTimeSeconds(current.ExpireTime).LocalDateTime}");
        Gui.Label($"Refresh Expire: {DateTimeOffset.FromUnixTimeSeconds(current.RefreshExpireTime).LocalDateTime}");
    }

    void DrawSocket()
    {
        using var row = Gui.Row();
        // The socket is taken into a local, so its state cannot turn null between the label's
        // checks.
        if (socket.Current is not { } open)
        {
            Gui.Label("No socket");
            return;
        }

        Gui.Label(
            "Socket: "
                + (
                    open.IsConnected ? "Connected"
                    : open.IsConnecting ? "Connecting..."
                    : "Disconnected"
                )
        );
        if (Gui.Button("Close Socket"))
            Disconnect().Forget();
    }

    void DrawSession()
    {
        using var row = Gui.Row();
        if (session.Current is not { } current)
        {
            Gui.Label("No session");
            return;
        }

        Gui.Label("Session: " + (current.IsExpired ? "Expired" : "OK"));
        if (Gui.Button("Close Session"))
            CloseSession().Forget();
    }

    void DrawPersistentAccountToggle(INavigationService navigation)
    {
        // The toggle returns the value it was given unless it has just been clicked, so what
        // follows runs once per click and not at each drawing.
        if (Gui.Toggle(UsePersistentAccount, "Use persistent account") == UsePersistentAccount)
            return;

        UsePersistentAccount = !UsePersistentAccount;
        StartOver(navigation).Forget();
    }

    /// <summary>
    /// The session is cleared only after LogOut has finished; if that throws, it stays as LogOut
    /// left it.
    /// </summary>
    async Task CloseSession()
    {
        await LogOut();
        session.Current = null;
    }

    /// <summary>
    /// The socket is closed before the initial route opens, so that the new start does not overlap
    /// with the old connection.
    /// </summary>
    async Task StartOver(INavigationService navigation)
    {
        await socket.DisconnectForGood();
        navigation.PushState(Routes.Init);
    }
}
