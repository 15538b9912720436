using Google.Protobuf.WellKnownTypes;

namespace Games.Quillmoor.Errors;

/// <summary>A failure as it is shown to the player.</summary>
public readonly record struct ErrorDisplay(
    string Instance,
    string? Code,
    string Description,
    IReadOnlyList<Any>? Details = null
)
{
    /// <summary>Describes the outermost <see cref="ClientException"/> of the chain, or else the root cause.</summary>
    public static ErrorDisplay FromException(Exception exception)
    {
        while (exception is not ClientException && exception.InnerException is { } inner)
            exception = inner;

        var coded = exception as ClientException;
        var instance = string.IsNullOrEmpty(coded?.ErrorInstance) ? Guid.NewGuid().ToString() : coded.ErrorInstance;
        return new ErrorDisplay(instance, coded?.ErrorCode, exception.Message);
    }
}
