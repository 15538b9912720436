namespace Games.Quillmoor.Errors;

/// <summary>The error codes that change how the error screen behaves.</summary>
public static class ErrorCodes
{
    public const string NetworkError = "network_error";
    public const string MaintenanceMode = "maintenance_mode";
    public const string SomethingWentWrongRestart = "something_went_wrong_restart";
    public const string ClientVersionError = "client_version_error";
}
