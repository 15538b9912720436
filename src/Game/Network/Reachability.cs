using System.Net.NetworkInformation;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>How the device reaches the internet. A desktop never does so through a carrier.</summary>
public enum NetworkReachability
{
    NotReachable,
    ReachableViaCarrierDataNetwork,
    ReachableViaLocalAreaNetwork,
}

/// <summary>Whether there is a network to reach the server by.</summary>
public static class Reachability
{
    public static NetworkReachability Current =>
        ServerIsLocal || NetworkInterface.GetIsNetworkAvailable()
            ? NetworkReachability.ReachableViaLocalAreaNetwork
            : NetworkReachability.NotReachable;

    /// <summary>A server on this machine needs no network.</summary>
    internal static bool ServerIsLocal { get; set; }
}
