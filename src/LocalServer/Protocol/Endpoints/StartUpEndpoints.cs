namespace QuillmoorGames.Velk.LocalServer.Protocol.Endpoints;

/// <summary>What a client asks before it signs in.</summary>
static class StartUpEndpoints
{
    public const string HealthPath = "/healthcheck";

    /// <summary>Tells this server from any other program on the port.</summary>
    public static readonly object Health = new { Server = "velk-local" };

    public static void Map(Routes routes, ServerOptions options)
    {
        routes.Open($"GET {HealthPath}", _ => Health);
        routes.Open(
            "GET /settings_config",
            _ => new { LocalisationEnabled = options.Languages.Count > 1, WhitelistedLocalisations = options.Languages }
        );
        routes.Open(
            "GET /maintenance_mode",
            _ => new { Enabled = options.MaintenanceReason is not null, Reason = options.MaintenanceReason }
        );
    }
}
