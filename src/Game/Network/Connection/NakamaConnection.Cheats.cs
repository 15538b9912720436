using System.Globalization;
using Nakama;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Network;

public sealed partial class NakamaConnection
{
    [CheatGUI("Connection")]
    static void CheatGUI(NakamaConnection connection)
    {
        ForceDisconnection.Value = Gui.Toggle(ForceDisconnection.Value, "Force Disconnection");
        connection.DrawSocket();
        connection.DrawSession();
        connection.DrawPersistentAccountToggle();
        Gui.Label($"Next Response Delay: {debugNextResponseDelay}s");
        debugNextResponseDelay = (int)MathF.Round(Gui.Slider(debugNextResponseDelay, 0, 60));

        var userId = connection.GetSession()?.UserId ?? "";
        Gui.Label("Profile Id:");
        using var row = Gui.Row();
        Gui.Label(userId);
        if (Gui.Button("Copy"))
            StringUtils.CopyToClipboard(userId);
    }

    [CheatGUI("Account")]
    static void AccountCheatGUI(NakamaConnection connection)
    {
        if (Gui.Button("Delete Account"))
            connection.DeleteAccount().Forget();
        connection.DrawPersistentAccountToggle();
    }

    [CheatGUI("Session")]
    static void CheatGUISession(NakamaConnection connection)
    {
        DrawSessionDetails(connection.GetSession());
        using (Gui.Row())
        {
            Gui.Label("Block reconnection (secs):");
            var typed = Gui.TextField(connection.blockReconnectionSeconds.ToString(CultureInfo.InvariantCulture));
            if (int.TryParse(typed, NumberStyles.None, CultureInfo.InvariantCulture, out var seconds))
                connection.blockReconnectionSeconds = seconds;
        }

        if (Gui.Button("Disconnect Socket"))
            connection.DisconnectAndHold();

        var current = connection.match.Value;
        using var disabled = Gui.Disabled(current is null);
        if (Gui.Button("Handle Match Not Found") && current is not null)
            connection.HandleMatchNotFound(new MatchNotFound(), current.Id).Forget();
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
        Gui.Label($"Session Expire: {DateTimeOffset.FromUnixTimeSeconds(current.ExpireTime).LocalDateTime}");
        Gui.Label($"Refresh Expire: {DateTimeOffset.FromUnixTimeSeconds(current.RefreshExpireTime).LocalDateTime}");
    }

    void DrawSocket()
    {
        using var row = Gui.Row();
        if (socket.Value is not { } open)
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
        if (session.Value is not { } current)
        {
            Gui.Label("No session");
            return;
        }

        Gui.Label("Session: " + (current.IsExpired ? "Expired" : "OK"));
        if (Gui.Button("Close Session"))
            CloseSession().Forget();
    }

    void DrawPersistentAccountToggle()
    {
        if (Gui.Toggle(UsePersistentAccount, "Use persistent account") == UsePersistentAccount)
            return;

        UsePersistentAccount = !UsePersistentAccount;
        StartOver().Forget();
    }

    async Task CloseSession()
    {
        await LogOut();
        session.Value = null;
    }

    async Task StartOver()
    {
        shouldBeConnected.Value = false;
        await Disconnect();
        navigationService.PushState(Routes.Init);
    }

    void DisconnectAndHold()
    {
        if (blockReconnectionSeconds > 0)
        {
            blockReconnection = true;
            Streams
                .Timer(TimeSpan.FromSeconds(blockReconnectionSeconds))
                .Subscribe(_ => blockReconnection = false)
                .AddTo(disposables);
        }
        Disconnect().Forget();
    }
}
