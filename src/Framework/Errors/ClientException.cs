namespace Games.Quillmoor.Errors;

/// <summary>A failure with a machine-readable code, which decides how it is shown to the player.</summary>
public class ClientException(string? errorCode, string? message = null, Exception? innerException = null)
    : Exception(message, innerException)
{
    /// <summary>Identifies this one occurrence; the player can copy it for support.</summary>
    public string ErrorInstance { get; set; } = Guid.NewGuid().ToString();

    public string? ErrorCode { get; set; } = errorCode;
}
