namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Binds the connection, the trusted clock and the flows that follow a lost connection.</summary>
public sealed class NetworkInstaller(NetworkConnectionService.Settings settings) : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<NakamaConnection>();
        bindings.Single<NetworkTimeService>().Eager();
        bindings.Single<NetworkConnectionService>().WithArguments(settings).Eager();
    }
}
