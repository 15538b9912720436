using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.LocalServer.Progression;

namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    public string PlayerId => Run(Get<INakamaConnection>().UserId.FirstValue());

    /// <summary>What the server holds for the signed-in player.</summary>
    public Profile Profile => Server.Backend.Players.Read(PlayerId);

    /// <summary>Changes the signed-in player on the server, which tells the client.</summary>
    public void ChangePlayer(Action<Player> change)
    {
        Server.Backend.Players.ChangeAndAnnounce(PlayerId, change);
        Advance(0.5);
    }
}
