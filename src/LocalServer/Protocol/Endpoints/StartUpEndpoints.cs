namespace QuillmoorGames.Velk.LocalServer.Protocol.Endpoints;

/// <summary>What a client asks before it signs in. Elsewhere a gateway answers this, in full, and not the game server.</summary>
static class StartUpEndpoints
{
    public const string HealthPath = "/healthcheck";

    /// <summary>Tells this server from any other program on the port.</summary>
    public static readonly object Health = new { Server = "velk-local" };

    public static void Map(Routes routes, ServerOptions options)
    {
        Offer(HealthPath, Health);
        Offer(
            "/settings_config",
            new { LocalisationEnabled = options.Languages.Count > 1, WhitelistedLocalisations = options.Languages }
        );
        Offer(
            "/maintenance_mode",
            new { Enabled = options.MaintenanceReason is not null, Reason = options.MaintenanceReason }
        );

        void Offer(string path, object answer) =>
            routes.Raw($"GET {path}", http => Routes.Send(http, Json.Write(answer)));
    }
}
