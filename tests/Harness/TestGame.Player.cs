using QuillmoorGames.Velk.Game;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.LocalServer.Progression;

namespace QuillmoorGames.Velk.Harness;

public sealed partial class TestGame
{
    public string PlayerId => Run(Get<INakamaConnection>().UserId.FirstValue());

    /// <summary>What the server holds for the signed-in player.</summary>
    public Profile Profile => Server.Backend.Players.Read(PlayerId);

    /// <summary>Changes the signed-in player on the server, and waits until the client has taken that in.</summary>
    public void ChangePlayer(Action<Player> change)
    {
        // The service that applies it has listened for longer, and so hears of it first.
        var applied = Get<INakamaConnection>()
            .Notification.Where(notification => notification.Code == ServerResponseService.ServerResponseCode)
            .FirstValue();
        Server.Backend.Players.ChangeAndAnnounce(PlayerId, change);
        Run(applied);
        Step();
    }

    /// <summary>Takes the gift for new players out of the shop, where it stands before all other offers.</summary>
    public void TakeWelcomeGift() => ChangePlayer(player => player.Profile.Shop.BoughtEver.Add("offer_welcome"));
}
