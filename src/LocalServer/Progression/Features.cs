namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>Where a feature offers its procedures and storage objects, in terms of the calling player.</summary>
public sealed class Features(Backend backend)
{
    public const string PlayerData = "player_data";

    public Backend Backend { get; } = backend;

    /// <summary>A procedure that replies with a bare record.</summary>
    public void Query(string name, Func<Player, object> view) =>
        Backend.Procedures.Add(name, userId => Backend.Players.Use(userId, view));

    public void Query<T>(string name, Func<Player, T, object> view) =>
        Backend.Procedures.Add<T>(
            name,
            (userId, request) => Backend.Players.Use(userId, player => view(player, request))
        );

    /// <summary>A procedure that replies with an envelope of what it changed.</summary>
    public void Command(string name, Action<Player> change) =>
        Backend.Procedures.Add(name, userId => Backend.Players.Change(userId, change));

    public void Command<T>(string name, Action<Player, T> change) =>
        Backend.Procedures.Add<T>(
            name,
            (userId, request) => Backend.Players.Change(userId, player => change(player, request))
        );

    /// <summary>A procedure whose reply the client does not read, so that its envelope goes as a notification.</summary>
    public void Announced(string name, Action<Player> change) =>
        Backend.Procedures.Add(name, userId => Announce(userId, change));

    public void Announced<T>(string name, Action<Player, T> change) =>
        Backend.Procedures.Add<T>(name, (userId, request) => Announce(userId, player => change(player, request)));

    /// <summary>A storage object that each player may read and only the server writes.</summary>
    public void Object(string collection, string key, Func<Player, object> view) =>
        Backend.Storage.PublishPerPlayer(collection, key, userId => Backend.Players.Use(userId, view));

    object Announce(string userId, Action<Player> change)
    {
        Backend.Players.ChangeAndAnnounce(userId, change);
        return Routes.Done;
    }
}
